/*
 * Checks the arithmetic of the hexagonal grid: conversion between cube and column-row positions,
 * the order in which rings and spirals are walked, and turning by headings. The tests build on one
 * order of directions, clockwise from N, which the step vectors, the ring starts and the rotations
 * all share. Nothing here needs a loaded level.
 */
#include "hexmap/coordinates/CubeCoordinates.h"

#include "engine/object/Transform.h"
#include "hexmap/coordinates/HeadingExtensions.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace vexa;
using testing::ElementsAre;
using testing::ElementsAreArray;

namespace
{

TEST(CubeCoordinates, ConvertToColumnsAndRowsAndBack)
{
    // Here z is the row less half the column, and y makes the sum zero: 2 - 1 = 1, so y = -4. The
    // layout even_q rounds the half down and odd_q rounds it up.
    EXPECT_EQ(CubeCoordinates::FromOffsetCoords(3, 2, HexGridType::even_q), CubeCoordinates(3, -4, 1));
    // Negative columns need true rounding down: half of -1 is -1, so z = 1. Plain integer division
    // would give 0.
    EXPECT_EQ(CubeCoordinates::FromOffsetCoords(-1, 0, HexGridType::even_q), CubeCoordinates(-1, 0, 1));
    EXPECT_EQ(CubeCoordinates::FromOffsetCoords(-1, 0, HexGridType::odd_q), CubeCoordinates(-1, 1, 0));
    EXPECT_EQ(CubeCoordinates::FromOffsetCoords(1, 0, HexGridType::odd_q), CubeCoordinates(1, 0, -1));
    // Row layouts are not converted; they yield the default position.
    EXPECT_EQ(CubeCoordinates::FromOffsetCoords(4, 5, HexGridType::even_r), CubeCoordinates());
    for (const HexGridType layout : {HexGridType::even_q, HexGridType::odd_q})
        for (int column = -4; column <= 4; ++column)
            for (int row = -4; row <= 4; ++row)
            {
                const CubeCoordinates cell = CubeCoordinates::FromOffsetCoords(column, row, layout);
                EXPECT_EQ(cell.x + cell.y + cell.z, 0);
                EXPECT_EQ(cell.ToOffsetCoord(layout), Position2D(column, row));
            }
}

// In a low column the side neighbours lie in the same row and the one below, in a high column in
// the same row and the one above. Which columns are low depends on the layout, and negative
// columns must follow the same pattern.
TEST(CubeCoordinates, StepsFromEvenAndOddColumns)
{
    const auto steps = [](Position2D from, HexGridType layout)
    {
        std::vector<std::pair<int, int>> result;
        for (const CubeCoordinates& step : CubeCoordinates::BaseDirectionVectors)
        {
            const Position2D to = (from.ToCubeCoord(layout) + step).ToOffsetCoord(layout);
            result.emplace_back(to.x - from.x, to.y - from.y);
        }
        return result;
    };
    using P = std::pair<int, int>;
    const auto low = ElementsAre(P(0, 1), P(1, 0), P(1, -1), P(0, -1), P(-1, -1), P(-1, 0));
    const auto high = ElementsAre(P(0, 1), P(1, 1), P(1, 0), P(0, -1), P(-1, 0), P(-1, 1));
    EXPECT_THAT(steps({4, 4}, HexGridType::even_q), low);
    EXPECT_THAT(steps({-3, 4}, HexGridType::even_q), high);
    EXPECT_THAT(steps({3, 4}, HexGridType::odd_q), low);
    EXPECT_THAT(steps({-4, 4}, HexGridType::odd_q), high);
}

TEST(CubeCoordinates, RingsAndSpiralsRunInOrder)
{
    const CubeCoordinates origin;
    // The list passed in is kept and added to. Its entry does not sum to zero, so it cannot be
    // confused with a cell. Radius 2 adds 1 + 6 + 12 = 19.
    const auto spiral = CubeCoordinates::GetSpiralCubeCoords(origin, 2, {{9, 9, 9}});
    ASSERT_EQ(spiral.size(), 1u + 19u);
    EXPECT_EQ(spiral[0], CubeCoordinates(9, 9, 9));
    EXPECT_EQ(spiral[1], origin);
    EXPECT_THAT(std::vector(spiral.begin() + 2, spiral.begin() + 8),
                ElementsAreArray(CubeCoordinates::BaseDirectionVectors));
    EXPECT_THAT(std::vector(spiral.begin() + 8, spiral.end()),
                ElementsAreArray(CubeCoordinates::LengthTwoDirectionVectors));

    const auto& step = CubeCoordinates::BaseDirectionVectors;
    // Starting at NW and going anticlockwise reads the six steps backwards.
    EXPECT_THAT(CubeCoordinates::GetSpiralCubeCoords(origin, 1, {}, Direction::NW, false),
                ElementsAre(origin, step[5], step[4], step[3], step[2], step[1], step[0]));

    for (const int radius : {-1, 0, 1, 3, 7})
        EXPECT_EQ(std::ssize(CubeCoordinates::GetSpiralCubeCoords({2, -3, 1}, radius, {}, Direction::SE)),
                  CubeCoordinates::GetSpiralCoordCount(radius));

    auto ring = CubeCoordinates::GetCircularOffsetCoords(origin, 0, HexGridType::even_q);
    // A negative radius gives a single position, that many steps against the starting direction: N
    // by -2 is (0, -2).
    ring = CubeCoordinates::GetCircularOffsetCoords(origin, -2, HexGridType::even_q, std::move(ring));
    EXPECT_THAT(ring, ElementsAre(Position2D(0, 0), Position2D(0, -2)));
    ring = CubeCoordinates::GetCircularOffsetCoords(origin, 3, HexGridType::even_q, {}, Direction::S, false);
    EXPECT_EQ(ring.size(), 18u);
    EXPECT_EQ(ring.front(), Position2D(0, -3));

    EXPECT_THROW(SpiralCubeIterator(origin, 1, Direction::Undefined), std::out_of_range);
    // Radius 0 has only the centre, so the starting direction does not matter.
    EXPECT_NO_THROW(SpiralCubeIterator(origin, 0, Direction::Undefined));
}

TEST(HeadingExtensions, Turn)
{
    EXPECT_EQ(Opposite(Direction::N), Direction::S);
    EXPECT_EQ(Opposite(Direction::NW), Direction::SE);
    EXPECT_EQ(TurnAntiClockwise(Direction::N), Direction::NW);
    // Six steps are a full turn, so 7 count as 1. Likewise, 9 clockwise from SW count as 3.
    EXPECT_EQ(TurnAntiClockwiseXTimes(Direction::N, 7), Direction::NW);
    EXPECT_EQ(TurnClockwiseXTimes(Direction::SW, 9), Direction::NE);

    const glm::quat tilted = engine::Transform::FromEulerAngles({10, 20, 30});
    EXPECT_EQ(ToQuaternion(Direction::N, tilted), tilted);
    // Something that looks north looks along the way to its south-eastern neighbour after two steps.
    const glm::vec3 ahead = ToQuaternion(Direction::SE) * glm::vec3(0, 0, 1);
    // Each step turns 60 degrees about the vertical axis, so these are the sine and cosine of 120
    // degrees.
    EXPECT_NEAR(ahead.x, 0.8660254f, 1e-5f);
    EXPECT_NEAR(ahead.z, -0.5f, 1e-5f);
    // S adds 180 degrees to the middle angle, 20 becoming 200, and leaves the tilt alone. A dot
    // product of 1 means equal rotations, with room for rounding.
    EXPECT_NEAR(
        glm::dot(ToQuaternion(Direction::S, glm::vec3(10, 20, 30)), engine::Transform::FromEulerAngles({10, 200, 30})),
        1.0f, 1e-5f);
}

} // namespace
