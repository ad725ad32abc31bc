#include "mapgen/nodes/GameInputNodes.h"

#include "engine/describe/TypeDescription.h"
#include "mapgen/data/MapLayers.h"

namespace skarn
{

BiomeSettingsNode::BiomeSettingsNode()
{
    AddOutput<vexa::PresetList>("BiomesPresets");
    AddOutput<vexa::PresetList>("HeightsPresets");
}

std::any BiomeSettingsNode::GetValue(const engine::GraphPort& port)
{
    const auto asPresets = [](const auto& presets) { return vexa::PresetList(presets.begin(), presets.end()); };
    return port.Name() == "BiomesPresets" ? asPresets(SkarnSettings.SkarnBiomes)
                                          : asPresets(SkarnSettings.HeightPresets);
}

void BiomeSettingsNode::SetBiomes(std::vector<engine::Ref<SkarnBiomePreset>> biomes)
{
    SkarnSettings.SkarnBiomes = std::move(biomes);
    InvalidateAndUpdate();
}

void BiomeSettingsNode::SetHeights(std::vector<engine::Ref<vexa::TerrainTilePreset>> heights)
{
    SkarnSettings.HeightPresets = std::move(heights);
    InvalidateAndUpdate();
}

void HeroInputNode::SetHero(const engine::Ref<vexa::MapObjectPreset>& hero)
{
    HeroPreset = hero;
    InvalidateAndUpdate();
}

void SpecialObjectSettingsNode::UpdateSpawns(std::vector<vexa::ObjectReplacement> spawns)
{
    ConditionalReplacementsList = std::move(spawns);
    InvalidateAndUpdate();
}

void BiomeSettingsNode::SkarnMapSettings::Describe(engine::TypeDescription<SkarnMapSettings>& type)
{
    type.Field("SkarnBiomes", &SkarnMapSettings::SkarnBiomes);
    type.Field("HeightPresets", &SkarnMapSettings::HeightPresets);
}

void BiomeSettingsNode::Describe(engine::TypeDescription<BiomeSettingsNode>& type)
{
    type.Extends<TriggerNode>();
    type.Field("SkarnSettings", &BiomeSettingsNode::SkarnSettings);
}

void HeroInputNode::Describe(engine::TypeDescription<HeroInputNode>& type)
{
    type.Extends<TriggerNode>();
    type.Field("HeroPreset", &HeroInputNode::HeroPreset);
}

void SpecialObjectSettingsNode::Describe(engine::TypeDescription<SpecialObjectSettingsNode>& type)
{
    type.Extends<TriggerNode>();
    type.Field("ConditionalReplacementsList", &SpecialObjectSettingsNode::ConditionalReplacementsList);
}

} // namespace skarn
