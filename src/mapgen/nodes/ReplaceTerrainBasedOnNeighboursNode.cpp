/*
 * Swaps one ground for another in cells that have at least one neighbour from a given list.
 * Compute pulls the terrain and hands it to UpdateTerrainData, which changes a copy in a single
 * pass and passes the heights on as they came.
 */
#include "mapgen/nodes/ReplaceTerrainBasedOnNeighboursNode.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{

ReplaceTerrainBasedOnNeighboursNode::ReplaceTerrainBasedOnNeighboursNode()
    : TexturePreviewTriggerNode("ResultTerrainMap")
{
    AddInput<TerrainMapData>("TerrainMap");
}

std::optional<TerrainMapData> ReplaceTerrainBasedOnNeighboursNode::Compute()
{
    TerrainMapData terrain;
    if (!Pull("TerrainMap", terrain))
        return {};
    return UpdateTerrainData(terrain);
}

TerrainMapData ReplaceTerrainBasedOnNeighboursNode::UpdateTerrainData(const TerrainMapData& terrain) const
{
    auto result = terrain.TerrainMap->GetCopy();
    const auto meetsCondition = [this](const MapEntry<engine::Ref<AMapObjectPreset>>& neighbour)
    {
        // An entry that is not valid never matches, even if the list holds an empty reference.
        return neighbour.IsValid && std::ranges::find(NeighbourTerrainReplacementCondition, neighbour.Value) !=
                                        NeighbourTerrainReplacementCondition.end();
    };
    // The test reads the map that is being changed, so the order matters. If G becomes S beside S,
    // a single row S G G ends as S S S, but G G S ends as G S S, because its first cell was tested
    // before the second changed.
    for (int i = 0; i < result->Length(); ++i)
        if ((*result)[i] == TerrainToReplace &&
            std::ranges::any_of(result->GetNearValueEntries(result->IndexToPosition(i)), meetsCondition))
            (*result)[i] = TerrainReplacement;
    return {terrain.HeightMap, result};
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
