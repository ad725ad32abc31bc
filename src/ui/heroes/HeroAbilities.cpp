/*
 * Shows a hero's spell as a row of icons, one for each level, and explains a tapped one in a
 * bubble. SetCurrentProgress gives each icon its level, its state, the hero and the one bubble
 * they share. A tap then sends hero, level and the icon's x to ToggleNotification, which fills in
 * the text and opens the bubble. Levels count from 1 but icons from 0, so the code converts
 * between them in several places. The display of the next upgrade works apart from the row and
 * gets its texts from its caller.
 */
#include "ui/heroes/HeroAbilities.h"

#include "engine/describe/TypeDescription.h"
#include "level/spells/ASkarnHeroSpellPreset.h"

#include <algorithm>

namespace skarn
{
namespace
{

/// What a spell says of itself at one level.
class SpellParam : public vexa::ILocalizeParam
{
public:
    explicit SpellParam(LevelUpParam param) : ILocalizeParam(std::move(param.Name)), _value(std::move(param.Value)) {}
    std::string GetParamValue() const override { return _value; }

private:
    std::string _value;
};

/// The numbers in the spell's description, as they are at this level.
vexa::LocalizeParams SpellParams(const ASkarnHeroSpellPreset& spell, int level)
{
    vexa::LocalizeParams params;
    for (LevelUpParam& param : spell.GetSpellParamValues(level))
        params.push_back(std::make_shared<SpellParam>(std::move(param)));
    return params;
}

} // namespace

// --- The bubble ---

void HeroAbilityInfoController::OnCreated()
{
    // The bubble starts closed, whatever state the toggle came with.
    HideNotification();
    if (InfoBubbleButton)
        InfoBubbleButton->OnClick.Add(this, &HeroAbilityInfoController::HideNotification);
}

void HeroAbilityInfoController::ToggleNotification(const SkarnPlayerHeroPreset& hero, int level, float iconPlace)
{
    // The remembered level outlives the closing, so the toggle is asked as well. With level 2
    // open, a tap on 2 closes the bubble, while a tap on 3 refills it and leaves it open.
    if (InfoToggle->State() && _currentLevel == level)
        return HideNotification();
    const ASkarnHeroSpellPreset& spell = *hero.Spell;
    // When the spell's values equal those of the level below, only the mana cost is left to tell
    // about. Level 1 has nothing below it, and the first condition keeps level 0 from being asked
    // for.
    const bool onlyCheaper = level > 1 && spell.GetSpellParamValues(level) == spell.GetSpellParamValues(level - 1);
    AbilityDescription->SetTerm(onlyCheaper ? OnlyCheaperTerm : spell.DescriptionTerm());
    ParamManager->Params = SpellParams(spell, level);
    // For level 3 this adds "mana" with the cost at level 3 and "before" with the cost at level 2,
    // behind the spell's own values.
    if (onlyCheaper)
        for (const auto& [name, at] : {std::pair("mana", level), std::pair("before", level - 1)})
            ParamManager->Params.push_back(
                std::make_shared<vexa::IntLocalizeParam>(name, hero.GetManaCostForLevel(at)));
    if (Tail)
        Tail->SetAnchoredPosition({iconPlace, Tail->AnchoredPosition().y});
    // Comes after the term and all parameters are set; called earlier, it would work with those of
    // the level shown before.
    ParamManager->OnLocalize();
    _currentLevel = level;
    InfoToggle->SetState(true);
}

void HeroAbilityInfoController::Describe(engine::TypeDescription<HeroAbilityInfoController>& type)
{
    type.Field("InfoToggle", &HeroAbilityInfoController::InfoToggle);
    type.Field("AbilityDescription", &HeroAbilityInfoController::AbilityDescription);
    type.Field("ParamManager", &HeroAbilityInfoController::ParamManager);
    type.Field("InfoBubbleButton", &HeroAbilityInfoController::InfoBubbleButton);
    type.Field("Tail", &HeroAbilityInfoController::Tail);
    type.Field("OnlyCheaperTerm", &HeroAbilityInfoController::OnlyCheaperTerm);
}

// --- An icon ---

void HeroAbilityIconController::OnCreated()
{
    SpellInfoButton->OnClick.Add(this, &HeroAbilityIconController::OnInfoButtonClicked);
}

void HeroAbilityIconController::Initialize(int level, const SkarnPlayerHeroPreset& hero,
                                           HeroAbilityInfoController& info, bool isCurrentLevel, bool isUnlocked,
                                           bool isAvailableToUnlock)
{
    _hero = &hero;
    _info = &info;
    _level = level;
    const auto& icons = hero.Spell->SpellIcons;
    // Level 1 takes icon 0. Level 0 becomes a huge index through the cast and fails the check, as
    // does a level beyond the last icon; the old sprite then stays.
    if (const auto index = static_cast<std::size_t>(level - 1); index < icons.size())
        SpellImage->SetSprite(icons[index]);
    // A level that can be bought now looks unlocked too; the notification tells it from one that
    // the player has.
    UnlockedToggle->SetState(isUnlocked || isAvailableToUnlock);
    IsCurrentLevelToggle->SetState(isCurrentLevel);
    Notification->SetActive(isAvailableToUnlock);
}

void HeroAbilityIconController::PlayUnlockParticles()
{
    if (!UnlockParticles)
        return;
    // Stopped first, so that a burst still running begins anew.
    UnlockParticles->Stop();
    UnlockParticles->GetSceneObject().SetActive(true);
    UnlockParticles->Play();
}

void HeroAbilityIconController::OnInfoButtonClicked()
{
    // Before Initialize there is neither hero nor bubble, and a tap does nothing.
    if (_hero && _info)
        _info->ToggleNotification(*_hero, _level, engine::RectTransform::On(GetSceneObject()).AnchoredPosition().x);
}

void HeroAbilityIconController::Describe(engine::TypeDescription<HeroAbilityIconController>& type)
{
    type.Field("SpellImage", &HeroAbilityIconController::SpellImage);
    type.Field("SpellInfoButton", &HeroAbilityIconController::SpellInfoButton);
    type.Field("UnlockedToggle", &HeroAbilityIconController::UnlockedToggle);
    type.Field("IsCurrentLevelToggle", &HeroAbilityIconController::IsCurrentLevelToggle);
    type.Field("Notification", &HeroAbilityIconController::Notification);
    type.Field("UnlockParticles", &HeroAbilityIconController::UnlockParticles);
}

// --- The row ---

void HeroAbilityLevelProgressController::SetCurrentProgress(const SkarnPlayerHeroPreset& hero, int currentLevel,
                                                            bool isUnlocked, bool hasEnoughCurrencyForUpgrade)
{
    if (AbilityName)
        AbilityName->SetTerm(hero.Spell->TitleTerm());
    // For an unlocked hero at level 2, icons 0 and 1 are unlocked, icon 1 is the current one, and
    // icon 2 is offered if the currency suffices. The offer does not depend on isUnlocked: at
    // level 0 the first icon can be offered.
    for (int i = 0; i < static_cast<int>(AbilityIcons.size()); ++i)
        AbilityIcons[static_cast<std::size_t>(i)]->Initialize(
            i + 1, hero, *AbilityInfo, isUnlocked && currentLevel == i + 1, isUnlocked && i < currentLevel,
            currentLevel == i && hasEnoughCurrencyForUpgrade);
}

bool HeroAbilityLevelProgressController::HasIcon(const engine::SceneObject& object) const
{
    // Asks whether the object lies within an icon, not whether it is one, so that nested parts can
    // count.
    return std::ranges::any_of(AbilityIcons, [&](const auto& icon) { return object.IsWithin(icon->GetSceneObject()); });
}

void HeroAbilityLevelProgressController::PlayUnlockedParticle(int level)
{
    // A level without an icon, 0 included, is passed over.
    if (const auto index = static_cast<std::size_t>(level - 1); index < AbilityIcons.size())
        AbilityIcons[index]->PlayUnlockParticles();
}

void HeroAbilityLevelProgressController::Describe(engine::TypeDescription<HeroAbilityLevelProgressController>& type)
{
    type.Field("AbilityName", &HeroAbilityLevelProgressController::AbilityName);
    type.Field("AbilityIcons", &HeroAbilityLevelProgressController::AbilityIcons);
    type.Field("AbilityInfo", &HeroAbilityLevelProgressController::AbilityInfo);
}

// --- What comes next ---

void HeroAbilityUpgradeDisplayController::SetNextUpgrade(int requiredLevel, const std::string& upgradeTerm,
                                                         const std::string& paramName, const std::string& paramValue)
{
    UpgradePossibleToggle->SetState(true);
    Description->SetTerm(upgradeTerm);
    // Replaces the whole list, so no parameter of an earlier upgrade remains; the text is
    // localized only afterwards.
    DescriptionParams->Params = {std::make_shared<SpellParam>(LevelUpParam{paramName, paramValue})};
    DescriptionParams->OnLocalize();
    LevelNumber->SetValue(std::to_string(requiredLevel));
}

void HeroAbilityUpgradeDisplayController::Describe(engine::TypeDescription<HeroAbilityUpgradeDisplayController>& type)
{
    using Self = HeroAbilityUpgradeDisplayController;
    type.Field("Description", &Self::Description);
    type.Field("DescriptionParams", &Self::DescriptionParams);
    type.Field("LevelNumber", &Self::LevelNumber);
    type.Field("UpgradePossibleToggle", &Self::UpgradePossibleToggle);
}

void HeroProgressTile::Describe(engine::TypeDescription<HeroProgressTile>& type)
{
    type.Field("AchievedLevelToggle", &HeroProgressTile::AchievedLevelToggle);
    type.Field("CanUpgradeToggle", &HeroProgressTile::CanUpgradeToggle);
}

} // namespace skarn
