#include "engine/base/NumberText.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>

namespace engine
{
namespace
{

struct Format
{
    std::string_view Before;
    std::string_view After;
    std::size_t MinDigits = 1;
    std::size_t MinDecimals = 0;
    std::size_t MaxDecimals = 0;
    bool Thousands = false;
};

std::optional<Format> LetterFormat(std::string_view text)
{
    const char letter = text[0] & ~0x20;
    if (letter != 'D' && letter != 'F' && letter != 'N')
        return std::nullopt;
    std::size_t count = letter == 'D' ? 1 : 2;
    const char* end = text.data() + text.size();
    if (text.size() > 1 && (std::from_chars(text.data() + 1, end, count).ptr != end || count > 99))
        return std::nullopt;
    Format format;
    format.Thousands = letter == 'N';
    (letter == 'D' ? format.MinDigits : format.MinDecimals) = count;
    format.MaxDecimals = format.MinDecimals;
    return format;
}

Format PatternFormat(std::string_view text)
{
    const std::size_t first = std::min(text.find_first_of("0#"), text.size());
    const std::size_t end = std::min(text.find_first_not_of("0#,.", first), text.size());
    const std::string_view pattern = text.substr(first, end - first);
    const std::size_t point = std::min(pattern.find('.'), pattern.size());
    const std::string_view whole = pattern.substr(0, point);
    const std::string_view decimals = pattern.substr(std::min(point + 1, pattern.size()));

    Format format;
    format.Before = text.substr(0, first);
    format.After = text.substr(end);
    format.MinDigits = static_cast<std::size_t>(std::ranges::count(whole, '0'));
    format.Thousands = whole.find(',') != std::string_view::npos;
    format.MaxDecimals = decimals.size();
    format.MinDecimals = decimals.find_last_of('0') + 1; // 0 when there is none: npos + 1.
    return format;
}

/// A number in decimal digits, as a person would write it down before rounding it.
struct Digits
{
    std::string Whole;
    std::string Decimals;
    bool Negative = false;

    void Round(std::size_t decimals)
    {
        if (Decimals.size() <= decimals)
            return;
        bool up = Decimals[decimals] >= '5';
        Decimals.resize(decimals);
        for (std::string* part : {&Decimals, &Whole})
            for (std::size_t i = part->size(); up && i-- > 0;)
            {
                up = (*part)[i] == '9';
                (*part)[i] = up ? '0' : static_cast<char>((*part)[i] + 1);
            }
        if (up)
            Whole.insert(Whole.begin(), '1');
    }
};

template <class T>
Digits ToDigits(T number)
{
    char buffer[400];
    char* end;
    if constexpr (std::is_integral_v<T>)
        end = std::to_chars(buffer, std::end(buffer), number).ptr;
    else
        end = std::to_chars(buffer, std::end(buffer), number, std::chars_format::fixed).ptr;
    std::string_view text(buffer, end);
    Digits digits;
    digits.Negative = text.starts_with('-');
    text.remove_prefix(digits.Negative);
    const std::size_t point = std::min(text.find('.'), text.size());
    digits.Whole = text.substr(0, point);
    digits.Decimals = text.substr(std::min(point + 1, text.size()));
    return digits;
}

std::string Write(Digits digits, std::string_view formatText)
{
    const std::optional<Format> letter = LetterFormat(formatText);
    const Format format = letter ? *letter : PatternFormat(formatText);

    digits.Round(format.MaxDecimals);
    digits.Whole.erase(0, std::min(digits.Whole.find_first_not_of('0'), digits.Whole.size()));
    if (digits.Whole.size() < format.MinDigits)
        digits.Whole.insert(0, format.MinDigits - digits.Whole.size(), '0');
    while (digits.Decimals.size() > format.MinDecimals && digits.Decimals.back() == '0')
        digits.Decimals.pop_back();
    digits.Decimals.resize(std::max(digits.Decimals.size(), format.MinDecimals), '0');
    if (format.Thousands)
        for (std::size_t i = digits.Whole.size(); i > 3;)
            digits.Whole.insert(i -= 3, 1, ',');

    const bool isZero = (digits.Whole + digits.Decimals).find_first_of("123456789") == std::string::npos;
    std::string text(digits.Negative && !isZero ? "-" : "");
    text += format.Before;
    text += digits.Whole;
    if (!digits.Decimals.empty())
        text += "." + digits.Decimals;
    text += format.After;
    return text;
}

template <class T>
std::string Plain(T number)
{
    char buffer[64];
    return std::string(buffer, std::to_chars(buffer, std::end(buffer), number).ptr);
}

template <class T>
std::string WithFormat(T number, std::string_view format)
{
    if constexpr (std::is_floating_point_v<T>)
        if (!std::isfinite(number))
            return Plain(number);
    return format.empty() ? Plain(number) : Write(ToDigits(number), format);
}

} // namespace

std::string NumberText(float number)
{
    return Plain(number);
}

std::string NumberText(double number)
{
    return Plain(number);
}

std::string NumberText(std::int64_t number, std::string_view format)
{
    return WithFormat(number, format);
}

std::string NumberText(float number, std::string_view format)
{
    return WithFormat(number, format);
}

std::string NumberText(double number, std::string_view format)
{
    return WithFormat(number, format);
}

} // namespace engine
