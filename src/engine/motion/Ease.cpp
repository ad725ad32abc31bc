#include "engine/motion/Ease.h"

#include <cmath>
#include <numbers>

namespace engine
{
namespace
{

constexpr float Pi = std::numbers::pi_v<float>;

/// Each family is written once, as its "in" form.
enum class Family
{
    Linear,
    Sine,
    Quad,
    Cubic,
    Quart,
    Quint,
    Expo,
    Circ,
    Elastic,
    Back,
    Bounce
};

float Bounce(float t)
{
    // Seen from the landing: four arcs, each a quarter as high as the one before it.
    const float left = 1 - t;
    constexpr float Width = 2.75f;
    constexpr float Steepness = Width * Width;
    float middle = 0;
    float floor = 0;
    if (left >= 1 / Width)
    {
        if (left < 2 / Width)
            middle = 1.5f, floor = 0.75f;
        else if (left < 2.5f / Width)
            middle = 2.25f, floor = 0.9375f;
        else
            middle = 2.625f, floor = 0.984375f;
    }
    const float x = left - middle / Width;
    return 1 - (Steepness * x * x + floor);
}

float In(Family family, float t, float overshoot, float period)
{
    switch (family)
    {
    case Family::Linear:
        return t;
    case Family::Sine:
        return 1 - std::cos(t * Pi / 2);
    case Family::Quad:
        return t * t;
    case Family::Cubic:
        return t * t * t;
    case Family::Quart:
        return t * t * t * t;
    case Family::Quint:
        return t * t * t * t * t;
    case Family::Expo:
        return t == 0 ? 0.0f : std::exp2(10 * (t - 1));
    case Family::Circ:
        // Beyond the quarter circle it stays at the circle's edge.
        return 1 - std::sqrt(std::fmax(0.0f, 1 - t * t));
    case Family::Elastic:
        return t == 0 || t == 1 ? t : -std::exp2(10 * (t - 1)) * std::sin((t - 1 - period / 4) * 2 * Pi / period);
    case Family::Back:
        return t * t * ((overshoot + 1) * t - overshoot);
    case Family::Bounce:
        return Bounce(t);
    }
    return t;
}

} // namespace

float Evaluate(Ease ease, float t, float overshoot, float period)
{
    if (ease == Ease::Default)
        ease = Ease::OutQuad;
    if (ease == Ease::Linear)
        return t;
    const int index = static_cast<int>(ease) - static_cast<int>(Ease::InSine);
    const auto family = static_cast<Family>(index / 3 + 1);
    if (!(period > 0))
        period = 0.3f;

    switch (index % 3)
    {
    case 0:
        return In(family, t, overshoot, period);
    case 1:
        return 1 - In(family, 1 - t, overshoot, period);
    default:
        // Both halves at half size; the swings are made larger so that they are still seen.
        overshoot *= 1.525f;
        period *= 1.5f;
        return t < 0.5f ? In(family, 2 * t, overshoot, period) / 2 : 1 - In(family, 2 - 2 * t, overshoot, period) / 2;
    }
}

} // namespace engine
