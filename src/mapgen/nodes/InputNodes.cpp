#include "mapgen/nodes/InputNodes.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{

void MapObjectsNode::VisitMapObjectPresets(engine::FunctionRef<void(AMapObjectPreset&)> visit) const
{
    for (const auto& preset : MapObjects)
        if (preset)
            visit(*preset);
}

void SeedNode::Describe(engine::TypeDescription<SeedNode>& type)
{
    type.Extends<TriggerNode>();
    type.Field("SeedID", &SeedNode::SeedID);
    type.Field("Seed", &SeedNode::Seed);
}

void MapSettingsNode::Describe(engine::TypeDescription<MapSettingsNode>& type)
{
    type.Extends<TriggerNode>();
    type.Field("MapTypeSettings", &MapSettingsNode::MapTypeSettings);
    type.Field("HexSize", &MapSettingsNode::HexSize);
    type.Field("TerrainHeightOffset", &MapSettingsNode::TerrainHeightOffset);
    type.Field("BiomeTextureSettings", &MapSettingsNode::BiomeTextureSettings);
}

void NoiseSettingsNode::Describe(engine::TypeDescription<NoiseSettingsNode>& type)
{
    type.Extends<TriggerNode>();
    type.Field("Settings", &NoiseSettingsNode::Settings);
}

void MapObjectsNode::Describe(engine::TypeDescription<MapObjectsNode>& type)
{
    type.Extends<TriggerNode>();
    type.Field("MapObjects", &MapObjectsNode::MapObjects);
}

void ConditionalReplacements::Describe(engine::TypeDescription<ConditionalReplacements>& type)
{
    type.Extends<TriggerNode>();
    type.Field("ConditionalReplacementsList", &ConditionalReplacements::ConditionalReplacementsList);
}

} // namespace vexa
