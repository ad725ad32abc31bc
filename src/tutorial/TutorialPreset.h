#pragma once

#include "campaign/SkarnLevelManager.h"
#include "tutorial/TutorialStates.h"

namespace skarn
{

/// A lesson on a little map that a designer draws.
class TutorialPreset : public ABaseTutorialPreset
{
public:
    using Step = std::shared_ptr<const ABaseTutorialState>;

    /// In their order; the last one is the end.
    std::vector<std::shared_ptr<ABaseTutorialState>> Steps;
    /// Row by row, the nearest first, one word a cell: the biome's number in TutorialBiomes, and a letter for what is
    /// there. H is the hero, O the thing, ^ higher land, ~ water.
    std::vector<std::string> Map;
    engine::Ref<SkarnNodeMapGenerator> Generator;
    /// Of the player's land. None for that of the world in which the lesson comes.
    engine::Ref<SkarnBiomePreset> OwnedBiome;
    std::vector<engine::Ref<SkarnBiomePreset>> TutorialBiomes;
    engine::Ref<vexa::TerrainTilePreset> TutorialHeight;
    engine::Ref<vexa::TerrainTilePreset> HigherLand;
    engine::Ref<vexa::TerrainTilePreset> WaterPreset;
    engine::Ref<SkarnPlayerHeroPreset> TutorialUnit;
    engine::Ref<vexa::ABuildablePreset> TutorialObjectPreset;
    /// The hero's bar is shown, and fills with every cell.
    bool TeachesMana = false;

    std::shared_ptr<SkarnMapData> GetMapData(const vexa::MapGeneratedPlayer& player) const override;

    static void Describe(engine::TypeDescription<TutorialPreset>& type);
};

} // namespace skarn
