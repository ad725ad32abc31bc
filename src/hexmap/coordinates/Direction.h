#pragma once

#include <cstdint>
#include <vector>

namespace vexa
{

/// The six sides of a cell, clockwise. Rows grow towards N.
enum class Direction : std::int8_t
{
    Undefined = -1,
    N = 0,
    NE = 1,
    SE = 2,
    S = 3,
    SW = 4,
    NW = 5
};

constexpr int DirectionCount = 6;
inline const std::vector AllDirections{Direction::N, Direction::NE, Direction::SE,
                                       Direction::S, Direction::SW, Direction::NW};

} // namespace vexa
