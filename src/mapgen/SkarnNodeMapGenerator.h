#pragma once

#include "mapgen/NodeMapGenerator.h"
#include "mapgen/nodes/GameInputNodes.h"
#include "mapgen/nodes/SkarnWaterGenerationNode.h"

namespace skarn
{

/// The generator of the game's worlds. What a level chooses is set here; a graph without a node for it ignores it.
class SkarnNodeMapGenerator : public vexa::NodeMapGenerator
{
public:
    using Biomes = std::vector<engine::Ref<SkarnBiomePreset>>;
    using Heights = std::vector<engine::Ref<vexa::TerrainTilePreset>>;
    using SpecialObjects = std::vector<vexa::ObjectReplacement>;

    Biomes GetSkarnBiomes() const;
    int GetBiomesCount() const { return static_cast<int>(GetSkarnBiomes().size()); }
    int GetHeightsCount() const;
    SpecialObjects GetSpecialObjects() const;

    void SetBiomes(Biomes biomes);
    /// From the lowest up.
    void SetHeights(Heights heights);
    void SetSpecialObjects(SpecialObjects objects);
    void SetHero(const engine::Ref<vexa::MapObjectPreset>& hero);
    /// For the next map. False when the graph makes no water.
    bool TryToSetWaterObstacleType(WaterObstacleType type);

    static void Describe(engine::TypeDescription<SkarnNodeMapGenerator>& type);
};

} // namespace skarn
