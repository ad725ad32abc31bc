#pragma once

#include "mapgen/data/MapLayers.h"
#include "mapgen/data/PresetRules.h"
#include "mapgen/graph/TexturePreviewTriggerNode.h"

namespace vexa
{

/// Cuts a height map into bands and gives each cell the preset of its band: the first limit above the height counts,
/// and for what lies above all of them the last one.
class HeightToLayerNode : public TexturePreviewTriggerNode
{
protected:
    HeightToLayerNode();

    bool Compute() final;
    virtual void HeightsToLayer(const std::shared_ptr<const HeightMap>& heights,
                                const std::vector<MapObjectPresetLimit>& limits) = 0;
};

class HeightToTerrainMapNode : public HeightToLayerNode
{
public:
    HeightToTerrainMapNode() { AddOutput<TerrainMapData>("TerrainMapData"); }

protected:
    std::string_view PortName() const override { return "TerrainMapData"; }
    std::any Result() const override { return _terrainMapData; }
    void Clear() override { _terrainMapData = {}; }
    void HeightsToLayer(const std::shared_ptr<const HeightMap>& heights,
                        const std::vector<MapObjectPresetLimit>& limits) override;
    std::shared_ptr<TextureColorData> OnRequestTextureColorData() const override;

private:
    TerrainMapData _terrainMapData;
};

/// All presets have to be biomes; std::bad_cast otherwise.
class HeightToBiomeMapNode : public HeightToLayerNode
{
public:
    HeightToBiomeMapNode() { AddOutput<BiomeMapData>("BiomeMapData"); }

protected:
    std::string_view PortName() const override { return "BiomeMapData"; }
    std::any Result() const override { return _biomeMapData; }
    void Clear() override { _biomeMapData = {}; }
    void HeightsToLayer(const std::shared_ptr<const HeightMap>& heights,
                        const std::vector<MapObjectPresetLimit>& limits) override;
    std::shared_ptr<TextureColorData> OnRequestTextureColorData() const override;

private:
    BiomeMapData _biomeMapData;
};

class HeightToObjectPresetMapNode : public HeightToLayerNode
{
public:
    HeightToObjectPresetMapNode() { AddOutput<ObjectMap>("MapObjectsData"); }

protected:
    std::string_view PortName() const override { return "MapObjectsData"; }
    std::any Result() const override { return _objectMap; }
    void Clear() override { _objectMap = {}; }
    void HeightsToLayer(const std::shared_ptr<const HeightMap>& heights,
                        const std::vector<MapObjectPresetLimit>& limits) override;
    std::shared_ptr<TextureColorData> OnRequestTextureColorData() const override;

private:
    std::shared_ptr<const ObjectMap> _objectMap;
};

} // namespace vexa
