#pragma once

#include "engine/base/Described.h"
#include "hexmap/coordinates/Direction.h"

#include <array>
#include <cstdint>
#include <functional>
#include <glm/vec2.hpp>
#include <string>
#include <vector>

namespace vexa
{

/// How the columns (q) or rows (r) of a grid are shifted against each other. Maps use the two column layouts; in a row
/// layout every cell converts to the origin.
enum class HexGridType : std::int32_t
{
    even_q = 0, ///< odd columns lie half a cell further N
    odd_q = 1,  ///< odd columns lie half a cell further S
    even_r = 2,
    odd_r = 3
};

struct CubeCoordinates;

/// Column and row of a cell: how maps are stored.
struct Position2D
{
    std::int32_t x = 0;
    std::int32_t y = 0;

    constexpr Position2D() = default;
    constexpr Position2D(std::int32_t column, std::int32_t row) : x(column), y(row) {}

    constexpr bool operator==(const Position2D&) const = default;

    CubeCoordinates ToCubeCoord(HexGridType layout) const;
    /// "(x, y)"
    std::string ToString() const;
    operator glm::vec2() const { return {static_cast<float>(x), static_cast<float>(y)}; }

    static void Describe(engine::TypeDescription<Position2D>& type);
};

/// A cell on three axes that run from side to side, with x + y + z = 0: steps and distances are plain sums here,
/// whichever column a cell stands in.
struct CubeCoordinates
{
    std::int32_t x = 0;
    std::int32_t y = 0;
    std::int32_t z = 0;

    /// The six neighbours, by Direction.
    static const std::array<CubeCoordinates, DirectionCount> BaseDirectionVectors;
    /// The twelve cells at distance two, clockwise from N: the ring of radius 2.
    static const std::array<CubeCoordinates, 12> LengthTwoDirectionVectors;

    constexpr CubeCoordinates() = default;
    constexpr CubeCoordinates(std::int32_t x, std::int32_t y, std::int32_t z) : x(x), y(y), z(z) {}

    constexpr bool operator==(const CubeCoordinates&) const = default;
    constexpr CubeCoordinates operator+(const CubeCoordinates& other) const
    {
        return {x + other.x, y + other.y, z + other.z};
    }

    static Position2D ToOffsetCoords(std::int32_t x, std::int32_t y, std::int32_t z, HexGridType layout);
    static Position2D ToOffsetCoords(const CubeCoordinates& cell, HexGridType layout)
    {
        return ToOffsetCoords(cell.x, cell.y, cell.z, layout);
    }
    Position2D ToOffsetCoord(HexGridType layout) const { return ToOffsetCoords(x, y, z, layout); }
    static CubeCoordinates FromOffsetCoords(std::int32_t column, std::int32_t row, HexGridType layout);
    static CubeCoordinates FromOffsetCoords(Position2D position, HexGridType layout)
    {
        return FromOffsetCoords(position.x, position.y, layout);
    }

    /// Throws std::out_of_range for anything but the six directions.
    static const CubeCoordinates& GetBaseDirectionVector(Direction direction);

    /// The centre, then ring after ring up to `onRadius`. Each ring starts straight in the direction `startFrom` and
    /// runs once around. The cells come behind those of `destList`; move a list in to use its memory again.
    [[nodiscard]] static std::vector<CubeCoordinates> GetSpiralCubeCoords(const CubeCoordinates& center, int onRadius,
                                                                          std::vector<CubeCoordinates> destList = {},
                                                                          Direction startFrom = Direction::N,
                                                                          bool clockWise = true);
    [[nodiscard]] static std::vector<Position2D> GetSpiralOffsetCoords(const CubeCoordinates& center, int onRadius,
                                                                       HexGridType layout,
                                                                       std::vector<Position2D> destList = {},
                                                                       Direction startFrom = Direction::N,
                                                                       bool clockWise = true);
    /// Only the ring at that distance. A negative radius gives the one cell on the far side of `startFrom`.
    [[nodiscard]] static std::vector<Position2D> GetCircularOffsetCoords(const CubeCoordinates& center, int onRadius,
                                                                         HexGridType layout,
                                                                         std::vector<Position2D> destList = {},
                                                                         Direction startFrom = Direction::N,
                                                                         bool clockWise = true);
    /// How many cells a spiral has.
    static int GetSpiralCoordCount(int onRadius);

    /// "(x, y, z)"
    std::string ToString() const;

    static void Describe(engine::TypeDescription<CubeCoordinates>& type);
};

inline constexpr std::array<CubeCoordinates, DirectionCount> CubeCoordinates::BaseDirectionVectors{
    {{0, -1, 1}, {1, -1, 0}, {1, 0, -1}, {0, 1, -1}, {-1, 1, 0}, {-1, 0, 1}}};

inline constexpr std::array<CubeCoordinates, 12> CubeCoordinates::LengthTwoDirectionVectors{{{0, -2, 2},
                                                                                             {1, -2, 1},
                                                                                             {2, -2, 0},
                                                                                             {2, -1, -1},
                                                                                             {2, 0, -2},
                                                                                             {1, 1, -2},
                                                                                             {0, 2, -2},
                                                                                             {-1, 2, -1},
                                                                                             {-2, 2, 0},
                                                                                             {-2, 1, 1},
                                                                                             {-2, 0, 2},
                                                                                             {-1, -1, 2}}};

/// The cells of a spiral one at a time, for searches that stop early:
/// `for (const CubeCoordinates& cell : SpiralCubeIterator(center, 5))`. A walk goes once; copy it to walk again.
class SpiralCubeIterator
{
public:
    explicit SpiralCubeIterator(const CubeCoordinates& center, int onRadius, Direction startFrom = Direction::N,
                                bool clockWise = true);
    /// Without the centre and the rings below `fromRadius`, which is at least 1.
    static SpiralCubeIterator Ring(const CubeCoordinates& center, int fromRadius, Direction startFrom, bool clockWise);

    /// Goes to the next cell; false when there is none.
    bool MoveNext();
    const CubeCoordinates& Current() const { return _current; }

    class Step
    {
    public:
        explicit Step(SpiralCubeIterator* walk) : _walk(walk) { ++*this; }
        const CubeCoordinates& operator*() const { return _walk->_current; }
        Step& operator++()
        {
            if (!_walk->MoveNext())
                _walk = nullptr;
            return *this;
        }
        bool operator==(std::nullptr_t) const { return !_walk; }

    private:
        SpiralCubeIterator* _walk;
    };
    Step begin() { return Step(this); }
    std::nullptr_t end() const { return nullptr; }

private:
    void StartRing();

    CubeCoordinates _center;
    CubeCoordinates _current;
    CubeCoordinates _start;
    int _lastRing;
    int _ring = -1;
    int _cellsLeft = 0;
    int _stepsLeft = 0;
    Direction _firstSide = Direction::N;
    Direction _side = Direction::N;
    bool _clockWise;
};

} // namespace vexa

template <>
struct std::hash<vexa::Position2D>
{
    std::size_t operator()(const vexa::Position2D& position) const noexcept
    {
        return static_cast<std::uint32_t>(position.x) ^ (static_cast<std::uint32_t>(position.y) << 2);
    }
};

template <>
struct std::hash<vexa::CubeCoordinates>
{
    std::size_t operator()(const vexa::CubeCoordinates& cell) const noexcept
    {
        return static_cast<std::uint32_t>(cell.x) ^ (static_cast<std::uint32_t>(cell.y) << 2) ^
               (static_cast<std::uint32_t>(cell.z) << 4);
    }
};
