#pragma once

#include "engine/base/Described.h"

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine
{

/// A length of time in ticks of 100 ns.
struct TimeSpan
{
    static constexpr std::int64_t TicksPerSecond = 10'000'000;

    std::int64_t Ticks = 0;

    /// Rounded to whole milliseconds.
    static TimeSpan FromSeconds(double seconds);

    /// The parts of the whole: 90 minutes are 1 hour and 30 minutes.
    int Days() const { return static_cast<int>(Ticks / (TicksPerSecond * 86400)); }
    int Hours() const { return static_cast<int>(Ticks / (TicksPerSecond * 3600) % 24); }
    int Minutes() const { return static_cast<int>(Ticks / (TicksPerSecond * 60) % 60); }
    int Seconds() const { return static_cast<int>(Ticks / TicksPerSecond % 60); }
    double TotalSeconds() const { return static_cast<double>(Ticks) / TicksPerSecond; }
    double TotalHours() const { return TotalSeconds() / 3600; }

    auto operator<=>(const TimeSpan&) const = default;
};

/// A date and a time of day, in ticks of 100 ns since the first day of year 1. Whether it is local or universal time is
/// known to whoever made it.
struct DateTime
{
    std::int64_t Ticks = 0;

    struct Calendar
    {
        int Year = 1;
        int Month = 1;
        int Day = 1;
        int Hour = 0;
        int Minute = 0;
        int Second = 0;
    };

    static DateTime UtcNow();
    static DateTime LocalNow();
    /// Throws for a date that does not exist.
    static DateTime From(const Calendar& calendar);
    /// Reads "2026-12-24", "2026-12-24T18:30:00" and "2026-12-24T18:30:00.25", each also with a "Z" at its end.
    static std::optional<DateTime> Parse(std::string_view text);

    Calendar ToCalendar() const;
    /// The form that Parse reads, with a fraction only when there is one.
    std::string ToText() const;
    /// Midnight at the start of the same day.
    DateTime Date() const { return {Ticks - Ticks % (TimeSpan::TicksPerSecond * 86400)}; }

    auto operator<=>(const DateTime&) const = default;

    // Sums stop at the first and the last day of the calendar.
    friend DateTime operator+(DateTime date, TimeSpan span);
    friend DateTime operator-(DateTime date, TimeSpan span) { return date + TimeSpan{-span.Ticks}; }
    friend TimeSpan operator-(DateTime to, DateTime from) { return {to.Ticks - from.Ticks}; }
};

template <>
struct StoredAs<DateTime>
{
    using Type = std::string;
    static std::string Get(const DateTime& date) { return date.ToText(); }
    static void Set(DateTime& date, const std::string& text);
};

} // namespace engine
