#pragma once

#include "mapgen/data/MapGenerationResult.h"
#include "mapgen/graph/TexturePreviewTriggerNode.h"

namespace vexa
{

/// Clears the cells of cities out of a layer of the map.
template <class Layer>
class CityFilterNode : public TexturePreviewTriggerNode<Layer>
{
public:
    /// Everything up to `Radius` around each city; the other two switches do not count then.
    bool ClearInRadius = false;
    int Radius = 1;
    bool ClearCityTiles = false;
    bool ClearCityOwnedLand = false;

    static void Describe(engine::TypeDescription<CityFilterNode>& type);

protected:
    CityFilterNode(std::string input, std::string output);

    std::optional<Layer> Compute() final;

private:
    std::string _input;
};

class CityFilterForObjectMapNode : public CityFilterNode<Shared<ObjectMap>>
{
public:
    CityFilterForObjectMapNode() : CityFilterNode("MapObjectData", "FilteredMapObjectData") {}
};

class CityFilterForTerrainMapNode : public CityFilterNode<TerrainMapData>
{
public:
    CityFilterForTerrainMapNode() : CityFilterNode("TerrainMapData", "FilteredTerrainMapData") {}
};

} // namespace vexa
