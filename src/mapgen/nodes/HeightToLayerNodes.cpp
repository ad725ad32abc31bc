#include "mapgen/nodes/HeightToLayerNodes.h"

#include <stdexcept>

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

template <class Layer>
HeightToLayerNode<Layer>::HeightToLayerNode(std::string port) : TexturePreviewTriggerNode<Layer>(std::move(port))
{
    this->template AddInput<Shared<HeightMap>>("HeightMap");
    this->template AddInput<std::vector<MapObjectPresetLimit>>("MapObjPresetLimits");
}

template <class Layer>
std::optional<Layer> HeightToLayerNode<Layer>::Compute()
{
    Shared<HeightMap> heights;
    std::vector<MapObjectPresetLimit> limits;
    if (!this->Pull("HeightMap", heights) || !this->Pull("MapObjPresetLimits", limits))
        return {};
    return HeightsToLayer(heights, limits);
}

template class HeightToLayerNode<TerrainMapData>;
template class HeightToLayerNode<BiomeMapData>;
template class HeightToLayerNode<Shared<ObjectMap>>;

TerrainMapData HeightToTerrainMapNode::HeightsToLayer(const Shared<HeightMap>& heights,
                                                      const std::vector<MapObjectPresetLimit>& limits) const
{
    using Tile = engine::Ref<AMapObjectPreset>;
    return {heights, Cut<Tile>(*heights, limits, [](const Tile& preset) { return preset; })};
}

BiomeMapData HeightToBiomeMapNode::HeightsToLayer(const Shared<HeightMap>& heights,
                                                  const std::vector<MapObjectPresetLimit>& limits) const
{
    using Biome = engine::Ref<BiomeTilePreset>;
    return {Cut<Biome>(*heights, limits,
                       [](const engine::Ref<AMapObjectPreset>& preset)
                       { return preset ? Biome(&dynamic_cast<BiomeTilePreset&>(*preset)) : Biome(); })};
}

Shared<ObjectMap> HeightToObjectPresetMapNode::HeightsToLayer(const Shared<HeightMap>& heights,
                                                              const std::vector<MapObjectPresetLimit>& limits) const
{
    return Cut<PresetList>(*heights, limits,
                           [](const engine::Ref<AMapObjectPreset>& preset) { return PresetList{preset}; });
}

} // namespace vexa
