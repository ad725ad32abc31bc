#include "level/spells/LevelUpSettings.h"

#include "engine/describe/TypeDescription.h"
#include "level/spells/ASkarnHeroSpellPreset.h"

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

const ABaseLevelUpSettings* ASkarnHeroSpellPreset::GetClosestUpgrade(int currentLevel) const
{
    const ABaseLevelUpSettings* closest = nullptr;
    for (const auto& settings : LevelUpSettings)
        if (settings && settings->RequiredLevel > currentLevel &&
            (!closest || settings->RequiredLevel < closest->RequiredLevel))
            closest = settings.Get();
    return closest;
}

void ASkarnHeroSpellPreset::Describe(engine::TypeDescription<ASkarnHeroSpellPreset>& type)
{
    type.Field("TitleTerm", &ASkarnHeroSpellPreset::_titleTerm);
    type.Field("DescriptionTerm", &ASkarnHeroSpellPreset::_desctiptionTerm);
    type.Field("SpellIcons", &ASkarnHeroSpellPreset::SpellIcons);
    type.Field("RoundIcon", &ASkarnHeroSpellPreset::RoundIcon);
    type.Field("LevelUpSettings", &ASkarnHeroSpellPreset::LevelUpSettings);
}

} // namespace skarn
