#pragma once

#include "foundation/logic/LogicNodes.h"
#include "hexmap/presets/TerrainTilePreset.h"

#include <span>

namespace vexa
{

/// The cell that a spawn rule is asked about.
struct SpawnRestrictionsParams : LogicParams
{
    /// Null when the ground is something else.
    const vexa::TerrainTilePreset* TerrainTilePreset = nullptr;
    /// What is already on it.
    std::span<const engine::Ref<AMapObjectPreset>> MapObjectPresets;

    bool Holds(const AMapObjectPreset* preset) const;
};

/// Joins the answers of other rules.
class SpawnRestrictionGateNode : public GateLogicNode<SpawnRestrictionsParams>
{
};

/// True when the ground or something on the cell has one of the tags; what is no cell has none.
class CellTagsRestrictionNode : public LogicNode<SpawnRestrictionsParams>
{
public:
    std::vector<std::string> Tags;

    bool GetState(const LogicParams& logicParams) const override;

    static void Describe(engine::TypeDescription<CellTagsRestrictionNode>& type);

protected:
    bool IsTrue(const SpawnRestrictionsParams& cell) const override;
};

/// True when the preset is on the cell or is its ground; the other way round when negated.
class MapObjectAddedNode : public LogicNode<SpawnRestrictionsParams>
{
public:
    bool Negate = false;
    engine::Ref<AMapObjectPreset> MapObjectPreset;

    static void Describe(engine::TypeDescription<MapObjectAddedNode>& type);

protected:
    bool IsTrue(const SpawnRestrictionsParams& cell) const override;
};

/// Where a thing may be put when a map is made.
class MapObjectRestrictionPreset : public SingleLogicNode<SpawnRestrictionGateNode, SpawnRestrictionsParams>
{
public:
    /// The thing.
    engine::Ref<AMapObjectPreset> MapObject;
    bool CanBeSpawnedOnItself = false;
    bool OnlyOnEmptyTile = false;

    /// `onCell` is what stands there already.
    bool CanBeSpawnedOnTile(const AMapObjectPreset* tile, std::span<const engine::Ref<AMapObjectPreset>> onCell) const;

    static void Describe(engine::TypeDescription<MapObjectRestrictionPreset>& type);
};

} // namespace vexa
