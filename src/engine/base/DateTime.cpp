#include "engine/base/DateTime.h"

#include "engine/base/Clock.h"

#include <algorithm>
#include <charconv>
#include <chrono>
#include <cmath>
#include <fmt/format.h>
#include <stdexcept>

namespace engine
{
namespace
{

constexpr std::int64_t TicksPerSecond = TimeSpan::TicksPerSecond;
constexpr std::int64_t TicksPerDay = TicksPerSecond * 86400;
constexpr std::int64_t LastTick = 3652059 * TicksPerDay - 1; // The end of year 9999.
constexpr std::chrono::sys_days FirstDay = std::chrono::year{1} / 1 / 1;

/// Takes `count` digits off the front of the text.
bool TakeNumber(std::string_view& text, std::size_t count, int& number)
{
    if (text.size() < count)
        return false;
    const char* end = text.data() + count;
    const bool whole = text[0] != '-' && std::from_chars(text.data(), end, number).ptr == end;
    text.remove_prefix(count);
    return whole;
}

bool Take(std::string_view& text, char expected)
{
    if (!text.starts_with(expected))
        return false;
    text.remove_prefix(1);
    return true;
}

} // namespace

TimeSpan TimeSpan::FromSeconds(double seconds)
{
    constexpr double longest = 9e14; // Milliseconds that still fit.
    const double milliseconds = std::isnan(seconds) ? 0 : std::clamp(std::round(seconds * 1000), -longest, longest);
    return {static_cast<std::int64_t>(milliseconds) * (TicksPerSecond / 1000)};
}

DateTime DateTime::UtcNow()
{
    return {Clock::Get().UtcTicks()};
}

DateTime DateTime::LocalNow()
{
    return {Clock::Get().LocalTicks()};
}

DateTime DateTime::From(const Calendar& calendar)
{
    const std::chrono::year_month_day day(std::chrono::year(calendar.Year),
                                          std::chrono::month(static_cast<unsigned>(calendar.Month)),
                                          std::chrono::day(static_cast<unsigned>(calendar.Day)));
    const bool exists = day.ok() && calendar.Year >= 1 && calendar.Year <= 9999 && calendar.Hour >= 0 &&
                        calendar.Hour < 24 && calendar.Minute >= 0 && calendar.Minute < 60 && calendar.Second >= 0 &&
                        calendar.Second < 60;
    if (!exists)
        throw std::invalid_argument("there is no such date");
    const std::int64_t days = (std::chrono::sys_days(day) - FirstDay).count();
    return {days * TicksPerDay + (calendar.Hour * 3600 + calendar.Minute * 60 + calendar.Second) * TicksPerSecond};
}

DateTime::Calendar DateTime::ToCalendar() const
{
    const std::chrono::year_month_day day(FirstDay + std::chrono::days(Ticks / TicksPerDay));
    const int seconds = static_cast<int>(Ticks % TicksPerDay / TicksPerSecond);
    return {static_cast<int>(day.year()),
            static_cast<int>(static_cast<unsigned>(day.month())),
            static_cast<int>(static_cast<unsigned>(day.day())),
            seconds / 3600,
            seconds / 60 % 60,
            seconds % 60};
}

std::string DateTime::ToText() const
{
    const Calendar c = ToCalendar();
    std::string text =
        fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}", c.Year, c.Month, c.Day, c.Hour, c.Minute, c.Second);
    if (const std::int64_t fraction = Ticks % TicksPerSecond)
    {
        text += fmt::format(".{:07}", fraction);
        text.erase(text.find_last_not_of('0') + 1);
    }
    return text;
}

std::optional<DateTime> DateTime::Parse(std::string_view text)
{
    Calendar c;
    std::int64_t fraction = 0;
    bool fits = TakeNumber(text, 4, c.Year) && Take(text, '-') && TakeNumber(text, 2, c.Month) && Take(text, '-') &&
                TakeNumber(text, 2, c.Day);
    if (fits && Take(text, 'T'))
    {
        fits = TakeNumber(text, 2, c.Hour) && Take(text, ':') && TakeNumber(text, 2, c.Minute) && Take(text, ':') &&
               TakeNumber(text, 2, c.Second);
        if (fits && Take(text, '.'))
        {
            std::int64_t worth = TicksPerSecond / 10;
            fits = !text.empty();
            for (; !text.empty() && text[0] >= '0' && text[0] <= '9'; text.remove_prefix(1), worth /= 10)
                fraction += (text[0] - '0') * worth;
        }
        Take(text, 'Z');
    }
    if (!fits || !text.empty())
        return std::nullopt;
    try
    {
        return DateTime{From(c).Ticks + fraction};
    }
    catch (const std::invalid_argument&)
    {
        return std::nullopt;
    }
}

DateTime operator+(DateTime date, TimeSpan span)
{
    if (span.Ticks > 0 && date.Ticks > LastTick - span.Ticks)
        return {LastTick};
    return {std::max<std::int64_t>(date.Ticks + span.Ticks, 0)};
}

void StoredAs<DateTime>::Set(DateTime& date, const std::string& text)
{
    const auto parsed = DateTime::Parse(text);
    if (!parsed)
        throw std::invalid_argument(fmt::format("\"{}\" is no date such as 2026-12-24T18:30:00", text));
    date = *parsed;
}

} // namespace engine
