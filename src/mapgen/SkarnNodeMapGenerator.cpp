#include "mapgen/SkarnNodeMapGenerator.h"

#include "engine/describe/TypeDescription.h"

namespace skarn
{

SkarnNodeMapGenerator::Biomes SkarnNodeMapGenerator::GetSkarnBiomes() const
{
    const auto* node = GetNode<BiomeSettingsNode>();
    return node ? node->SkarnSettings.SkarnBiomes : Biomes();
}

int SkarnNodeMapGenerator::GetHeightsCount() const
{
    const auto* node = GetNode<BiomeSettingsNode>();
    return node ? static_cast<int>(node->SkarnSettings.HeightPresets.size()) : 0;
}

SkarnNodeMapGenerator::SpecialObjects SkarnNodeMapGenerator::GetSpecialObjects() const
{
    const auto* node = GetNode<SpecialObjectSettingsNode>();
    return node ? node->ConditionalReplacementsList : SpecialObjects();
}

void SkarnNodeMapGenerator::SetBiomes(Biomes biomes)
{
    if (auto* node = GetNode<BiomeSettingsNode>())
        node->SetBiomes(std::move(biomes));
}

void SkarnNodeMapGenerator::SetHeights(Heights heights)
{
    if (auto* node = GetNode<BiomeSettingsNode>())
        node->SetHeights(std::move(heights));
}

void SkarnNodeMapGenerator::SetSpecialObjects(SpecialObjects objects)
{
    if (auto* node = GetNode<SpecialObjectSettingsNode>())
        node->UpdateSpawns(std::move(objects));
}

void SkarnNodeMapGenerator::SetHero(const engine::Ref<vexa::MapObjectPreset>& hero)
{
    if (auto* node = GetNode<HeroInputNode>())
        node->SetHero(hero);
}

bool SkarnNodeMapGenerator::TryToSetWaterObstacleType(WaterObstacleType type)
{
    auto* node = GetNode<SkarnWaterGenerationNode>();
    if (node)
        node->ObstacleType = type;
    return node != nullptr;
}

void SkarnNodeMapGenerator::Describe(engine::TypeDescription<SkarnNodeMapGenerator>& type)
{
    type.Extends<NodeMapGenerator>();
}

} // namespace skarn
