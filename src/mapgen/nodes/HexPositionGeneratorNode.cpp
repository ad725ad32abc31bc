#include "mapgen/nodes/HexPositionGeneratorNode.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{

HexPositionGeneratorNode::HexPositionGeneratorNode() : ResultTriggerNode("PositionGenerator")
{
    AddInput<MapTypeSettings>("MapTypeSettings");
}

std::optional<Shared<APositionGenerator>> HexPositionGeneratorNode::Compute()
{
    MapTypeSettings settings;
    if (!Pull("MapTypeSettings", settings))
        return {};
    return std::make_shared<HexGridPositionGenerator>(
        settings, MapScaling, MapScaling == ScalingMode::CustomInnerRadius ? InnerRadius : OuterRadius, MapScale,
        Offset);
}

void HexPositionGeneratorNode::Describe(engine::TypeDescription<HexPositionGeneratorNode>& type)
{
    type.Extends<TriggerNode>();
    type.Field("MapScaling", &HexPositionGeneratorNode::MapScaling);
    type.Field("InnerRadius", &HexPositionGeneratorNode::InnerRadius);
    type.Field("OuterRadius", &HexPositionGeneratorNode::OuterRadius);
    type.Field("MapScale", &HexPositionGeneratorNode::MapScale);
    type.Field("Offset", &HexPositionGeneratorNode::Offset);
}

} // namespace vexa
