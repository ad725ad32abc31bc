#include "mapgen/data/LayerColors.h"

namespace vexa
{

namespace
{

template <class Preset>
engine::Color32 ColorOfPreset(const engine::Ref<Preset>& preset)
{
    return preset ? engine::Color32(preset->Color) : MissingColor;
}

} // namespace

std::shared_ptr<TextureColorData> ColorsOf(const Shared<HeightMap>& heights)
{
    return TextureColorData::Of(*heights,
                                [](float height)
                                {
                                    const float grey = height > 0 ? std::min(height, 1.0f) * 255 : 0;
                                    const auto level = static_cast<std::uint8_t>(grey);
                                    return engine::Color32(level, level, level);
                                });
}

std::shared_ptr<TextureColorData> ColorsOf(const TerrainMapData& terrain)
{
    return TextureColorData::Of(*terrain.TerrainMap, ColorOfPreset<AMapObjectPreset>);
}

std::shared_ptr<TextureColorData> ColorsOf(const BiomeMapData& biomes)
{
    return TextureColorData::Of(*biomes.BiomeMap, ColorOfPreset<BiomeTilePreset>);
}

std::shared_ptr<TextureColorData> ColorsOf(const Shared<ObjectMap>& objects)
{
    return TextureColorData::Of(*objects, [](const PresetList& cell)
                                { return cell.empty() ? MissingColor : ColorOfPreset(cell.front()); });
}

} // namespace vexa
