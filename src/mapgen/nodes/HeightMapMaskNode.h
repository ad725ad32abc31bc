#pragma once

#include "mapgen/data/PresetRules.h"
#include "mapgen/nodes/HeightMapNode.h"

namespace vexa
{

/// Changes heights by what the ground is: flattens water, raises mountains.
class HeightMapMaskNode : public HeightMapJobNode
{
public:
    HeightMapMaskNode();

    /// Stretches the result so that the lowest is 0 and the highest 1.
    bool Normalize = true;
    /// For ground without a rule of its own.
    MaskDefinition DefaultMask;
    /// The first that names the ground counts.
    std::vector<MapObjectPresetMask> MapObjPresetMasks;

    static void Describe(engine::TypeDescription<HeightMapMaskNode>& type);

protected:
    std::function<Shared<HeightMap>()> PrepareJob() override;
};

} // namespace vexa
