#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

namespace vexa
{

/// `min` below it, else `max` above it: in this order, whichever of the two is larger.
constexpr float Clamp(float value, float min, float max)
{
    return value < min ? min : value > max ? max : value;
}

inline glm::vec2 xz(const glm::vec3& v)
{
    return {v.x, v.z};
}
inline glm::vec3 WithY(const glm::vec3& v, float y)
{
    return {v.x, y, v.z};
}
inline glm::vec3 WithZ(const glm::vec3& v, float z)
{
    return {v.x, v.y, z};
}
inline glm::vec2 WithY(const glm::vec2& v, float y)
{
    return {v.x, y};
}
inline glm::vec3 WithAddY(const glm::vec3& v, float addedValue)
{
    return {v.x, v.y + addedValue, v.z};
}
inline glm::vec2 WithAddAll(const glm::vec2& v, float addedValue)
{
    return v + addedValue;
}

inline glm::vec3 ClampX(const glm::vec3& v, const glm::vec2& minMax)
{
    return {Clamp(v.x, minMax.x, minMax.y), v.y, v.z};
}
inline glm::vec3 ClampZ(const glm::vec3& v, const glm::vec2& minMax)
{
    return {v.x, v.y, Clamp(v.z, minMax.x, minMax.y)};
}
inline glm::vec3 ClampXZ(const glm::vec3& v, const glm::vec2& minMaxX, const glm::vec2& minMaxZ)
{
    return ClampZ(ClampX(v, minMaxX), minMaxZ);
}

} // namespace vexa
