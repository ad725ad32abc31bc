#pragma once

#include "economy/CurrencyAmount.h"
#include "hexmap/presets/MapObjectPreset.h"
#include "hexmap/presets/TerrainTilePreset.h"

namespace vexa
{

/// What a unit can do at one of its levels.
class BaseUnitPresetStats : public engine::Asset
{
public:
    engine::Ref<engine::Sprite> MainIcon;
    engine::Ref<engine::Sprite> SmallIcon;
    TerrainTag AllowedTerrain = TerrainTag::NONE;
    TerrainTag ForbiddenTerrain = TerrainTag::NONE;
    int MovementPoints = 1;
    int HitPoints = 10;
    int AttackRange = 1;
    int AttackFactor = 4;
    int DefenceFactor = 2;
    float MovementSpeed = 5;
    int ViewDistance = 1;
    int ActionPoints = 1;
    int LevelUpKills = 3;
    float YOffset = 0;

    static void Describe(engine::TypeDescription<BaseUnitPresetStats>& type);
};

class BaseUnitPreset : public MapObjectPreset
{
public:
    BaseUnitPreset() { Tags = {"_Unit"}; }

    /// One per level, from level 0.
    std::vector<engine::Ref<BaseUnitPresetStats>> LevelStats;
    int BuildingLevelRequirement = 1;
    CurrencyAmountInt BuildCost;
    bool CanPassThroughFriendlyUnit = true;

    /// Levels beyond the table are like its last one. Throws std::out_of_range when there is none.
    const BaseUnitPresetStats& GetStats(int level) const;

    static void Describe(engine::TypeDescription<BaseUnitPreset>& type);
};

} // namespace vexa
