#pragma once

#include "mapgen/data/MapLayers.h"
#include "mapgen/graph/TexturePreviewTriggerNode.h"

namespace skarn
{

enum class WaterObstacleType : std::int32_t
{
    center = 0,    ///< a lake in the middle
    river = 1,     ///< across the shorter way, with one ford
    riverLake = 2, ///< a lake with a river to one side
    squares = 3    ///< many single ponds
};

/// Lays water on a finished land. The biomes pass through unchanged; only they are announced, and who reads the heights
/// takes them when it needs them.
class SkarnWaterGenerationNode : public vexa::TexturePreviewTriggerNode<vexa::BiomeMapData>
{
public:
    SkarnWaterGenerationNode();

    /// Counts when the input "Seed" gives none.
    std::int32_t Seed = 0;
    WaterObstacleType ObstacleType = WaterObstacleType::center;
    /// The ground that is water.
    engine::Ref<vexa::AMapObjectPreset> ObstaclePreset;

    std::any GetValue(const engine::GraphPort& port) override;

    static void GenerateObstacles(vexa::PresetMap& terrain, WaterObstacleType type,
                                  const engine::Ref<vexa::AMapObjectPreset>& obstacle, std::int32_t seed);

    static void Describe(engine::TypeDescription<SkarnWaterGenerationNode>& type);

protected:
    void Clear() override;
    std::optional<vexa::BiomeMapData> Compute() override;
    std::shared_ptr<vexa::TextureColorData> OnRequestTextureColorData() const override;

private:
    vexa::TerrainMapData _resultTerrainData;
};

} // namespace skarn
