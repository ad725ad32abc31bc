#pragma once

#include "engine/base/Described.h"
#include "foundation/values/ValueTypes.h"
#include "hexmap/coordinates/CubeCoordinates.h"

#include <algorithm>
#include <memory>

namespace vexa
{

enum class MapTopography : std::int32_t
{
    Rect = 0,
    Hex = 1
};

/// Walks over the cells of a map. Stands before the first one until it is moved.
class IGridPositionGenerator
{
public:
    virtual ~IGridPositionGenerator() = default;
    /// Goes to the next cell; false when there is none.
    virtual bool MoveNext() = 0;
    virtual Position2D Current() const = 0;
    virtual void Reset() = 0;
};

/// Row after row from the south, each from the west.
class SquareGridPositionGenerator : public IGridPositionGenerator
{
public:
    explicit SquareGridPositionGenerator(Size size) : _size(size) {}

    bool MoveNext() override;
    Position2D Current() const override { return _currentPosition; }
    void Reset() override { _iteratorIndex = 0; }

private:
    Size _size;
    std::int32_t _iteratorIndex = 0;
    Position2D _currentPosition;
};

/// Ring after ring from the middle.
class HexagonGridPositionGenerator : public IGridPositionGenerator
{
public:
    HexagonGridPositionGenerator(int radius, HexGridType hexGridType, const CubeCoordinates& centre)
        : _sequence(centre, radius), _iterator(_sequence), _hexGridType(hexGridType)
    {
    }

    bool MoveNext() override { return _iterator.MoveNext(); }
    Position2D Current() const override { return CurrentCubeCoordinates().ToOffsetCoord(_hexGridType); }
    const CubeCoordinates& CurrentCubeCoordinates() const { return _iterator.Current(); }
    void Reset() override { _iterator = _sequence; }

private:
    SpiralCubeIterator _sequence;
    SpiralCubeIterator _iterator;
    HexGridType _hexGridType;
};

/// The shape and size of a map: a rectangle, or a hexagon that is stored in a square.
struct MapTypeSettings
{
    MapTopography Topography = MapTopography::Rect;
    Size RectSize;
    /// Of a hexagon; 0 is a single cell.
    std::int32_t Radius = 0;
    vexa::HexGridType HexGridType = vexa::HexGridType::even_q;

    MapTypeSettings() = default;
    MapTypeSettings(Size size, vexa::HexGridType type) : RectSize(size), Radius(1), HexGridType(type) {}

    /// Columns and rows that the map is stored in.
    Size GetSize() const { return Topography == MapTopography::Hex ? HexSize() : RectSize; }
    /// The square around the hexagon, whatever the shape.
    Size HexSize() const
    {
        // Kept small enough to count with; a map of that size is refused all the same.
        const std::int32_t side = 2 * std::clamp(Radius, -1, 1'000'000) + 1;
        return {side, side};
    }
    std::unique_ptr<IGridPositionGenerator> GetGridPositionGenerator() const;

    bool operator==(const MapTypeSettings&) const = default;

    static void Describe(engine::TypeDescription<MapTypeSettings>& type);
};

} // namespace vexa
