#pragma once

#include "mapgen/data/MapLayers.h"
#include "mapgen/graph/TexturePreviewTriggerNode.h"
#include "mapgen/graph/ThreadedJobTriggerNode.h"
#include "mapgen/noise/TerrainSettings.h"
#include "mapgen/positions/HexGridPositionGenerator.h"

namespace vexa
{

using HeightMapJobNode = ThreadedJobTriggerNode<TexturePreviewTriggerNode, std::shared_ptr<const HeightMap>>;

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
    static std::shared_ptr<const HeightMap> CalculateHeights(const TerrainSettings& terrain,
                                                             const APositionGenerator& positions, std::int32_t seed,
                                                             bool normalize);

    static void Describe(engine::TypeDescription<HeightMapNode>& type);

protected:
    std::string_view PortName() const override { return "HeightMap"; }
    std::function<std::shared_ptr<const HeightMap>()> PrepareJob() override;
    std::shared_ptr<TextureColorData> OnRequestTextureColorData() const override;
};

/// Stretches heights so that `lowest` becomes 0 and `highest` 1. When they are equal everything becomes 0.
void NormalizeHeights(HeightMap& heights, float lowest, float highest);

/// From black at 0 to white at 1.
engine::Color32 GreyOfHeight(float height);

} // namespace vexa
