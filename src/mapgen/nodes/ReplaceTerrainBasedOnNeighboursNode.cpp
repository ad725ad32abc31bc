#include "mapgen/nodes/ReplaceTerrainBasedOnNeighboursNode.h"

#include "engine/describe/TypeDescription.h"
#include "mapgen/data/PresetColors.h"

namespace vexa
{

ReplaceTerrainBasedOnNeighboursNode::ReplaceTerrainBasedOnNeighboursNode()
{
    AddInput<TerrainMapData>("TerrainMap");
    AddOutput<TerrainMapData>("ResultTerrainMap");
}

bool ReplaceTerrainBasedOnNeighboursNode::Compute()
{
    TerrainMapData terrain;
    if (!TryGetValidInputValue("TerrainMap", terrain).IsValid() || !terrain)
        return false;
    _resultTerrainData = UpdateTerrainData(terrain);
    return true;
}

TerrainMapData ReplaceTerrainBasedOnNeighboursNode::UpdateTerrainData(const TerrainMapData& terrain) const
{
    auto result = std::make_shared<PresetMap>(*terrain.TerrainMap);
    const auto meetsCondition = [this](const MapEntry<engine::Ref<AMapObjectPreset>>& neighbour)
    {
        return neighbour.IsValid && std::ranges::find(NeighbourTerrainReplacementCondition, neighbour.Value) !=
                                        NeighbourTerrainReplacementCondition.end();
    };
    for (int i = 0; i < result->Length(); ++i)
        if ((*result)[i] == TerrainToReplace &&
            std::ranges::any_of(result->GetNearValueEntries(result->IndexToPosition(i)), meetsCondition))
            (*result)[i] = TerrainReplacement;
    return {terrain.HeightMap, result};
}

std::shared_ptr<TextureColorData> ReplaceTerrainBasedOnNeighboursNode::OnRequestTextureColorData() const
{
    return TextureColorData::Of(*_resultTerrainData.TerrainMap, ColorOfPreset<AMapObjectPreset>);
}

void ReplaceTerrainBasedOnNeighboursNode::Describe(engine::TypeDescription<ReplaceTerrainBasedOnNeighboursNode>& type)
{
    type.Extends<TriggerNode>();
    type.Field("TerrainToReplace", &ReplaceTerrainBasedOnNeighboursNode::TerrainToReplace);
    type.Field("TerrainReplacement", &ReplaceTerrainBasedOnNeighboursNode::TerrainReplacement);
    type.Field("NeighbourTerrainReplacementCondition",
               &ReplaceTerrainBasedOnNeighboursNode::NeighbourTerrainReplacementCondition);
}

} // namespace vexa
