/*
 * Empties cells around or under the given cities in a copy of a map layer. The same Compute serves
 * object and terrain layers: the CellsOf and SetCells overloads hide where each keeps its cells.
 * With all switches off, the result is an unchanged copy.
 */
#include "mapgen/nodes/cities/CityFilterNodes.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{

namespace
{

const ObjectMap& CellsOf(const Shared<ObjectMap>& layer)
{
    return *layer;
}
const PresetMap& CellsOf(const TerrainMapData& layer)
{
    return *layer.TerrainMap;
}

void SetCells(Shared<ObjectMap>& layer, Shared<ObjectMap> cells)
{
    layer = std::move(cells);
}
void SetCells(TerrainMapData& layer, Shared<PresetMap> cells)
{
    // Replaces only the terrain; the heights of the layer stay as they were pulled.
    layer.TerrainMap = std::move(cells);
}

} // namespace

template <class Layer>
CityFilterNode<Layer>::CityFilterNode(std::string input, std::string output)
    : TexturePreviewTriggerNode<Layer>(std::move(output)), _input(std::move(input))
{
    this->template AddInput<Layer>(_input);
    this->template AddInput<std::vector<MapGeneratedCity>>("GeneratedCities");
}

template <class Layer>
std::optional<Layer> CityFilterNode<Layer>::Compute()
{
    Layer layer;
    std::vector<MapGeneratedCity> cities;
    if (!this->Pull(_input, layer) || !this->Pull("GeneratedCities", cities))
        return {};
    const auto cells = CellsOf(layer).GetCopy();
    for (const MapGeneratedCity& city : cities)
    {
        // The radius takes precedence. Radius 1 clears the city's cell and the six around it,
        // whatever the other switches say.
        if (ClearInRadius)
        {
            cells->SetOnSpiral(cells->ToCube(city.OffsetPosition), Radius, {});
            continue;
        }
        if (ClearCityTiles)
            cells->SetValueAt(city.OffsetPosition, {});
        // Independent of the switch above: the land can be cleared while the city's cell is kept,
        // unless the land list holds that cell too.
        if (ClearCityOwnedLand)
            for (const Position2D cell : city.CityLand)
                cells->SetValueAt(cell, {});
    }
    SetCells(layer, cells);
    return layer;
}

template <class Layer>
void CityFilterNode<Layer>::Describe(engine::TypeDescription<CityFilterNode>& type)
{
    type.template Extends<TriggerNode>();
    type.Field("ClearInRadius", &CityFilterNode::ClearInRadius);
    type.Field("Radius", &CityFilterNode::Radius);
    type.Field("ClearCityTiles", &CityFilterNode::ClearCityTiles);
    type.Field("ClearCityOwnedLand", &CityFilterNode::ClearCityOwnedLand);
}

// The member templates are defined here and not in the header, so each layer type in use needs its
// own instantiation.
template class CityFilterNode<Shared<ObjectMap>>;
template class CityFilterNode<TerrainMapData>;

} // namespace vexa
