#pragma once

#include "engine/object/Component.h"
#include "services/timers/ITimerManager.h"

namespace vexa
{

/// Hands every timer that has run out to a derived class, also those of earlier runs of the game. It may get one
/// several times: whoever wants it once marks the timer as consumed.
class AConsumeTimersListener : public engine::Component
{
protected:
    virtual void OnConsume(const TimerHandle& timer) = 0;
    void OnStarted() override;

private:
    void OnTimerRefresh(TimerRefreshEvent event, const TimerHandle& timer);
};

/// The same for the timer with one id, while it is enabled.
class AConsumeSpecificTimerListener : public engine::Component
{
public:
    const std::string& TimerID() const { return _timerID; }
    void SetTimerID(std::string timerID);

    static void Describe(engine::TypeDescription<AConsumeSpecificTimerListener>& type);

protected:
    virtual void OnConsume(const TimerHandle& timer) = 0;
    void OnStarted() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Listen(bool listen);
    void Check();
    void OnTimerRefresh(TimerRefreshEvent event, const TimerHandle& timer);

    std::string _timerID;
    bool _isStarted = false;
};

} // namespace vexa
