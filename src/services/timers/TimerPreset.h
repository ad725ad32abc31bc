#pragma once

#include "engine/base/DateTime.h"
#include "engine/content/Asset.h"

namespace vexa
{

/// A timer as a designer describes it.
class TimerPreset : public engine::Asset
{
public:
    std::string TimerID;
    /// Seconds.
    float Duration = 0;
    std::string Param;

    static void Describe(engine::TypeDescription<TimerPreset>& type);
};

class TimerUtils
{
public:
    /// How long it takes until the clock next shows this hour, 0 to 24.
    static engine::TimeSpan GetExpirationDurationForHour(engine::DateTime now, int hour);
};

} // namespace vexa
