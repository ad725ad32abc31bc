#pragma once

#include <algorithm>
#include <cmath>
#include <glm/vec2.hpp>

/// Where cells lie, in cell radii: the same sums as in include/Ground.glsl. Cells are named by column and row, odd
/// columns lie half a row further.
namespace skarn::hexagons
{

constexpr float Inner = 0.8660254f;

inline glm::ivec2 CellAt(const glm::vec2& p)
{
    // Rounded along the three axes of the hexagons; the one that was rounded most follows from the others.
    const float q = p.x / 1.5f, r = (p.y / Inner - p.x / 1.5f) * 0.5f, s = -q - r;
    float wholeQ = std::floor(q + 0.5f), wholeR = std::floor(r + 0.5f);
    const float wholeS = std::floor(s + 0.5f);
    const float offQ = std::abs(wholeQ - q), offR = std::abs(wholeR - r), offS = std::abs(wholeS - s);
    if (offQ > offR && offQ > offS)
        wholeQ = -wholeR - wholeS;
    else if (offR > offS)
        wholeR = -wholeQ - wholeS;
    const int column = static_cast<int>(wholeQ);
    return {column, static_cast<int>(wholeR) + (column - (column & 1)) / 2};
}

inline glm::vec2 MiddleOf(const glm::ivec2& cell)
{
    return {1.5f * static_cast<float>(cell.x),
            2 * Inner * (static_cast<float>(cell.y) + 0.5f * static_cast<float>(cell.x & 1))};
}

/// `k` counts clockwise from N.
inline glm::ivec2 Neighbour(const glm::ivec2& cell, int k)
{
    const int odd = cell.x & 1;
    const glm::ivec2 steps[] = {{0, 1}, {1, odd}, {1, odd - 1}, {0, -1}, {-1, odd - 1}, {-1, odd}};
    return cell + steps[k];
}

/// The middle of side k, seen from the middle of the cell.
inline glm::vec2 SideDirection(int k)
{
    const float angle = static_cast<float>(k) * 1.0471976f;
    return {std::sin(angle), std::cos(angle)};
}

inline float Smoothstep(float from, float to, float x)
{
    const float t = std::clamp((x - from) / (to - from), 0.0f, 1.0f);
    return t * t * (3 - 2 * t);
}

} // namespace skarn::hexagons
