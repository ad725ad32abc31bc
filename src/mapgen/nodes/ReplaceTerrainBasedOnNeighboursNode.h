#pragma once

#include "mapgen/data/MapLayers.h"
#include "mapgen/graph/TexturePreviewTriggerNode.h"

namespace vexa
{

/// Changes one ground into another where it touches certain grounds.
class ReplaceTerrainBasedOnNeighboursNode : public TexturePreviewTriggerNode<TerrainMapData>
{
public:
    ReplaceTerrainBasedOnNeighboursNode();

    engine::Ref<AMapObjectPreset> TerrainToReplace;
    engine::Ref<AMapObjectPreset> TerrainReplacement;
    /// One of these beside a cell is enough.
    PresetList NeighbourTerrainReplacementCondition;

    /// Goes row by row; what was replaced counts as its new ground for the cells after it.
    TerrainMapData UpdateTerrainData(const TerrainMapData& terrain) const;

    static void Describe(engine::TypeDescription<ReplaceTerrainBasedOnNeighboursNode>& type);

protected:
    std::optional<TerrainMapData> Compute() override;
};

} // namespace vexa
