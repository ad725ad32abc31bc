#pragma once

#include "mapgen/data/MapLayers.h"
#include "mapgen/data/PresetRules.h"
#include "mapgen/graph/TexturePreviewTriggerNode.h"

namespace vexa
{

/// Cuts a height map into bands and gives each cell the preset of its band: the first limit above the height counts,
/// and for what lies above all of them the last one.
template <class Layer>
class HeightToLayerNode : public TexturePreviewTriggerNode<Layer>
{
protected:
    explicit HeightToLayerNode(std::string port);

    std::optional<Layer> Compute() final;
    virtual Layer HeightsToLayer(const Shared<HeightMap>& heights,
                                 const std::vector<MapObjectPresetLimit>& limits) const = 0;
};

class HeightToTerrainMapNode : public HeightToLayerNode<TerrainMapData>
{
public:
    HeightToTerrainMapNode() : HeightToLayerNode("TerrainMapData") {}

protected:
    TerrainMapData HeightsToLayer(const Shared<HeightMap>& heights,
                                  const std::vector<MapObjectPresetLimit>& limits) const override;
};

/// All presets have to be biomes; std::bad_cast otherwise.
class HeightToBiomeMapNode : public HeightToLayerNode<BiomeMapData>
{
public:
    HeightToBiomeMapNode() : HeightToLayerNode("BiomeMapData") {}

protected:
    BiomeMapData HeightsToLayer(const Shared<HeightMap>& heights,
                                const std::vector<MapObjectPresetLimit>& limits) const override;
};

class HeightToObjectPresetMapNode : public HeightToLayerNode<Shared<ObjectMap>>
{
public:
    HeightToObjectPresetMapNode() : HeightToLayerNode("MapObjectsData") {}

protected:
    Shared<ObjectMap> HeightsToLayer(const Shared<HeightMap>& heights,
                                     const std::vector<MapObjectPresetLimit>& limits) const override;
};

} // namespace vexa
