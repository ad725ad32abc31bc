#pragma once

#include "services/timers/LocalTimerManager.h"

namespace vexa
{

/// Timers that do not run out sooner because the player puts the device's clock forward: the device may know by how
/// much it was moved.
class UnbiasedLocalTimerManager : public LocalTimerManager
{
public:
    /// Seconds by which the device's clock is ahead.
    std::int64_t TimeOffset() const { return _timeOffset; }
    /// The device has nothing but its own clock to go by.
    bool IsUsingSystemTime() const;

    // Called with the game's own life: it starts, goes to the background, comes back, ends.

    void SessionStart();
    void SessionEnd();
    void UpdateTimeOffset();

    engine::DateTime GetCurrentLocalDateTime() const override { return Corrected(engine::DateTime::LocalNow()); }
    engine::DateTime GetCurrentUtcDateTime() const override { return Corrected(engine::DateTime::UtcNow()); }

protected:
    void RegisterOnCreate() override;

private:
    void OnApplicationPause(bool paused) override { paused ? SessionEnd() : SessionStart(); }
    void OnApplicationQuit() override { SessionEnd(); }
    engine::DateTime Corrected(engine::DateTime date) const;

    std::int64_t _timeOffset = 0;
};

} // namespace vexa
