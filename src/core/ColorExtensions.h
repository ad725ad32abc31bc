#pragma once

#include "engine/base/Color.h"

namespace vexa
{

inline engine::Color WithA(const engine::Color& color, float a)
{
    return {color.r, color.g, color.b, a};
}

inline engine::Color MultiplyRGB(const engine::Color& color, float scale)
{
    return {color.r * scale, color.g * scale, color.b * scale, color.a};
}

} // namespace vexa
