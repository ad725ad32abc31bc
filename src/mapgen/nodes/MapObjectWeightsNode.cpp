/*
 * Pairs each non-empty preset of the input list with a weight from the configured table, or with
 * 0.5 when no entry is left for it. The result keeps the order of the input.
 */
#include "mapgen/nodes/MapObjectWeightsNode.h"

#include "engine/describe/TypeDescription.h"

#include <algorithm>

namespace vexa
{

MapObjectWeightsNode::MapObjectWeightsNode() : ResultTriggerNode("MapObjectWeights")
{
    AddInput<PresetList>("MapObjectPresets");
}

std::optional<std::vector<MapObjectPresetWeight>> MapObjectWeightsNode::Compute()
{
    std::vector<MapObjectPresetWeight> known = MapObjectWeights;
    std::vector<MapObjectPresetWeight> weights;
    for (const auto& preset : InputValue<PresetList>("MapObjectPresets"))
    {
        if (!preset)
            continue;
        // The first entry left is taken and then erased from the copy: entries A=2 and A=3 with
        // the input A, A, A give 2, 3 and 0.5.
        const auto own = std::ranges::find(known, preset, &MapObjectPresetWeight::MapObjectPreset);
        weights.push_back({preset, own == known.end() ? 0.5f : own->Weight});
        // A preset that the list holds twice has two shares.
        if (own != known.end())
            known.erase(own);
    }
    return weights;
}

void MapObjectWeightsNode::Describe(engine::TypeDescription<MapObjectWeightsNode>& type)
{
    type.Extends<TriggerNode>();
    type.Field("MapObjectWeights", &MapObjectWeightsNode::MapObjectWeights);
}

} // namespace vexa
