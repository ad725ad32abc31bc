#include "mapgen/nodes/HexPositionGeneratorNode.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{

HexPositionGeneratorNode::HexPositionGeneratorNode()
{
    AddInput<MapTypeSettings>("MapTypeSettings");
    AddOutput<APositionGenerator>("PositionGenerator");
}

bool HexPositionGeneratorNode::Compute()
{
    _result = std::make_shared<HexGridPositionGenerator>(
        InputValue<MapTypeSettings>("MapTypeSettings"), MapScaling,
        MapScaling == ScalingMode::CustomInnerRadius ? InnerRadius : OuterRadius, MapScale, Offset);
    return true;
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
