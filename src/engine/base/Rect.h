#pragma once

#include "engine/base/Described.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

namespace engine
{

/// An upright rectangle: its lower left corner and its size.
struct Rect
{
    float x = 0, y = 0, width = 0, height = 0;

    bool operator==(const Rect&) const = default;

    glm::vec2 Min() const { return {x, y}; }
    glm::vec2 Max() const { return {x + width, y + height}; }
    glm::vec2 Size() const { return {width, height}; }
    glm::vec2 Center() const { return {x + width * 0.5f, y + height * 0.5f}; }
    bool Contains(const glm::vec2& point) const
    {
        return point.x >= x && point.y >= y && point.x < x + width && point.y < y + height;
    }

    static Rect FromCorners(const glm::vec2& min, const glm::vec2& max)
    {
        return {min.x, min.y, max.x - min.x, max.y - min.y};
    }
    /// What both cover; of no size when they do not meet.
    static Rect Common(const Rect& a, const Rect& b)
    {
        const glm::vec2 min = glm::max(a.Min(), b.Min());
        return FromCorners(min, glm::max(min, glm::min(a.Max(), b.Max())));
    }
};

/// Lengths at the four sides of a picture.
struct Borders
{
    float Left = 0, Top = 0, Right = 0, Bottom = 0;
    bool operator==(const Borders&) const = default;
};

/// [left, top, right, bottom].
template <>
struct StoredAs<Borders>
{
    using Type = glm::vec4;
    static Type Get(const Borders& borders) { return {borders.Left, borders.Top, borders.Right, borders.Bottom}; }
    static void Set(Borders& borders, const Type& values) { borders = {values.x, values.y, values.z, values.w}; }
};

/// [x, y, width, height].
template <>
struct StoredAs<Rect>
{
    using Type = glm::vec4;
    static Type Get(const Rect& rect) { return {rect.x, rect.y, rect.width, rect.height}; }
    static void Set(Rect& rect, const Type& values) { rect = {values.x, values.y, values.z, values.w}; }
};

} // namespace engine
