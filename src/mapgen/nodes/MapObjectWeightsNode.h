#pragma once

#include "mapgen/data/MapLayers.h"
#include "mapgen/data/PresetRules.h"
#include "mapgen/graph/ResultTriggerNode.h"

namespace vexa
{

/// Gives each preset of a list its share of the map. Presets that stay in the list keep the share that a designer gave
/// them; new ones start at one half.
class MapObjectWeightsNode : public ResultTriggerNode
{
public:
    MapObjectWeightsNode();

    std::vector<MapObjectPresetWeight> MapObjectWeights;

    static void Describe(engine::TypeDescription<MapObjectWeightsNode>& type);

protected:
    std::string_view PortName() const override { return "MapObjectWeights"; }
    std::any Result() const override { return MapObjectWeights; }
    bool Compute() override;
};

} // namespace vexa
