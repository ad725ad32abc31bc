/*
 * Describes a timer preset's fields and works out the time left until a given hour.
 */
#include "services/timers/TimerPreset.h"

#include "engine/describe/TypeDescription.h"

#include <algorithm>

namespace vexa
{

void TimerPreset::Describe(engine::TypeDescription<TimerPreset>& type)
{
    type.Field("TimerID", &TimerPreset::TimerID);
    type.Field("Duration", &TimerPreset::Duration);
    type.Field("Param", &TimerPreset::Param);
}

engine::TimeSpan TimerUtils::GetExpirationDurationForHour(engine::DateTime now, int hour)
{
    const auto hours = [](std::int64_t count)
    { return engine::TimeSpan{count * 3600 * engine::TimeSpan::TicksPerSecond}; };
    const engine::TimeSpan target = hours(std::clamp(hour, 0, 24));
    const engine::TimeSpan sinceMidnight = now - now.Date();
    const std::int64_t left = target.Ticks - sinceMidnight.Ticks;
    // At 15:00, hour 9 gives -6 hours and so 18, while hour 24 gives 9. Exactly on the hour the
    // result is zero, not a day.
    return {left >= 0 ? left : left + hours(24).Ticks};
}

} // namespace vexa
