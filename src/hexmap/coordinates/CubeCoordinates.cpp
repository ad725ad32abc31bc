#include "hexmap/coordinates/CubeCoordinates.h"

#include "engine/describe/TypeDescription.h"
#include "hexmap/coordinates/HeadingExtensions.h"

#include <fmt/format.h>
#include <stdexcept>

namespace vexa
{

CubeCoordinates Position2D::ToCubeCoord(HexGridType layout) const
{
    return CubeCoordinates::FromOffsetCoords(*this, layout);
}

std::string Position2D::ToString() const
{
    return fmt::format("({}, {})", x, y);
}

void Position2D::Describe(engine::TypeDescription<Position2D>& type)
{
    type.Field("x", &Position2D::x);
    type.Field("y", &Position2D::y);
}

// Going one column east moves a cell half a row on the z axis. Two columns make a whole row, so a column's shift is
// half of it, rounded towards the side to which the layout moves its odd columns. Written with the parity taken off
// first, the division is exact for negative columns too.
namespace
{

int RowShift(std::int32_t column, HexGridType layout)
{
    const int odd = column & 1;
    return (layout == HexGridType::odd_q ? column + odd : column - odd) / 2;
}

bool HasColumns(HexGridType layout)
{
    return layout == HexGridType::even_q || layout == HexGridType::odd_q;
}

} // namespace

Position2D CubeCoordinates::ToOffsetCoords(std::int32_t x, std::int32_t, std::int32_t z, HexGridType layout)
{
    return HasColumns(layout) ? Position2D(x, z + RowShift(x, layout)) : Position2D();
}

CubeCoordinates CubeCoordinates::FromOffsetCoords(std::int32_t column, std::int32_t row, HexGridType layout)
{
    if (!HasColumns(layout))
        return {};
    const int z = row - RowShift(column, layout);
    return {column, -column - z, z};
}

const CubeCoordinates& CubeCoordinates::GetBaseDirectionVector(Direction direction)
{
    const int index = static_cast<int>(direction);
    if (index < 0 || index >= DirectionCount)
        throw std::out_of_range(fmt::format("{} is no direction", index));
    return BaseDirectionVectors[static_cast<std::size_t>(index)];
}

std::vector<CubeCoordinates> CubeCoordinates::GetSpiralCubeCoords(const CubeCoordinates& center, int onRadius,
                                                                  std::vector<CubeCoordinates> destList,
                                                                  Direction startFrom, bool clockWise)
{
    for (const CubeCoordinates& cell : SpiralCubeIterator(center, onRadius, startFrom, clockWise))
        destList.push_back(cell);
    return destList;
}

std::vector<Position2D> CubeCoordinates::GetSpiralOffsetCoords(const CubeCoordinates& center, int onRadius,
                                                               HexGridType layout, std::vector<Position2D> destList,
                                                               Direction startFrom, bool clockWise)
{
    for (const CubeCoordinates& cell : SpiralCubeIterator(center, onRadius, startFrom, clockWise))
        destList.push_back(cell.ToOffsetCoord(layout));
    return destList;
}

std::vector<Position2D> CubeCoordinates::GetCircularOffsetCoords(const CubeCoordinates& center, int onRadius,
                                                                 HexGridType layout, std::vector<Position2D> destList,
                                                                 Direction startFrom, bool clockWise)
{
    if (onRadius > 0)
    {
        for (const CubeCoordinates& cell : SpiralCubeIterator::Ring(center, onRadius, startFrom, clockWise))
            destList.push_back(cell.ToOffsetCoord(layout));
        return destList;
    }
    CubeCoordinates cell = center;
    if (onRadius < 0)
    {
        const CubeCoordinates& start = GetBaseDirectionVector(startFrom);
        cell = cell + CubeCoordinates(start.x * onRadius, start.y * onRadius, start.z * onRadius);
    }
    destList.push_back(cell.ToOffsetCoord(layout));
    return destList;
}

int CubeCoordinates::GetSpiralCoordCount(int onRadius)
{
    return onRadius > 0 ? onRadius * (3 * onRadius + 3) + 1 : 1;
}

std::string CubeCoordinates::ToString() const
{
    return fmt::format("({}, {}, {})", x, y, z);
}

void CubeCoordinates::Describe(engine::TypeDescription<CubeCoordinates>& type)
{
    type.Field("x", &CubeCoordinates::x);
    type.Field("y", &CubeCoordinates::y);
    type.Field("z", &CubeCoordinates::z);
}

SpiralCubeIterator::SpiralCubeIterator(const CubeCoordinates& center, int onRadius, Direction startFrom, bool clockWise)
    : _center(center), _current(center), _lastRing(onRadius), _clockWise(clockWise)
{
    if (onRadius == 0)
        return;
    _start = CubeCoordinates::GetBaseDirectionVector(startFrom);
    _firstSide = TurnClockwiseXTimes(startFrom, clockWise ? 2 : -2);
}

SpiralCubeIterator SpiralCubeIterator::Ring(const CubeCoordinates& center, int fromRadius, Direction startFrom,
                                            bool clockWise)
{
    SpiralCubeIterator walk(center, fromRadius, startFrom, clockWise);
    walk._ring = fromRadius - 1;
    return walk;
}

bool SpiralCubeIterator::MoveNext()
{
    if (_ring < 0)
    {
        _ring = 0;
        return true;
    }
    if (_cellsLeft == 0)
    {
        if (_ring >= _lastRing)
            return false;
        StartRing();
        return true;
    }
    if (_stepsLeft == 0)
    {
        _side = _clockWise ? TurnClockwise(_side) : TurnAntiClockwise(_side);
        _stepsLeft = _ring;
    }
    _current = _current + CubeCoordinates::GetBaseDirectionVector(_side);
    --_stepsLeft;
    --_cellsLeft;
    return true;
}

void SpiralCubeIterator::StartRing()
{
    ++_ring;
    _current = _center + CubeCoordinates(_start.x * _ring, _start.y * _ring, _start.z * _ring);
    _side = _firstSide;
    _stepsLeft = _ring;
    _cellsLeft = 6 * _ring - 1;
}

} // namespace vexa
