#include "foundation/helpers/TextHelpers.h"

#include "engine/base/Log.h"
#include "engine/base/NumberText.h"
#include "engine/text/Languages.h"

#include <algorithm>

namespace vexa
{

engine::Color ColorHelper::ConvertStringToColor(std::string_view hex)
{
    std::string digits(hex);
    std::erase(digits, '#');
    const auto color = engine::Color::FromHex(std::string_view(digits).substr(0, digits.size() == 8 ? 8 : 6));
    if (!color)
        engine::LogError("\"{}\" is no colour", hex);
    return color.value_or(engine::Color::White());
}

std::string DateTimeHelper::TimeSpanToString(engine::TimeSpan span, std::string_view divider)
{
    return fmt::format("{:02}d{}{:02}h{}{:02}m{}{:02}", span.Days(), divider, span.Hours(), divider, span.Minutes(),
                       divider, span.Seconds());
}

std::string DateTimeHelper::TimeSpanToStringRelevantValues(engine::TimeSpan span, std::string_view divider)
{
    std::string text;
    const auto add = [&](int count, char unit)
    {
        if (count > 0)
            text += fmt::format("{}{}{}", text.empty() ? std::string_view() : divider, count, unit);
    };
    add(span.Days(), 'd');
    add(span.Hours(), 'h');
    add(span.Minutes(), 'm');
    add(span.Seconds(), 's');
    return text;
}

std::string DateTimeHelper::TimeSpanToStringHighest2(engine::TimeSpan span, std::string_view divider)
{
    if (span.Days() > 0)
        return fmt::format("{}d{}{:02}h", span.Days(), divider, span.Hours());
    if (span.Hours() > 0)
        return fmt::format("{}h{}{:02}m", span.Hours(), divider, span.Minutes());
    if (span.Minutes() > 0)
        return fmt::format("{}m{}{:02}s", span.Minutes(), divider, span.Seconds());
    return fmt::format("{}s", span.Seconds());
}

std::string DateTimeHelper::TimeSpanToStringHighestOne(engine::TimeSpan span, std::string_view)
{
    if (span.Days() > 0)
        return fmt::format("{}d", span.Days());
    if (span.Hours() > 0)
        return fmt::format("{}h", span.Hours());
    if (span.Minutes() > 0)
        return fmt::format("{}m", span.Minutes());
    return fmt::format("{}s", span.Seconds());
}

std::string DateTimeHelper::TimeSpanToIntervalDigital(engine::TimeSpan span, std::string_view divider)
{
    if (span.Ticks <= 0)
        return {};
    std::string text;
    const auto add = [&](int count, char unit)
    { text += fmt::format("{}{:02}{}", text.empty() ? std::string_view() : divider, count, unit); };
    if (span.Days() > 0)
        add(span.Days(), 'd');
    if (span.Hours() > 0)
        add(span.Hours(), 'h');
    add(span.Minutes(), 'm');
    add(span.Seconds(), 's');
    return text;
}

std::string FormatHelper::FormatLargeNumber(std::int64_t number)
{
    return engine::Languages::Get().WriteNumber(std::to_string(number));
}

std::string FormatHelper::FormatLargeNumber(double number)
{
    return engine::Languages::Get().WriteNumber(engine::NumberText(number, "0.##########"));
}

} // namespace vexa
