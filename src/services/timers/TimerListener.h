#pragma once

#include "engine/base/Ref.h"
#include "services/timers/ITimerManager.h"

namespace vexa
{

enum class TimerState
{
    Undefined,  ///< There is no timer to follow, or nobody to ask.
    NotRunning, ///< There is no timer with this id.
    Running,
    Paused,
    Expired
};

/// Follows the timer with one id, whether it exists yet or not, and tells what becomes of it:
///
///     _freeGems.SignalOnTimerStateChange.Add(this, &Badge::OnFreeGems);   // void OnFreeGems(TimerState state)
///     _freeGems.SetTimerID("FreeGems");
class TimerListener : public engine::Object
{
public:
    engine::Signal<TimerState> SignalOnTimerStateChange;

    const std::string& TimerID() const { return _timerID; }
    /// Without `enable` it begins only with the next Restart.
    void SetTimerID(std::string timerID, bool enable = true);

    TimerState State() const { return _state; }
    bool IsActive() const { return _state == TimerState::Running || _state == TimerState::Paused; }
    /// Null while there is none.
    const TimerHandle& CurrentTimerInfo() const { return _timer; }
    static ITimerManager* TimerManager();

    /// Looks the timer up anew.
    void Restart();
    /// Stops following.
    void Disable();
    /// Stops following and forgets who listens.
    void Dispose();

private:
    void UpdateState(bool force);
    void SetState(TimerState state);
    void Follow(ITimerManager* manager);
    void OnTimerRefresh(TimerRefreshEvent event, const TimerHandle& timer);

    std::string _timerID;
    TimerState _state = TimerState::Undefined;
    TimerHandle _timer;
    /// Whose signal it hears.
    engine::Ref<ITimerManager> _followed;
};

} // namespace vexa
