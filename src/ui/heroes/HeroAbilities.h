#pragma once

#include "engine/graphics/ParticleSystem.h"
#include "engine/text/Localize.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "level/heroes/SkarnPlayerHeroPreset.h"
#include "view/controls/Toggles.h"
#include "view/texts/UniversalTranslation.h"

namespace skarn
{

/// The bubble that tells what a hero's spell does at one of its levels. A tap on it closes it.
class HeroAbilityInfoController : public engine::Component
{
public:
    engine::Ref<vexa::AToggleableBehaviour> InfoToggle;
    engine::Ref<engine::Localize> AbilityDescription;
    engine::Ref<vexa::UniversalParamProvider> ParamManager;
    engine::Ref<engine::Button> InfoBubbleButton;
    /// Points to the icon of that level; both hang on the same middle.
    engine::Ref<engine::RectTransform> Tail;
    /// For a level that only lowers the mana which the spell takes: gets the parameters "mana" and "before".
    std::string OnlyCheaperTerm;

    /// Asked for the level that it shows, it closes.
    void ToggleNotification(const SkarnPlayerHeroPreset& hero, int level, float iconPlace);
    void HideNotification() { InfoToggle->SetState(false); }

    static void Describe(engine::TypeDescription<HeroAbilityInfoController>& type);

private:
    void OnCreated() override;

    int _currentLevel = -1;
};

/// The spell at one of its levels.
class HeroAbilityIconController : public engine::Component
{
public:
    engine::Ref<engine::Image> SpellImage;
    engine::Ref<engine::Button> SpellInfoButton;
    engine::Ref<vexa::AToggleableBehaviour> UnlockedToggle;
    engine::Ref<vexa::AToggleableBehaviour> IsCurrentLevelToggle;
    /// The player can afford this level now.
    engine::Ref<engine::SceneObject> Notification;
    engine::Ref<engine::ParticleSystem> UnlockParticles;

    void Initialize(int level, const SkarnPlayerHeroPreset& hero, HeroAbilityInfoController& info, bool isCurrentLevel,
                    bool isUnlocked, bool isAvailableToUnlock);
    void PlayUnlockParticles();

    static void Describe(engine::TypeDescription<HeroAbilityIconController>& type);

private:
    void OnCreated() override;
    void OnInfoButtonClicked();

    engine::Ref<const SkarnPlayerHeroPreset> _hero;
    engine::Ref<HeroAbilityInfoController> _info;
    int _level = 0;
};

/// A hero's spell and how far it has come.
class HeroAbilityLevelProgressController : public engine::Component
{
public:
    engine::Ref<engine::Localize> AbilityName;
    /// One for each level.
    std::vector<engine::Ref<HeroAbilityIconController>> AbilityIcons;
    engine::Ref<HeroAbilityInfoController> AbilityInfo;

    /// Of a hero who has a spell.
    void SetCurrentProgress(const SkarnPlayerHeroPreset& hero, int currentLevel, bool isUnlocked,
                            bool hasEnoughCurrencyForUpgrade);
    void PlayUnlockedParticle(int level);
    void HideDescription() { AbilityInfo->HideNotification(); }
    bool HasIcon(const engine::SceneObject& object) const;

    static void Describe(engine::TypeDescription<HeroAbilityLevelProgressController>& type);
};

/// What a hero will learn next, and at which level.
class HeroAbilityUpgradeDisplayController : public engine::Component
{
public:
    engine::Ref<engine::Localize> Description;
    engine::Ref<vexa::UniversalParamProvider> DescriptionParams;
    engine::Ref<vexa::SingleStringParam> LevelNumber;
    /// Off for a hero that knows everything.
    engine::Ref<vexa::AToggleableBehaviour> UpgradePossibleToggle;

    void SetNextUpgrade(int requiredLevel, const std::string& upgradeTerm, const std::string& paramName,
                        const std::string& paramValue);
    void SetNoUpgradeLeft() { UpgradePossibleToggle->SetState(false); }

    static void Describe(engine::TypeDescription<HeroAbilityUpgradeDisplayController>& type);
};

/// One step on a hero's way to the top.
class HeroProgressTile : public engine::Component
{
public:
    engine::Ref<vexa::AToggleableBehaviour> AchievedLevelToggle;
    engine::Ref<vexa::AToggleableBehaviour> CanUpgradeToggle;

    void SetFilledProgress(bool filled) { AchievedLevelToggle->SetState(filled); }
    void SetPossibleToUpgrade(bool possible) { CanUpgradeToggle->SetState(possible); }

    static void Describe(engine::TypeDescription<HeroProgressTile>& type);
};

} // namespace skarn
