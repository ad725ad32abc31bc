#pragma once

#include "engine/base/Color.h"
#include "engine/base/DateTime.h"

#include <cstdint>
#include <string>
#include <string_view>

namespace vexa
{

class ColorHelper
{
public:
    /// Reads "#RRGGBB" and "#RRGGBBAA"; what is none of them is logged and white.
    static engine::Color ConvertStringToColor(std::string_view hex);
};

/// How long something still takes, as timers show it. `divider` stands between the parts.
class DateTimeHelper
{
public:
    /// "01d:02h:03m:04"
    static std::string TimeSpanToString(engine::TimeSpan span, std::string_view divider = {});
    /// Only what is not zero: "1h:5s".
    static std::string TimeSpanToStringRelevantValues(engine::TimeSpan span, std::string_view divider = {});
    /// The highest unit and the one below it: "2d:05h".
    static std::string TimeSpanToStringHighest2(engine::TimeSpan span, std::string_view divider = {});
    /// "2d"
    static std::string TimeSpanToStringHighestOne(engine::TimeSpan span, std::string_view divider = {});
    /// At least minutes and seconds: "01d:05m:00s"; empty when no time is left.
    static std::string TimeSpanToIntervalDigital(engine::TimeSpan span, std::string_view divider = {});
};

class FormatHelper
{
public:
    // As the player's language writes it: in English "1,234,567.8".

    static std::string FormatLargeNumber(std::int64_t number);
    static std::string FormatLargeNumber(std::int32_t number) { return FormatLargeNumber(std::int64_t{number}); }
    static std::string FormatLargeNumber(double number);
};

} // namespace vexa
