/*
 * Ties a component's life to one timer: a listener member follows the timer's state, and the
 * operations pass the id on to the timer service. Following begins in OnStarted, ends when the
 * component is disabled and begins again when it is enabled. Operations that change the timer get
 * the service through Manager, which can also make up for a late start of following. The const
 * getters ask the service directly and fall back to a default without it.
 */
#include "services/timers/BaseTimerController.h"

#include "engine/describe/TypeDescription.h"
#include "foundation/helpers/TextHelpers.h"

#include <limits>

namespace vexa
{

BaseTimerController::BaseTimerController()
{
    // Subscribed in the constructor, ahead of any outside listener, so that derived classes can
    // react first.
    _timer.SignalOnTimerStateChange.Add(this, &BaseTimerController::TellOfChange);
}

void BaseTimerController::Describe(engine::TypeDescription<BaseTimerController>& type)
{
    // Registered with its setter, so that a described value passes through SetTimerID and reaches
    // the listener.
    type.Property("TimerID", &BaseTimerController::TimerID, &BaseTimerController::SetTimerID);
}

void BaseTimerController::TellOfChange(TimerState state)
{
    // The remembered state is replaced before the call, so a nested change sees the right old
    // state. Both arguments are equal when the timer changed but kept its state.
    OnStateChange(std::exchange(_toldState, state), state);
}

void BaseTimerController::SetTimerID(std::string timerID)
{
    // What the designer sets is followed from the start on.
    _timer.SetTimerID(std::move(timerID), _initialized && IsActiveAndEnabled());
}

void BaseTimerController::OnStarted()
{
    _initialized = true;
    RestartController();
}

void BaseTimerController::OnEnabled()
{
    // An enabling before OnStarted is left alone, because OnStarted restarts the controller
    // itself.
    if (_initialized)
        RestartController();
}

ITimerManager* BaseTimerController::Manager()
{
    // The service may be younger than this controller.
    if (State() == TimerState::Undefined && _initialized && IsActiveAndEnabled() && !TimerID().empty())
        RestartController();
    return TimerID().empty() ? nullptr : TimerListener::TimerManager();
}

std::string BaseTimerController::TimerParam() const
{
    return CurrentTimerInfo() ? CurrentTimerInfo()->Param() : std::string();
}

void BaseTimerController::StartTimer(double seconds, const std::string& param)
{
    // The narrowing to float keeps whole seconds exact up to 16777216, about 194 days; 16777217
    // becomes 16777216.
    if (ITimerManager* manager = Manager())
        manager->CreateTimer(TimerID(), static_cast<float>(seconds), param);
}

bool BaseTimerController::PauseIfRunning()
{
    ITimerManager* manager = Manager();
    return manager && manager->PauseRunningTimer(TimerID());
}

bool BaseTimerController::Unpause()
{
    ITimerManager* manager = Manager();
    return manager && manager->UnpauseTimer(TimerID());
}

// A running timer is paused and gives true, a paused one goes on and gives false. With no timer to
// pause the answer is false as well.
bool BaseTimerController::TogglePause()
{
    if (!IsPaused())
        return PauseIfRunning();
    Unpause();
    return false;
}

void BaseTimerController::AddTime(float seconds)
{
    if (ITimerManager* manager = Manager())
        manager->IncreaseActiveTimer(TimerID(), seconds);
}

void BaseTimerController::RemoveTime(float seconds)
{
    if (ITimerManager* manager = Manager())
        manager->DecreaseActiveTimer(TimerID(), seconds);
}

void BaseTimerController::ExpireTimer(bool unpause, bool immediately)
{
    if (ITimerManager* manager = Manager())
        manager->ExpireActiveTimer(TimerID(), unpause, immediately);
}

void BaseTimerController::RemoveTimer()
{
    if (ITimerManager* manager = Manager())
        manager->RemoveTimer(TimerID());
}

// Takes a paused timer away too, since active means running or paused to the service.
void BaseTimerController::RemoveRunningTimer()
{
    if (ITimerManager* manager = Manager())
        manager->RemoveActiveTimer(TimerID());
}

void BaseTimerController::RemoveExpiredTimer()
{
    if (ITimerManager* manager = Manager())
        manager->RemoveExpiredTimer(TimerID());
}

// The largest value stands for no service or no timer, so check for it before doing sums with the
// result. It can be below zero when the timer is due but not yet checked.
engine::TimeSpan BaseTimerController::GetRemainingTimeSpan() const
{
    ITimerManager* manager = TimerListener::TimerManager();
    const auto left = manager ? manager->GetRemainingTimeSpan(CurrentTimerInfo()) : std::nullopt;
    return left.value_or(engine::TimeSpan{std::numeric_limits<std::int64_t>::max()});
}

double BaseTimerController::GetRemainingTime() const
{
    const engine::TimeSpan left = GetRemainingTimeSpan();
    // The marker is carried over by hand; converted to seconds it would be an ordinary large
    // number that callers couldn't recognize.
    return left.Ticks == std::numeric_limits<std::int64_t>::max() ? std::numeric_limits<double>::max()
                                                                  : left.TotalSeconds();
}

engine::DateTime BaseTimerController::GetCurrentLocalDateTime() const
{
    const ITimerManager* manager = TimerListener::TimerManager();
    // The service's clock comes first, so that times shown agree with the one its timers run by.
    return manager ? manager->GetCurrentLocalDateTime() : engine::DateTime::LocalNow();
}

engine::DateTime BaseTimerController::GetCurrentUtcDateTime() const
{
    const ITimerManager* manager = TimerListener::TimerManager();
    return manager ? manager->GetCurrentUtcDateTime() : engine::DateTime::UtcNow();
}

std::string BaseTimerController::GetTime() const
{
    // A paused timer gets this text as well.
    if (!IsRunning())
        return "Timer not running";
    return "Remaining " + DateTimeHelper::TimeSpanToStringRelevantValues(GetRemainingTimeSpan());
}

} // namespace vexa
