#pragma once

#include "mapgen/data/ValueMap.h"

#include <algorithm>
#include <array>
#include <memory>
#include <span>

namespace vexa
{

/// A value map that knows how its columns are shifted, and so which cells are neighbours.
template <class T>
class HexValueMap : public ValueMap<T>
{
public:
    HexValueMap(Size size, vexa::HexGridType gridType) : ValueMap<T>(size), HexGridType(gridType) {}
    HexValueMap(Size size, vexa::HexGridType gridType, std::vector<T> values)
        : ValueMap<T>(size, std::move(values)), HexGridType(gridType)
    {
    }

    vexa::HexGridType HexGridType;

    using ValueMap<T>::SetValueAt;
    void SetValueAt(Position2D position, T value) { SetValueAt(position.x, position.y, std::move(value)); }
    using ValueMap<T>::GetValueEntryAt;
    MapEntry<T> GetValueEntryAt(Position2D position) const { return GetValueEntryAt(position.x, position.y); }

    CubeCoordinates ToCube(Position2D position) const { return position.ToCubeCoord(HexGridType); }
    CubeCoordinates ToCube(int index) const { return ToCube(this->IndexToPosition(index)); }
    /// The flat index of a cell, or -1 off the map.
    int IndexOf(const CubeCoordinates& cell) const
    {
        const Position2D at = cell.ToOffsetCoord(HexGridType);
        return this->IsPositionValid(at.x, at.y) ? at.x + at.y * this->Width() : -1;
    }

    /// The six neighbours, by Direction. Those off the map are there too, with their position and marked as not valid.
    std::array<MapEntry<T>, 6> GetNearValueEntries(const CubeCoordinates& centre) const
    {
        return Entries(centre, CubeCoordinates::BaseDirectionVectors);
    }
    std::array<MapEntry<T>, 6> GetNearValueEntries(Position2D centre) const
    {
        return GetNearValueEntries(ToCube(centre));
    }
    /// The twelve cells at distance two, clockwise from N.
    std::array<MapEntry<T>, 12> GetFarValueEntries(const CubeCoordinates& centre) const
    {
        return Entries(centre, CubeCoordinates::LengthTwoDirectionVectors);
    }
    std::array<MapEntry<T>, 12> GetFarValueEntries(Position2D centre) const
    {
        return GetFarValueEntries(ToCube(centre));
    }

    /// As those of CubeCoordinates, in the layout of the map. Some positions may lie off it.
    [[nodiscard]] std::vector<Position2D> GetCircularOffsetCoords(const CubeCoordinates& centre, int onRadius,
                                                                  std::vector<Position2D> destList = {},
                                                                  Direction startFrom = Direction::N,
                                                                  bool clockWise = true) const
    {
        return CubeCoordinates::GetCircularOffsetCoords(centre, onRadius, HexGridType, std::move(destList), startFrom,
                                                        clockWise);
    }
    [[nodiscard]] std::vector<Position2D> GetSpiralOffsetCoords(const CubeCoordinates& centre, int onRadius,
                                                                std::vector<Position2D> destList = {},
                                                                Direction startFrom = Direction::N,
                                                                bool clockWise = true) const
    {
        return CubeCoordinates::GetSpiralOffsetCoords(centre, onRadius, HexGridType, std::move(destList), startFrom,
                                                      clockWise);
    }
    /// The ring of positions at that distance, clockwise from N.
    std::vector<Position2D> GetCoordsOnRadius(const CubeCoordinates& centre, int radius) const
    {
        return GetCircularOffsetCoords(centre, radius);
    }

    /// Writes the value on every cell up to that distance.
    void SetOnSpiral(const CubeCoordinates& centre, int radius, const T& value)
    {
        for (const Position2D cell : GetSpiralOffsetCoords(centre, radius))
            SetValueAt(cell, value);
    }

    /// One to change: a map that was handed on stays as it is.
    std::shared_ptr<HexValueMap> GetCopy() const { return std::make_shared<HexValueMap>(*this); }

private:
    template <std::size_t N>
    std::array<MapEntry<T>, N> Entries(const CubeCoordinates& centre, const std::array<CubeCoordinates, N>& steps) const
    {
        std::array<MapEntry<T>, N> entries;
        for (std::size_t i = 0; i < N; ++i)
            entries[i] = GetValueEntryAt((centre + steps[i]).ToOffsetCoord(HexGridType));
        return entries;
    }
};

} // namespace vexa
