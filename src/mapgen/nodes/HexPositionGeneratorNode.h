#pragma once

#include "mapgen/data/MapLayers.h"
#include "mapgen/graph/ResultTriggerNode.h"
#include "mapgen/positions/HexGridPositionGenerator.h"

namespace vexa
{

/// Lays the cells out on the plane of the noise: the larger a cell is there, the smaller are the hills on the map.
class HexPositionGeneratorNode : public ResultTriggerNode<Shared<APositionGenerator>>
{
public:
    HexPositionGeneratorNode();

    ScalingMode MapScaling = ScalingMode::FitIn1x1Resolution;
    /// Of a cell, for CustomInnerRadius.
    float InnerRadius = 0;
    /// Of a cell, for CustomOuterRadius.
    float OuterRadius = 0;
    glm::vec2 MapScale{1};
    glm::vec2 Offset{0};

    static void Describe(engine::TypeDescription<HexPositionGeneratorNode>& type);

protected:
    std::optional<Shared<APositionGenerator>> Compute() override;
};

} // namespace vexa
