#pragma once

#include "core/AServiceManager.h"
#include "services/analytics/IEngagementTimeTracker.h"

namespace skarn
{

/// Adds up the time in the foreground. Players who had won levels before anybody counted are left out: their sum would
/// be too small.
class EngagementTimeTracker : public vexa::AServiceManager<vexa::IEngagementTimeTracker>,
                              public vexa::IEngagementTimeTracker
{
public:
    /// What is not added yet is lost when the game is killed.
    float AutoSaveIntervalSeconds = 30;

    bool IsUserEligibleForTracking() const override;
    std::optional<std::int64_t> TotalUserEngagement() const override;

    static void Describe(engine::TypeDescription<EngagementTimeTracker>& type);

private:
    void OnStarted() override;
    void OnApplicationPause(bool paused) override;

    void StartTracking();
    engine::Routine CommitNowAndThen();
    void Commit(bool continueTracking);

    bool _isInitialized = false;
    engine::RoutineHandle _committing;
};

} // namespace skarn
