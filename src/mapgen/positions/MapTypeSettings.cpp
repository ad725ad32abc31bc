/*
 * Steps through the cells of a rectangular map by a running index and picks the walker that suits
 * a map's shape.
 */
#include "mapgen/positions/MapTypeSettings.h"

#include "engine/describe/TypeDescription.h"

#include <stdexcept>

namespace vexa
{

bool SquareGridPositionGenerator::MoveNext()
{
    // After the end the current position stays on the last cell.
    if (_iteratorIndex >= _size.Length())
        return false;
    // In a map 4 columns wide, index 6 is column 2 of row 1.
    _currentPosition = {_iteratorIndex % _size.Width, _iteratorIndex / _size.Width};
    ++_iteratorIndex;
    return true;
}

std::unique_ptr<IGridPositionGenerator> MapTypeSettings::GetGridPositionGenerator() const
{
    switch (Topography)
    {
    case MapTopography::Rect:
        return std::make_unique<SquareGridPositionGenerator>(RectSize);
    case MapTopography::Hex:
        // The middle lies at column and row Radius, so the hexagon fills a square from 0 to twice
        // the Radius without negative positions.
        return std::make_unique<HexagonGridPositionGenerator>(
            Radius, HexGridType, CubeCoordinates::FromOffsetCoords(Radius, Radius, HexGridType));
    }
    // Reached only with a value outside the enum, such as a number cast to it.
    throw std::out_of_range("A map has an unknown topography");
}

void MapTypeSettings::Describe(engine::TypeDescription<MapTypeSettings>& type)
{
    type.Field("Topography", &MapTypeSettings::Topography);
    type.Field("RectSize", &MapTypeSettings::RectSize);
    type.Field("Radius", &MapTypeSettings::Radius);
    type.Field("HexGridType", &MapTypeSettings::HexGridType);
}

} // namespace vexa
