#include "mapgen/nodes/MapObjectWeightsNode.h"

#include "engine/describe/TypeDescription.h"

#include <algorithm>

namespace vexa
{

MapObjectWeightsNode::MapObjectWeightsNode()
{
    AddInput<PresetList>("MapObjectPresets");
    AddOutput<std::vector<MapObjectPresetWeight>>("MapObjectWeights");
}

bool MapObjectWeightsNode::Compute()
{
    std::vector<MapObjectPresetWeight> old = std::exchange(MapObjectWeights, {});
    for (const auto& preset : InputValue<PresetList>("MapObjectPresets"))
    {
        if (!preset)
            continue;
        const auto known = std::ranges::find(old, preset, &MapObjectPresetWeight::MapObjectPreset);
        MapObjectWeights.push_back({preset, known == old.end() ? 0.5f : known->Weight});
        // A preset that the list holds twice has two shares.
        if (known != old.end())
            old.erase(known);
    }
    return true;
}

void MapObjectWeightsNode::Describe(engine::TypeDescription<MapObjectWeightsNode>& type)
{
    type.Extends<TriggerNode>();
    type.Field("MapObjectWeights", &MapObjectWeightsNode::MapObjectWeights);
}

} // namespace vexa
