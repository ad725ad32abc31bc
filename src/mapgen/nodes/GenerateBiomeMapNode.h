#pragma once

#include "mapgen/data/MapLayers.h"
#include "mapgen/data/PresetRules.h"
#include "mapgen/graph/TexturePreviewTriggerNode.h"

namespace vexa
{

/// Lays biomes out by the climate that follows from the land, or as two to four regions with ragged borders.
class GenerateBiomeMapNode : public TexturePreviewTriggerNode<BiomeMapData>
{
public:
    struct BiomeSettings
    {
        engine::Ref<BiomeTilePreset> RedBiome;
        engine::Ref<BiomeTilePreset> SnowBiome;
        engine::Ref<BiomeTilePreset> DesertBiome;
        engine::Ref<BiomeTilePreset> RockyBiome;
        engine::Ref<BiomeTilePreset> DeadLandBiome;
        engine::Ref<BiomeTilePreset> GrassBiome;
        engine::Ref<BiomeTilePreset> WaterBiome;
        engine::Ref<BiomeTilePreset> BeachBiome;

        static void Describe(engine::TypeDescription<BiomeSettings>& type);
    };

    GenerateBiomeMapNode();

    /// Counts when the input "Seed" gives none.
    std::int32_t Seed = 0;
    BiomeSettings BiomesSettings;
    /// The presets whose limits mark the hills and the water.
    engine::Ref<AMapObjectPreset> HillsMapObject;
    engine::Ref<AMapObjectPreset> WaterMapObject;
    /// How much chance has a say in the climate, from 0 to 1.
    float HumidityRandomness = 0;
    float TemperatureRandomness = 0;
    /// By climate instead of in regions.
    bool GenerateFromTerrain = false;

    Shared<BiomeMap> GenerateBiomes(const HeightMap& biomeHeights, const TerrainMapData& terrain,
                                    const std::vector<MapObjectPresetLimit>& limits, std::int32_t seed) const;

    static void Describe(engine::TypeDescription<GenerateBiomeMapNode>& type);

protected:
    std::optional<BiomeMapData> Compute() override;

private:
    struct Land;
    engine::Ref<BiomeTilePreset> BiomeOfClimate(const Land& land, float height, float chance) const;
};

} // namespace vexa
