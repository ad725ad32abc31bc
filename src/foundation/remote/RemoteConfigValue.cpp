#include "foundation/remote/RemoteConfigValue.h"

#include "engine/describe/TypeRegistry.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>
#include <initializer_list>
#include <limits>
#include <stdexcept>

namespace vexa
{
namespace
{

bool IsOneOf(std::string_view text, std::initializer_list<std::string_view> words)
{
    return std::ranges::any_of(
        words, [&](std::string_view word)
        { return std::ranges::equal(word, text, {}, {}, [](unsigned char c) { return std::tolower(c); }); });
}

bool TakeFront(std::string_view& text, std::string_view part)
{
    const bool found = text.starts_with(part);
    text.remove_prefix(found ? part.size() : 0);
    return found;
}

bool TakeBack(std::string_view& text, std::string_view part)
{
    const bool found = text.ends_with(part);
    text.remove_suffix(found ? part.size() : 0);
    return found;
}

/// Takes off blanks, signs, brackets and the sign for any currency; true when the number is negative.
bool TakeDecoration(std::string_view& text)
{
    int minus = 0;
    int signs = 0;
    for (std::size_t before = text.size() + 1; text.size() < before;)
    {
        before = text.size();
        for (const char* blank : {" ", "\t", "\r", "\n", "¤"})
            TakeFront(text, blank), TakeBack(text, blank);
        if (signs == 0 && text.starts_with('(') && text.ends_with(')'))
        {
            text = text.substr(1, text.size() - 2);
            ++signs, ++minus;
        }
        for (const char* sign : {"+", "-"})
            if (signs == 0 && (TakeFront(text, sign) || TakeBack(text, sign)))
                ++signs, minus += *sign == '-';
    }
    return minus > 0;
}

} // namespace

bool RemoteConfigValue::BooleanValue() const
{
    if (IsOneOf(_stringValue, {"1", "true", "t", "yes", "y", "on"}))
        return true;
    if (IsOneOf(_stringValue, {"0", "false", "f", "no", "n", "off", ""}))
        return false;
    throw std::invalid_argument("ConfigValue '" + _stringValue + "' is not a boolean value");
}

double RemoteConfigValue::Number() const
{
    std::string_view rest = _stringValue;
    const bool negative = TakeDecoration(rest);
    std::string digits(rest);
    std::erase(digits, ',');
    const char* end = digits.data() + digits.size();
    double number = 0;
    const auto [stop, error] = std::from_chars(digits.data(), end, number);
    // Words such as "inf" are no numbers here, nor is a second sign.
    const bool begins = !digits.empty() && (digits[0] == '.' || std::isdigit(static_cast<unsigned char>(digits[0])));
    if (error != std::errc() || stop != end || !begins)
        throw std::invalid_argument("ConfigValue '" + _stringValue + "' is not a number");
    return negative ? -number : number;
}

std::int32_t RemoteConfigValue::IntValue() const
{
    const double number = Number();
    using Limits = std::numeric_limits<std::int32_t>;
    if (number != std::trunc(number) || number < Limits::min() || number > Limits::max())
        throw std::out_of_range("ConfigValue '" + _stringValue + "' is not a whole number of 32 bits");
    return static_cast<std::int32_t>(number);
}

float RemoteConfigValue::FloatValue() const
{
    const auto number = static_cast<float>(Number());
    if (!std::isfinite(number))
        throw std::out_of_range("ConfigValue '" + _stringValue + "' is too large");
    return number;
}

void RemoteConfigValue::LogFailure(const std::type_info& type) const
{
    engine::LogError("Failed to deserialize string '{}' to type {}", _stringValue,
                     engine::TypeRegistry::Get().NameOf(type));
    engine::LogCurrentException("Remote configuration");
}

} // namespace vexa
