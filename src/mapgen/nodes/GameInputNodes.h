#pragma once

#include "hexmap/presets/MapObjectPreset.h"
#include "mapgen/data/PresetRules.h"
#include "mapgen/graph/TriggerNode.h"
#include "mapgen/SkarnBiomePreset.h"

namespace skarn
{

// What a level of the game chooses. The generator's setters fill these nodes, and everything behind them is worked out
// again at once.

/// The biomes of a level, and its heights from the lowest up.
class BiomeSettingsNode : public vexa::InputTriggerNode
{
public:
    BiomeSettingsNode();

    struct SkarnMapSettings
    {
        std::vector<engine::Ref<SkarnBiomePreset>> SkarnBiomes;
        std::vector<engine::Ref<vexa::TerrainTilePreset>> HeightPresets;

        static void Describe(engine::TypeDescription<SkarnMapSettings>& type);
    };
    SkarnMapSettings SkarnSettings;

    std::any GetValue(const engine::GraphPort& port) override;
    void SetBiomes(std::vector<engine::Ref<SkarnBiomePreset>> biomes);
    void SetHeights(std::vector<engine::Ref<vexa::TerrainTilePreset>> heights);

    static void Describe(engine::TypeDescription<BiomeSettingsNode>& type);
};

class HeroInputNode : public vexa::InputTriggerNode
{
public:
    HeroInputNode() { AddOutput<engine::Ref<vexa::MapObjectPreset>>("HeroPresetOutput"); }

    engine::Ref<vexa::MapObjectPreset> HeroPreset;

    std::any GetValue(const engine::GraphPort&) override { return HeroPreset; }
    void SetHero(const engine::Ref<vexa::MapObjectPreset>& hero);

    static void Describe(engine::TypeDescription<HeroInputNode>& type);
};

/// The special objects of a level, and how many of each.
class SpecialObjectSettingsNode : public vexa::InputTriggerNode
{
public:
    SpecialObjectSettingsNode() { AddOutput<std::vector<vexa::ObjectReplacement>>("ConditionalReplacementsOutput"); }

    std::vector<vexa::ObjectReplacement> ConditionalReplacementsList;

    std::any GetValue(const engine::GraphPort&) override { return ConditionalReplacementsList; }
    void UpdateSpawns(std::vector<vexa::ObjectReplacement> spawns);

    static void Describe(engine::TypeDescription<SpecialObjectSettingsNode>& type);
};

} // namespace skarn
