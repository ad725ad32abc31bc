#include "mapgen/nodes/cities/CityFilterNodes.h"

#include "engine/describe/TypeDescription.h"
#include "mapgen/data/PresetColors.h"

namespace vexa
{

template <class T>
HexValueMap<T> CityFilterNode::FilterMap(const HexValueMap<T>& map, const std::vector<MapGeneratedCity>& cities) const
{
    HexValueMap<T> result = map;
    for (const MapGeneratedCity& city : cities)
    {
        if (ClearInRadius)
        {
            result.SetOnSpiral(result.ToCube(city.OffsetPosition), Radius, T());
            continue;
        }
        if (ClearCityTiles)
            result.SetValueAt(city.OffsetPosition, T());
        if (ClearCityOwnedLand)
            for (const Position2D cell : city.CityLand)
                result.SetValueAt(cell, T());
    }
    return result;
}

CityFilterForObjectMapNode::CityFilterForObjectMapNode()
{
    AddInput<ObjectMap>("MapObjectData");
    AddOutput<ObjectMap>("FilteredMapObjectData");
}

bool CityFilterForObjectMapNode::Compute()
{
    std::shared_ptr<const ObjectMap> objects;
    std::vector<MapGeneratedCity> cities;
    if (!TryGetValidInputValue("MapObjectData", objects).IsValid() || !objects ||
        !TryGetValidInputValue("GeneratedCities", cities).IsValid())
        return false;
    _result = std::make_shared<ObjectMap>(FilterMap(*objects, cities));
    return true;
}

std::shared_ptr<TextureColorData> CityFilterForObjectMapNode::OnRequestTextureColorData() const
{
    return TextureColorData::Of(*_result, ColorOfObjects);
}

CityFilterForTerrainMapNode::CityFilterForTerrainMapNode()
{
    AddInput<TerrainMapData>("TerrainMapData");
    AddOutput<TerrainMapData>("FilteredTerrainMapData");
}

bool CityFilterForTerrainMapNode::Compute()
{
    TerrainMapData terrain;
    std::vector<MapGeneratedCity> cities;
    if (!TryGetValidInputValue("TerrainMapData", terrain).IsValid() || !terrain ||
        !TryGetValidInputValue("GeneratedCities", cities).IsValid())
        return false;
    _result = {terrain.HeightMap, std::make_shared<PresetMap>(FilterMap(*terrain.TerrainMap, cities))};
    return true;
}

std::shared_ptr<TextureColorData> CityFilterForTerrainMapNode::OnRequestTextureColorData() const
{
    return TextureColorData::Of(*_result.TerrainMap, ColorOfPreset<AMapObjectPreset>);
}

void CityFilterNode::Describe(engine::TypeDescription<CityFilterNode>& type)
{
    type.Extends<TriggerNode>();
    type.Field("ClearInRadius", &CityFilterNode::ClearInRadius);
    type.Field("Radius", &CityFilterNode::Radius);
    type.Field("ClearCityTiles", &CityFilterNode::ClearCityTiles);
    type.Field("ClearCityOwnedLand", &CityFilterNode::ClearCityOwnedLand);
}

} // namespace vexa
