#include "engine/input/Gesture.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

namespace engine
{
namespace
{

glm::vec2 Middle(std::span<const Touch> touches)
{
    glm::vec2 sum(0);
    for (const Touch& touch : touches)
        sum += touch.Position;
    return touches.empty() ? sum : sum / static_cast<float>(touches.size());
}

/// Mean distance from the middle, along each axis and in all.
void Measure(std::span<const Touch> touches, float& span, glm::vec2& spanXY)
{
    const glm::vec2 middle = Middle(touches);
    span = 0;
    spanXY = glm::vec2(0);
    for (const Touch& touch : touches)
    {
        span += glm::distance(touch.Position, middle);
        spanXY += glm::abs(touch.Position - middle);
    }
    span /= static_cast<float>(touches.size());
    spanXY /= static_cast<float>(touches.size());
}

float AngleBetween(const Touch& a, const Touch& b)
{
    const glm::vec2 way = b.Position - a.Position;
    return glm::degrees(std::atan2(way.y, way.x));
}

/// Fingers closer than this have no direction and no size worth comparing.
constexpr float SmallestSpan = 4;

} // namespace

void TapGesture::Rebase(std::span<const Touch> touches)
{
    _focus = Middle(touches);
}

bool TapGesture::Step(std::span<const Touch> touches, float thresholdInPixels)
{
    _focus = Middle(touches);
    return glm::distance(touches[0].Position, touches[0].Start) <= thresholdInPixels;
}

void PanGesture::Rebase(std::span<const Touch> touches)
{
    _focus = Middle(touches);
    _delta = glm::vec2(0);
}

bool PanGesture::Step(std::span<const Touch> touches, float thresholdInPixels)
{
    const glm::vec2 focus = Middle(touches);
    const glm::vec2 delta = focus - _focus;
    if (!IsActive())
        return glm::length(delta) > thresholdInPixels;
    _focus = focus;
    _delta = delta;
    return delta != glm::vec2(0);
}

void PanGesture::SkipThreshold(std::span<const Touch> touches, float thresholdInPixels)
{
    _focus += glm::normalize(Middle(touches) - _focus) * thresholdInPixels;
}

void ScaleGesture::Rebase(std::span<const Touch> touches)
{
    _focus = Middle(touches);
    _factor = 1;
    _factorXY = glm::vec2(1);
    Measure(touches, _span, _spanXY);
}

bool ScaleGesture::Step(std::span<const Touch> touches, float thresholdInPixels)
{
    float span;
    glm::vec2 spanXY;
    Measure(touches, span, spanXY);
    // The threshold is what the fingers travel from each other, twice the way from their middle.
    if (!IsActive())
        return 2 * std::abs(span - _span) > thresholdInPixels;
    _focus = Middle(touches);
    const auto ratio = [](float now, float before)
    { return now > SmallestSpan && before > SmallestSpan ? now / before : 1.0f; };
    _factor = ratio(span, _span);
    _factorXY = {ratio(spanXY.x, _spanXY.x), ratio(spanXY.y, _spanXY.y)};
    _span = span;
    _spanXY = spanXY;
    return _factor != 1;
}

void ScaleGesture::SkipThreshold(std::span<const Touch> touches, float thresholdInPixels)
{
    float span;
    glm::vec2 spanXY;
    Measure(touches, span, spanXY);
    const float share = std::clamp(thresholdInPixels / 2 / std::abs(span - _span), 0.0f, 1.0f);
    _span = glm::mix(_span, span, share);
    _spanXY = glm::mix(_spanXY, spanXY, share);
}

void RotateGesture::Rebase(std::span<const Touch> touches)
{
    _focus = Middle(touches);
    _degrees = 0;
    _angle = AngleBetween(touches[0], touches[1]);
}

bool RotateGesture::Step(std::span<const Touch> touches, float thresholdInPixels)
{
    const float distance = glm::distance(touches[0].Position, touches[1].Position);
    const float angle = AngleBetween(touches[0], touches[1]);
    const float turned = std::remainder(angle - _angle, 360.0f);
    if (!IsActive())
        return std::abs(glm::radians(turned)) * distance > thresholdInPixels;
    _focus = Middle(touches);
    _degrees = distance > SmallestSpan ? turned : 0;
    _angle = angle;
    return _degrees != 0;
}

void RotateGesture::SkipThreshold(std::span<const Touch> touches, float thresholdInPixels)
{
    const float turned = std::remainder(AngleBetween(touches[0], touches[1]) - _angle, 360.0f);
    const float distance = glm::distance(touches[0].Position, touches[1].Position);
    _angle += std::copysign(glm::degrees(thresholdInPixels / distance), turned);
}

} // namespace engine
