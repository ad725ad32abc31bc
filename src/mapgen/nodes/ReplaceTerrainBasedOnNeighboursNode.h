#pragma once

#include "mapgen/data/MapLayers.h"
#include "mapgen/graph/TexturePreviewTriggerNode.h"

namespace vexa
{

/// Changes one ground into another where it touches certain grounds.
class ReplaceTerrainBasedOnNeighboursNode : public TexturePreviewTriggerNode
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
    std::string_view PortName() const override { return "ResultTerrainMap"; }
    std::any Result() const override { return _resultTerrainData; }
    void Clear() override { _resultTerrainData = {}; }
    bool Compute() override;
    std::shared_ptr<TextureColorData> OnRequestTextureColorData() const override;

private:
    TerrainMapData _resultTerrainData;
};

} // namespace vexa
