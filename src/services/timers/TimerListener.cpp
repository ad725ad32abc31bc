/*
 * Turns the manager's refresh signal into state changes of one timer id. UpdateState looks the
 * timer up if none is held, derives the state from it and dispatches; OnTimerRefresh leads back
 * there whenever the manager reports that timer. An id without a timer is still followed, so that
 * its later start is heard.
 */
#include "services/timers/TimerListener.h"

#include "core/AGame.h"

namespace vexa
{

ITimerManager* TimerListener::TimerManager()
{
    return AGame::Service<ITimerManager>();
}

void TimerListener::SetTimerID(std::string timerID, bool enable)
{
    _timer = nullptr;
    _timerID = std::move(timerID);
    if (enable)
        UpdateState(true);
}

void TimerListener::Restart()
{
    _timer = nullptr;
    UpdateState(true);
}

void TimerListener::Disable()
{
    _timer = nullptr;
    _state = TimerState::Undefined;
    Follow(nullptr);
    SignalOnTimerStateChange.Dispatch(_state);
}

void TimerListener::Dispose()
{
    Disable();
    SignalOnTimerStateChange.Clear();
}

void TimerListener::UpdateState(bool force)
{
    ITimerManager* manager = TimerManager();
    if (!_timer && !_timerID.empty())
    {
        // Nothing is dispatched here, and the previous state stands.
        if (!manager)
            return;
        _timer = manager->GetTimerInfo(_timerID);
        // A timer found just now is told only if the state differs; `force` remains for the case
        // that none is found.
        if (_timer)
            force = false;
    }

    TimerState state = TimerState::NotRunning;
    if (_timer)
        state = _timer->IsExpired()  ? TimerState::Expired
                : _timer->IsPaused() ? TimerState::Paused
                                     : TimerState::Running;
    else if (_timerID.empty())
        state = TimerState::Undefined;

    Follow(state == TimerState::Undefined ? nullptr : manager);
    if (state != _state || force)
        SetState(state);
}

void TimerListener::SetState(TimerState state)
{
    _state = state;
    SignalOnTimerStateChange.Dispatch(state);
}

void TimerListener::Follow(ITimerManager* manager)
{
    // Keeps a repeated UpdateState from adding the same handler twice.
    if (_followed == manager)
        return;
    if (_followed)
        _followed->OnRefreshSignal.Remove(this, &TimerListener::OnTimerRefresh);
    _followed = manager;
    if (manager)
        manager->OnRefreshSignal.Add(this, &TimerListener::OnTimerRefresh);
}

void TimerListener::OnTimerRefresh(TimerRefreshEvent event, const TimerHandle& timer)
{
    if (!timer)
        return;
    if (timer == _timer)
    {
        // With the handle dropped, UpdateState asks the manager for the id again.
        if (event == TimerRefreshEvent::Disposed)
            _timer = nullptr;
        UpdateState(event == TimerRefreshEvent::Updated);
    }
    else if (timer->ID() == _timerID && event != TimerRefreshEvent::Disposed &&
             (!_timer || event == TimerRefreshEvent::Added))
    {
        // Another object with this id takes over when none is held, or when it was just added.
        _timer = timer;
        UpdateState(false);
    }
}

} // namespace vexa
