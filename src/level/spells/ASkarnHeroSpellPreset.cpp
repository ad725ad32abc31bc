#include "level/spells/ASkarnHeroSpellPreset.h"

#include "engine/describe/TypeDescription.h"

namespace skarn
{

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
