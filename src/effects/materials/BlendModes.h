#pragma once

#include "engine/graphics/Material.h"

namespace pellmore
{

/// How a picture and what is behind it are mixed, by the graphics chip itself.
enum class BlendMode
{
    NoAlpha,
    Alpha,
    Additive,
    Multiply,
    Overlay
};

/// The modes of painting programs. Each picture with one of them costs a copy of what is behind it.
enum class AdvancedBlendMode
{
    Darken,
    Multiply,
    ColorBurn,
    LinearBurn,
    DarkerColor,
    Lighten,
    Screen,
    ColorDodge,
    LinearDodge,
    LighterColor,
    Overlay,
    SoftLight,
    HardLight,
    VividLight,
    LinearLight,
    PinLight,
    HardMix,
    Difference,
    Exclusion,
    Subtract,
    Divide,
    Hue,
    Saturation,
    Color,
    Luminosity
};

class BlendModeFast
{
public:
    /// Writes the blend factors of a mode. Overlay has a shader of its own.
    static void SetBlendMode(engine::Material& material, BlendMode mode);
};

} // namespace pellmore
