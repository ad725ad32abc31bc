#pragma once

#include "mapgen/graph/ResultTriggerNode.h"
#include "mapgen/positions/HexGridPositionGenerator.h"

namespace vexa
{

/// Lays the cells out on the plane of the noise: the larger a cell is there, the smaller are the hills on the map.
class HexPositionGeneratorNode : public ResultTriggerNode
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
    std::string_view PortName() const override { return "PositionGenerator"; }
    std::any Result() const override { return _result; }
    void Clear() override { _result = nullptr; }
    bool Compute() override;

private:
    std::shared_ptr<const APositionGenerator> _result;
};

} // namespace vexa
