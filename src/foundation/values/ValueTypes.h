#pragma once

#include "engine/base/DateTime.h"

#include <cstdint>
#include <functional>
#include <string>

namespace vexa
{

/// How many columns and rows a grid has.
struct Size
{
    std::int32_t Width = 0;
    std::int32_t Height = 0;

    std::int32_t Length() const { return Width * Height; }
    bool Contains(std::int32_t x, std::int32_t y) const { return x >= 0 && y >= 0 && x < Width && y < Height; }
    bool operator==(const Size&) const = default;
    /// "(12, 8)"
    std::string ToString() const;

    static void Describe(engine::TypeDescription<Size>& type);
};

struct Version
{
    std::int32_t Major = 0;
    std::int32_t Minor = 0;
    std::int32_t Build = 0;
    std::int32_t Revision = 0;

    /// "1.2.0.7"
    std::string ToBaseString() const;

    static void Describe(engine::TypeDescription<Version>& type);
};

enum class AmountType
{
    Absolute,
    Relative
};

/// A number as it is or as a share of something: of what, the reader knows.
struct Amount
{
    AmountType Type = AmountType::Absolute;
    float AbsoluteValue = 0;
    float RelativeValue = 0;

    float Value() const { return Type == AmountType::Absolute ? AbsoluteValue : RelativeValue; }

    static void Describe(engine::TypeDescription<Amount>& type);
};

struct MinMaxPair
{
    float Min = 0;
    float Max = 0;

    /// Any number of the range, its ends included.
    float RandomValue() const;
    /// When the ends are the wrong way round, what is above `Max` still gives `Max`.
    float Limit(float valueToLimit) const { return valueToLimit > Max ? Max : valueToLimit < Min ? Min : valueToLimit; }
    float Length() const { return Max - Min; }

    static void Describe(engine::TypeDescription<MinMaxPair>& type);
};

/// A date that a designer writes as text. One that is missing or no date is the first day of the calendar.
struct UDateTime
{
    engine::DateTime dateTime;

    operator engine::DateTime() const { return dateTime; }
};

} // namespace vexa

template <>
struct std::hash<vexa::Size>
{
    std::size_t operator()(const vexa::Size& size) const
    {
        return static_cast<std::uint32_t>(size.Width ^ size.Height);
    }
};

template <>
struct engine::StoredAs<vexa::UDateTime>
{
    using Type = std::string;
    static std::string Get(const vexa::UDateTime& date) { return date.dateTime.ToText(); }
    static void Set(vexa::UDateTime& date, const std::string& text)
    {
        date.dateTime = engine::DateTime::Parse(text).value_or(engine::DateTime{});
    }
};
