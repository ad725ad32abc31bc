#include "level/spells/LevelUpSettings.h"

#include "engine/describe/TypeDescription.h"

namespace skarn
{

void ABaseLevelUpSettings::Describe(engine::TypeDescription<ABaseLevelUpSettings>& type)
{
    type.Field("RequiredLevel", &ABaseLevelUpSettings::RequiredLevel);
    type.Field("LocParamNameUpgrade", &ABaseLevelUpSettings::_locParamNameUpgrade);
    type.Field("UpgradeTerm", &ABaseLevelUpSettings::UpgradeTerm);
}

void AdditionalConvertedAreaLevelUp::Describe(engine::TypeDescription<AdditionalConvertedAreaLevelUp>& type)
{
    type.Extends<ABaseLevelUpSettings>();
    type.Field("AdditionalArea", &AdditionalConvertedAreaLevelUp::AdditionalArea);
}

void AdditionalFireballProjectileLevelUp::Describe(engine::TypeDescription<AdditionalFireballProjectileLevelUp>& type)
{
    type.Extends<ABaseLevelUpSettings>();
    type.Field("AdditionalFireballs", &AdditionalFireballProjectileLevelUp::AdditionalFireballs);
}

void AdditionalGeyserRangeLevelUp::Describe(engine::TypeDescription<AdditionalGeyserRangeLevelUp>& type)
{
    type.Extends<ABaseLevelUpSettings>();
    type.Field("AdditionalRange", &AdditionalGeyserRangeLevelUp::AdditionalRange);
}

void AdditionalObjectsSpawnedLevelUp::Describe(engine::TypeDescription<AdditionalObjectsSpawnedLevelUp>& type)
{
    type.Extends<ABaseLevelUpSettings>();
    type.Field("Count", &AdditionalObjectsSpawnedLevelUp::Count);
}

void AdditionalProjectilesLevelUp::Describe(engine::TypeDescription<AdditionalProjectilesLevelUp>& type)
{
    type.Extends<ABaseLevelUpSettings>();
    type.Field("AdditionalProjectiles", &AdditionalProjectilesLevelUp::AdditionalProjectiles);
}

void AutomaticallyTriggerAfterSpawnLevelUp::Describe(
    engine::TypeDescription<AutomaticallyTriggerAfterSpawnLevelUp>& type)
{
    type.Extends<ABaseLevelUpSettings>();
    type.Field("ShouldTrigger", &AutomaticallyTriggerAfterSpawnLevelUp::ShouldTrigger);
}

} // namespace skarn
