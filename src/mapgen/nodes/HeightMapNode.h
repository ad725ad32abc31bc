#pragma once

#include "mapgen/data/MapLayers.h"
#include "mapgen/graph/TexturePreviewTriggerNode.h"
#include "mapgen/graph/ThreadedJobTriggerNode.h"
#include "mapgen/noise/TerrainSettings.h"
#include "mapgen/positions/HexGridPositionGenerator.h"

namespace vexa
{

using HeightMapJobNode = ThreadedJobTriggerNode<TexturePreviewTriggerNode<Shared<HeightMap>>>;

/// Reads the noise at every cell.
class HeightMapNode : public HeightMapJobNode
{
public:
    HeightMapNode();

    /// Counts when the input "Seed" gives none.
    std::int32_t Seed = 0;
    /// Stretches the heights so that the lowest is 0 and the highest 1.
    bool NormalizeMap = true;

    /// Cells that the map's shape leaves out are lower than any height.
    static Shared<HeightMap> CalculateHeights(const TerrainSettings& terrain, const APositionGenerator& positions,
                                              std::int32_t seed, bool normalize);

    static void Describe(engine::TypeDescription<HeightMapNode>& type);

protected:
    std::function<Shared<HeightMap>()> PrepareJob() override;
};

/// Stretches heights so that `lowest` becomes 0 and `highest` 1. When they are equal everything becomes 0.
void NormalizeHeights(HeightMap& heights, float lowest, float highest);

} // namespace vexa
