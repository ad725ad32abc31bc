#include "engine/base/Color.h"

#include <algorithm>
#include <cmath>
#include <fmt/format.h>

namespace engine
{
namespace
{

int ToByte(float channel)
{
    return static_cast<int>(std::nearbyint(std::clamp(channel, 0.0f, 1.0f) * 255.0f));
}

} // namespace

std::optional<Color> Color::FromHex(std::string_view text)
{
    if (text.starts_with('#'))
        text.remove_prefix(1);
    if (text.size() != 6 && text.size() != 8)
        return std::nullopt;
    int bytes[4] = {0, 0, 0, 255};
    for (std::size_t i = 0; i < text.size(); ++i)
    {
        const char c = text[i];
        const int digit = c >= '0' && c <= '9'   ? c - '0'
                          : c >= 'a' && c <= 'f' ? c - 'a' + 10
                          : c >= 'A' && c <= 'F' ? c - 'A' + 10
                                                 : -1;
        if (digit < 0)
            return std::nullopt;
        bytes[i / 2] = i % 2 == 0 ? digit : bytes[i / 2] * 16 + digit;
    }
    return Color{bytes[0] / 255.0f, bytes[1] / 255.0f, bytes[2] / 255.0f, bytes[3] / 255.0f};
}

std::string Color::ToHex() const
{
    return fmt::format("{:02X}{:02X}{:02X}", ToByte(r), ToByte(g), ToByte(b));
}

std::string Color::ToHexWithAlpha() const
{
    return fmt::format("{}{:02X}", ToHex(), ToByte(a));
}

Color Mix(const Color& from, const Color& to, float t)
{
    return {from.r + (to.r - from.r) * t, from.g + (to.g - from.g) * t, from.b + (to.b - from.b) * t,
            from.a + (to.a - from.a) * t};
}

} // namespace engine
