#pragma once

#include "mapgen/data/MapLayers.h"
#include "mapgen/data/PresetRules.h"
#include "mapgen/graph/ResultTriggerNode.h"

namespace vexa
{

/// Gives each preset of a list its share of the map.
class MapObjectWeightsNode : public ResultTriggerNode<std::vector<MapObjectPresetWeight>>
{
public:
    MapObjectWeightsNode();

    /// Presets that are not named here have one half.
    std::vector<MapObjectPresetWeight> MapObjectWeights;

    static void Describe(engine::TypeDescription<MapObjectWeightsNode>& type);

protected:
    std::optional<std::vector<MapObjectPresetWeight>> Compute() override;
};

} // namespace vexa
