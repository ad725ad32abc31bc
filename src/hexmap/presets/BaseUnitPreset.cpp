#include "hexmap/presets/BaseUnitPreset.h"

#include "engine/describe/TypeDescription.h"

#include <algorithm>

namespace vexa
{

const BaseUnitPresetStats& BaseUnitPreset::GetStats(int level) const
{
    return *LevelStats.at(static_cast<std::size_t>(std::min(level, static_cast<int>(LevelStats.size()) - 1)));
}

void BaseUnitPresetStats::Describe(engine::TypeDescription<BaseUnitPresetStats>& type)
{
    type.Field("MainIcon", &BaseUnitPresetStats::MainIcon);
    type.Field("SmallIcon", &BaseUnitPresetStats::SmallIcon);
    type.Field("AllowedTerrain", &BaseUnitPresetStats::AllowedTerrain);
    type.Field("ForbiddenTerrain", &BaseUnitPresetStats::ForbiddenTerrain);
    type.Field("MovementPoints", &BaseUnitPresetStats::MovementPoints);
    type.Field("HitPoints", &BaseUnitPresetStats::HitPoints);
    type.Field("AttackRange", &BaseUnitPresetStats::AttackRange);
    type.Field("AttackFactor", &BaseUnitPresetStats::AttackFactor);
    type.Field("DefenceFactor", &BaseUnitPresetStats::DefenceFactor);
    type.Field("MovementSpeed", &BaseUnitPresetStats::MovementSpeed);
    type.Field("ViewDistance", &BaseUnitPresetStats::ViewDistance);
    type.Field("ActionPoints", &BaseUnitPresetStats::ActionPoints);
    type.Field("LevelUpKills", &BaseUnitPresetStats::LevelUpKills);
    type.Field("YOffset", &BaseUnitPresetStats::YOffset);
}

void BaseUnitPreset::Describe(engine::TypeDescription<BaseUnitPreset>& type)
{
    type.Extends<MapObjectPreset>();
    type.Field("LevelStats", &BaseUnitPreset::LevelStats);
    type.Field("BuildingLevelRequirement", &BaseUnitPreset::BuildingLevelRequirement);
    type.Field("BuildCost", &BaseUnitPreset::BuildCost);
    type.Field("CanPassThroughFriendlyUnit", &BaseUnitPreset::CanPassThroughFriendlyUnit);
}

} // namespace vexa
