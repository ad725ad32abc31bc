#include "hexmap/presets/SpawnRestrictions.h"

#include "engine/describe/TypeDescription.h"

#include <algorithm>

namespace vexa
{

bool SpawnRestrictionsParams::Holds(const AMapObjectPreset* preset) const
{
    return std::ranges::any_of(MapObjectPresets, [preset](const auto& each) { return each == preset; });
}

bool CellTagsRestrictionNode::GetState(const LogicParams& logicParams) const
{
    const auto* cell = dynamic_cast<const SpawnRestrictionsParams*>(&logicParams);
    return cell && IsTrue(*cell);
}

bool CellTagsRestrictionNode::IsTrue(const SpawnRestrictionsParams& cell) const
{
    const auto hasTag = [this](const AMapObjectPreset* preset)
    { return preset && std::ranges::find_first_of(preset->Tags, Tags) != preset->Tags.end(); };
    return hasTag(cell.TerrainTilePreset) ||
           std::ranges::any_of(cell.MapObjectPresets, [&](const auto& each) { return hasTag(each.Get()); });
}

bool MapObjectAddedNode::IsTrue(const SpawnRestrictionsParams& cell) const
{
    const bool present = MapObjectPreset == cell.TerrainTilePreset || cell.Holds(MapObjectPreset.Get());
    return present != Negate;
}

bool MapObjectRestrictionPreset::CanBeSpawnedOnTile(const AMapObjectPreset* tile,
                                                    std::span<const engine::Ref<AMapObjectPreset>> onCell) const
{
    if (!tile)
        return false;
    SpawnRestrictionsParams cell;
    cell.MapObjectPresets = onCell;
    if ((OnlyOnEmptyTile && !onCell.empty()) || (!CanBeSpawnedOnItself && cell.Holds(MapObject.Get())))
        return false;
    cell.TerrainTilePreset = dynamic_cast<const TerrainTilePreset*>(tile);
    return GetState(cell);
}

void CellTagsRestrictionNode::Describe(engine::TypeDescription<CellTagsRestrictionNode>& type)
{
    type.Field("Tags", &CellTagsRestrictionNode::Tags);
}

void MapObjectAddedNode::Describe(engine::TypeDescription<MapObjectAddedNode>& type)
{
    type.Field("Negate", &MapObjectAddedNode::Negate);
    type.Field("MapObjectPreset", &MapObjectAddedNode::MapObjectPreset);
}

void MapObjectRestrictionPreset::Describe(engine::TypeDescription<MapObjectRestrictionPreset>& type)
{
    type.Extends<SingleLogicNode>();
    type.Field("MapObject", &MapObjectRestrictionPreset::MapObject);
    type.Field("CanBeSpawnedOnItself", &MapObjectRestrictionPreset::CanBeSpawnedOnItself);
    type.Field("OnlyOnEmptyTile", &MapObjectRestrictionPreset::OnlyOnEmptyTile);
}

} // namespace vexa
