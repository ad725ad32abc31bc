#include "services/analytics/EngagementTimeTracker.h"

#include "engine/base/DateTime.h"
#include "engine/describe/TypeDescription.h"
#include "progress/GlobalData.h"
#include "services/timers/ITimerManager.h"

#include <algorithm>

namespace skarn
{
namespace
{

constexpr std::int64_t NotTracking = -1;

EngagementTimeSO& Data()
{
    return GlobalData::ApplicationData().EngagementTimeSO;
}

/// Seconds since 1970 by the timers' clock, which may know better than the device's.
std::int64_t Now()
{
    static const engine::DateTime epoch = engine::DateTime::From({1970, 1, 1});
    const auto* timers = vexa::AGame::Service<vexa::ITimerManager>();
    const engine::DateTime now = timers ? timers->GetCurrentUtcDateTime() : engine::DateTime::UtcNow();
    return (now - epoch).Ticks / engine::TimeSpan::TicksPerSecond;
}

/// Since the last commit. A clock that went back adds nothing.
std::int64_t SecondsToAdd()
{
    const std::int64_t start = Data().TrackingStartTimestamp;
    return start > 0 ? std::max<std::int64_t>(Now() - start, 0) : 0;
}

} // namespace

void EngagementTimeTracker::Describe(engine::TypeDescription<EngagementTimeTracker>& type)
{
    type.Extends<AServiceManager>();
    type.Field("AutoSaveIntervalSeconds", &EngagementTimeTracker::AutoSaveIntervalSeconds);
}

bool EngagementTimeTracker::IsUserEligibleForTracking() const
{
    if (!_isInitialized)
        return false;
    const MainCampaignSO* campaign = GlobalData::MainCampaignData();
    return Data().RecordedTimeSeconds > 0 || Data().TrackingStartTimestamp > 0 || !campaign ||
           campaign->GetCompletedLevelsCount() <= 0;
}

std::optional<std::int64_t> EngagementTimeTracker::TotalUserEngagement() const
{
    if (!IsUserEligibleForTracking())
        return std::nullopt;
    return Data().RecordedTimeSeconds + SecondsToAdd();
}

void EngagementTimeTracker::OnStarted()
{
    _isInitialized = true;
    if (IsUserEligibleForTracking())
        StartTracking();
}

void EngagementTimeTracker::OnApplicationPause(bool paused)
{
    if (!IsUserEligibleForTracking())
        return;
    if (paused)
        Commit(false);
    else
        StartTracking();
}

void EngagementTimeTracker::StartTracking()
{
    Data().TrackingStartTimestamp = Now();
    GlobalData::ApplicationDS().SetDirty(vexa::DirtyFlag::OnEndOfFrame);
    if (!_committing || _committing->Done())
        _committing = StartRoutine(CommitNowAndThen());
}

engine::Routine EngagementTimeTracker::CommitNowAndThen()
{
    while (true)
    {
        co_await engine::RealSeconds(AutoSaveIntervalSeconds);
        if (Data().TrackingStartTimestamp > 0)
            Commit(true);
    }
}

void EngagementTimeTracker::Commit(bool continueTracking)
{
    Data().RecordedTimeSeconds += SecondsToAdd();
    Data().TrackingStartTimestamp = continueTracking ? Now() : NotTracking;
    GlobalData::ApplicationDS().SetDirty(vexa::DirtyFlag::OnEndOfFrame);
    if (!continueTracking && _committing)
        std::exchange(_committing, nullptr)->Stop();
}

} // namespace skarn
