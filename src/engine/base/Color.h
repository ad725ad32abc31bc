#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine
{

/// Red, green, blue and opacity from 0 to 1, as a designer picks them (not linear light).
struct Color
{
    float r = 1, g = 1, b = 1, a = 1;

    bool operator==(const Color&) const = default;

    static constexpr Color White() { return {1, 1, 1, 1}; }
    static constexpr Color Black() { return {0, 0, 0, 1}; }
    static constexpr Color Clear() { return {0, 0, 0, 0}; }

    /// Reads "#RRGGBB" and "#RRGGBBAA", with or without the "#".
    static std::optional<Color> FromHex(std::string_view text);
    /// "RRGGBB", each channel clamped and rounded to a byte.
    std::string ToHex() const;
    /// "RRGGBBAA".
    std::string ToHexWithAlpha() const;
};

/// Channel by channel: how a picture is tinted.
constexpr Color operator*(const Color& a, const Color& b)
{
    return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
}

/// Linear mix; `t` is not clamped.
Color Mix(const Color& from, const Color& to, float t);

} // namespace engine
