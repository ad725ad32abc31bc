/*
 * Turns a progress into positions on circles, rectangles and lines, and directions into angles and
 * rotations. The functions keep no state. Modulo wraps the progress for GetRectPosition and
 * GetLinePosition, so that a whole turn counts as the end of the way and not as its start.
 */
#include "effects/timing/MathHelper.h"

#include "engine/object/Transform.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

namespace pellmore
{
namespace
{

constexpr float Tolerance = 0.00001f;

} // namespace

float MathHelper::Modulo(float a, float b)
{
    if (a == 0 || b == 0)
        return 0;
    const float rest = std::fmod(a, b);
    // Modulo(2.25, 1) is 0.25, but Modulo(2, 1) is 1. The tolerance treats a rest just short of b,
    // as rounding leaves it, as a full one.
    return rest == 0 || rest + Tolerance >= b ? b : rest;
}

MathHelper::Spliting MathHelper::GetDistribution(unsigned count, float percentDelay)
{
    // A single step has no rest after it and takes the whole progress.
    if (count < 2)
        return {};
    // There is one rest fewer than steps: 4 steps with a delay of 0.25 get 0.1875 each, and the 3
    // rests share the 0.25.
    return {(1 - percentDelay) / static_cast<float>(count), percentDelay / static_cast<float>(count - 1)};
}

bool MathHelper::EqualsInTolerance(float a, float b, float tolerance)
{
    return std::abs(a - b) <= tolerance;
}

glm::vec2 MathHelper::GetCirclePosition(float xRange, float yRange, float t)
{
    return {std::sin(6.28f * t) * xRange, std::cos(6.28f * t) * yRange};
}

glm::vec2 MathHelper::GetRectPosition(float width, float height, float t)
{
    // A side of 0 would make its share 0 and the divisions below invalid, so it gets a tiny
    // length.
    const float w = width == 0 ? 0.0001f : width, h = height == 0 ? 0.0001f : height;
    // a and b are the shares of one horizontal and one vertical side. For 3 by 1 they are 0.375
    // and 0.125, so t = 0.5 has passed the top and right sides and gives the lower right corner,
    // (3, -1).
    const float around = 2 * (w + h), a = w / around, b = h / around;
    const float p = Modulo(t, 1);
    if (p < a)
        return {w * p / a, 0};
    if (p < a + b)
        return {w, -h * (p - a) / b};
    if (p < 2 * a + b)
        return {w * (1 - (p - a - b) / a), -h};
    return {0, -h * (1 - (p - 2 * a - b) / b)};
}

glm::vec2 MathHelper::GetRectPositionUniform(float width, float height, float t)
{
    const float p = std::fmod(t, 1.0f);
    if (p < 0.25f)
        return {4 * p * width, 0};
    if (p < 0.5f)
        return {width, -4 * (p - 0.25f) * height};
    if (p < 0.75f)
        return {width * (1 - 4 * (p - 0.5f)), -height};
    return {0, -height * (1 - 4 * (p - 0.75f))};
}

float MathHelper::GetLineLength(std::span<const glm::vec3> points)
{
    float length = 0;
    for (std::size_t i = 1; i < points.size(); ++i)
        length += glm::distance(points[i - 1], points[i]);
    return length;
}

glm::vec3 MathHelper::GetLinePosition(std::span<const glm::vec3> points, float t, bool goToStart, float length)
{
    if (length == -1)
        length = GetLineLength(points);
    if (points.empty())
        return glm::vec3(0);
    // Covers a single point as well as points that all lie in one place.
    if (length == 0)
        return points.front();

    // A length passed in must be that of these points, as the walk below measures against it. For
    // x at 0, 3 and 4, t = 0.875 wants 3.5: the first part covers 3, and half of the second gives
    // 3.5.
    const float wanted = goToStart ? Modulo(length * t, length) : length * t;
    float passed = 0;
    for (std::size_t i = 1; i < points.size(); ++i)
    {
        const float part = glm::distance(points[i - 1], points[i]);
        const bool isLast = i + 1 == points.size();
        // Two points in one place have no way between them.
        if (part > 0 && (passed + part >= wanted || isLast))
            return glm::mix(points[i - 1], points[i], (wanted - passed) / part);
        passed += part;
    }
    return points.back();
}

float MathHelper::AngleDirectionFromPosition(const glm::vec2& a, const glm::vec2& b)
{
    // From (0, 0) to (0, 2) this gives 90 degrees.
    return std::atan2(b.y - a.y, b.x - a.x) * 57.2958f;
}

glm::quat MathHelper::RotationFromVectors(const glm::vec2& a, const glm::vec2& b, float offset)
{
    return engine::Transform::FromEulerAngles({0, 0, AngleDirectionFromPosition(a, b) + offset});
}

} // namespace pellmore
