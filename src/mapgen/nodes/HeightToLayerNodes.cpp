#include "mapgen/nodes/HeightToLayerNodes.h"

#include "mapgen/data/PresetColors.h"

namespace vexa
{

namespace
{

/// `make` turns the preset of a limit into what its cells get.
template <class T, class Make>
std::shared_ptr<HexValueMap<T>> Cut(const HeightMap& heights, const std::vector<MapObjectPresetLimit>& limits,
                                    Make make)
{
    if (limits.empty())
        throw std::out_of_range("There are no presets to cut a height map into");
    std::vector<T> layers;
    for (const MapObjectPresetLimit& limit : limits)
        layers.push_back(make(limit.Preset));

    auto layer = std::make_shared<HexValueMap<T>>(heights.GetSize(), heights.HexGridType);
    for (int i = 0; i < heights.Length(); ++i)
    {
        std::size_t band = 0;
        while (band + 1 < limits.size() && !(limits[band].Limit > heights[i]))
            ++band;
        (*layer)[i] = layers[band];
    }
    return layer;
}

} // namespace

HeightToLayerNode::HeightToLayerNode()
{
    AddInput<HeightMap>("HeightMap");
    AddInput<std::vector<MapObjectPresetLimit>>("MapObjPresetLimits");
}

bool HeightToLayerNode::Compute()
{
    std::shared_ptr<const HeightMap> heights;
    std::vector<MapObjectPresetLimit> limits;
    if (!TryGetValidInputValue("HeightMap", heights).IsValid() || !heights ||
        !TryGetValidInputValue("MapObjPresetLimits", limits).IsValid())
        return false;
    HeightsToLayer(heights, limits);
    return true;
}

void HeightToTerrainMapNode::HeightsToLayer(const std::shared_ptr<const HeightMap>& heights,
                                            const std::vector<MapObjectPresetLimit>& limits)
{
    using Tile = engine::Ref<AMapObjectPreset>;
    _terrainMapData = {heights, Cut<Tile>(*heights, limits, [](const Tile& preset) { return preset; })};
}

std::shared_ptr<TextureColorData> HeightToTerrainMapNode::OnRequestTextureColorData() const
{
    return TextureColorData::Of(*_terrainMapData.TerrainMap, ColorOfPreset<AMapObjectPreset>);
}

void HeightToBiomeMapNode::HeightsToLayer(const std::shared_ptr<const HeightMap>& heights,
                                          const std::vector<MapObjectPresetLimit>& limits)
{
    using Biome = engine::Ref<BiomeTilePreset>;
    _biomeMapData = {Cut<Biome>(*heights, limits,
                                [](const engine::Ref<AMapObjectPreset>& preset)
                                { return preset ? Biome(&dynamic_cast<BiomeTilePreset&>(*preset)) : Biome(); })};
}

std::shared_ptr<TextureColorData> HeightToBiomeMapNode::OnRequestTextureColorData() const
{
    return TextureColorData::Of(*_biomeMapData.BiomeMap, ColorOfPreset<BiomeTilePreset>);
}

void HeightToObjectPresetMapNode::HeightsToLayer(const std::shared_ptr<const HeightMap>& heights,
                                                 const std::vector<MapObjectPresetLimit>& limits)
{
    _objectMap = Cut<PresetList>(*heights, limits,
                                 [](const engine::Ref<AMapObjectPreset>& preset) { return PresetList{preset}; });
}

std::shared_ptr<TextureColorData> HeightToObjectPresetMapNode::OnRequestTextureColorData() const
{
    return TextureColorData::Of(*_objectMap, ColorOfObjects);
}

} // namespace vexa
