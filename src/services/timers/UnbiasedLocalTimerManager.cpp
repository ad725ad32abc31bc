#include "services/timers/UnbiasedLocalTimerManager.h"

#include "engine/device/DeviceServices.h"

namespace vexa
{
namespace
{

/// A device that fails to answer must not keep the timers from running: what it said last holds.
template <class Call>
void AskDevice(Call call)
{
    if (const auto& clock = engine::DeviceServices::Get().Clock)
        engine::Guard("The device's clock", [&] { call(*clock); });
}

} // namespace

void UnbiasedLocalTimerManager::RegisterOnCreate()
{
    LocalTimerManager::RegisterOnCreate();
    SessionStart();
}

void UnbiasedLocalTimerManager::SessionStart()
{
    AskDevice([](engine::IDeviceClock& clock) { clock.StartSession(); });
    UpdateTimeOffset();
}

void UnbiasedLocalTimerManager::SessionEnd()
{
    AskDevice([](engine::IDeviceClock& clock) { clock.EndSession(); });
}

void UnbiasedLocalTimerManager::UpdateTimeOffset()
{
    AskDevice([this](engine::IDeviceClock& clock) { _timeOffset = clock.Offset(); });
}

bool UnbiasedLocalTimerManager::IsUsingSystemTime() const
{
    const auto& clock = engine::DeviceServices::Get().Clock;
    return !clock || clock->UsesDeviceTime();
}

engine::DateTime UnbiasedLocalTimerManager::Corrected(engine::DateTime date) const
{
    return date - engine::TimeSpan::FromSeconds(static_cast<double>(_timeOffset));
}

} // namespace vexa
