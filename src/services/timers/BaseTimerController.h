#pragma once

#include "engine/object/Component.h"
#include "services/timers/TimerListener.h"

namespace vexa
{

/// Follows one timer while it is enabled, and starts and stops it. Operations that need a timer do nothing without one.
class BaseTimerController : public engine::Component
{
public:
    BaseTimerController();

    const std::string& TimerID() const { return _timer.TimerID(); }
    void SetTimerID(std::string timerID);
    std::string TimerParam() const;

    TimerState State() const { return _timer.State(); }
    bool IsRunning() const { return State() == TimerState::Running; }
    bool IsPaused() const { return State() == TimerState::Paused; }
    bool IsActive() const { return _timer.IsActive(); }
    const TimerHandle& CurrentTimerInfo() const { return _timer.CurrentTimerInfo(); }
    /// Comes with the new state, also when a timer was changed that stays in its state.
    engine::Signal<TimerState>& SignalOnTimerStateChange() { return _timer.SignalOnTimerStateChange; }

    void StartTimer(double seconds, const std::string& param = {});
    /// False when it was not running, or not paused.
    bool PauseIfRunning();
    bool Unpause();
    /// True when the timer is paused now.
    bool TogglePause();
    void AddTime(float seconds);
    void RemoveTime(float seconds);
    /// See ITimerManager::ExpireActiveTimer.
    void ExpireTimer(bool unpause, bool immediately);
    void RemoveTimer();
    void RemoveRunningTimer();
    void RemoveExpiredTimer();

    /// The largest there is when there is no timer.
    engine::TimeSpan GetRemainingTimeSpan() const;
    std::int64_t GetRemainingTicks() const { return GetRemainingTimeSpan().Ticks; }
    /// Seconds.
    double GetRemainingTime() const;
    engine::DateTime GetCurrentLocalDateTime() const;
    engine::DateTime GetCurrentUtcDateTime() const;

    /// Stops following, until it is enabled or restarted.
    void ClearController() { _timer.Disable(); }
    void RestartController() { _timer.Restart(); }
    /// For a look at the running game.
    std::string GetTime() const;

    static void Describe(engine::TypeDescription<BaseTimerController>& type);

protected:
    /// Before anybody else hears of it.
    virtual void OnStateChange(TimerState oldState, TimerState newState) {}
    void OnStarted() override;
    void OnEnabled() override;
    void OnDisabled() override { ClearController(); }

private:
    /// Null without a timer service, or without an id.
    ITimerManager* Manager();
    void TellOfChange(TimerState state);

    TimerListener _timer;
    TimerState _toldState = TimerState::Undefined;
    bool _initialized = false;
};

} // namespace vexa
