/*
 * Delivers expired, unconsumed timers to derived classes, both those found at the start and those
 * reported later by the refresh signal. The timer's own state decides, not the kind of event. One
 * class takes all ids, the other a single id that can be changed.
 */
#include "services/timers/ConsumeTimersListeners.h"

#include "core/AGame.h"
#include "engine/describe/TypeDescription.h"

namespace vexa
{
namespace
{

bool WaitsToBeConsumed(const TimerHandle& timer)
{
    // The null check is needed because GlobalRefresh comes without a timer.
    return timer && timer->IsExpired() && !timer->IsConsumed();
}

} // namespace

void AConsumeTimersListener::OnStarted()
{
    auto* timers = AGame::Service<ITimerManager>();
    if (!timers)
        return;
    // Due timers are expired first, so that the next call finds them. Subscribing last keeps those
    // from being delivered twice.
    timers->RefreshAll();
    timers->GetUnconsumedExpiredTimers([this](const TimerHandle& timer) { OnConsume(timer); });
    timers->OnRefreshSignal.Add(this, &AConsumeTimersListener::OnTimerRefresh);
}

void AConsumeTimersListener::OnTimerRefresh(TimerRefreshEvent, const TimerHandle& timer)
{
    if (WaitsToBeConsumed(timer))
        OnConsume(timer);
}

void AConsumeSpecificTimerListener::Describe(engine::TypeDescription<AConsumeSpecificTimerListener>& type)
{
    type.Field("TimerID", &AConsumeSpecificTimerListener::_timerID);
}

void AConsumeSpecificTimerListener::SetTimerID(std::string timerID)
{
    _timerID = std::move(timerID);
    // Listening comes before the check, because a timer that runs out during the lookup in Check
    // is reported only by the signal.
    Listen(!_timerID.empty());
    Check();
}

void AConsumeSpecificTimerListener::OnStarted()
{
    _isStarted = true;
    SetTimerID(_timerID);
}

void AConsumeSpecificTimerListener::OnEnabled()
{
    if (_isStarted)
        Listen(!_timerID.empty());
}

void AConsumeSpecificTimerListener::OnDisabled()
{
    Listen(false);
}

void AConsumeSpecificTimerListener::Listen(bool listen)
{
    auto* timers = AGame::Service<ITimerManager>();
    if (timers && listen)
        timers->OnRefreshSignal.Add(this, &AConsumeSpecificTimerListener::OnTimerRefresh);
    else if (timers)
        timers->OnRefreshSignal.Remove(this, &AConsumeSpecificTimerListener::OnTimerRefresh);
}

void AConsumeSpecificTimerListener::Check()
{
    auto* timers = AGame::Service<ITimerManager>();
    if (!timers || _timerID.empty())
        return;
    // One that runs out in this call has told us already.
    const TimerHandle active = timers->GetActiveTimerInfo(_timerID);
    // An active handle means the timer still runs or has just been reported, so only one that had
    // expired before is delivered here.
    if (const TimerHandle timer = timers->GetTimerInfo(_timerID); !active && WaitsToBeConsumed(timer))
        OnConsume(timer);
}

void AConsumeSpecificTimerListener::OnTimerRefresh(TimerRefreshEvent, const TimerHandle& timer)
{
    // The order matters: the first test rules out a null timer before its ID is read.
    if (WaitsToBeConsumed(timer) && timer->ID() == _timerID)
        OnConsume(timer);
}

} // namespace vexa
