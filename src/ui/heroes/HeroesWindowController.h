#pragma once

#include "engine/motion/ClipPlayer.h"
#include "engine/text/Localize.h"
#include "level/heroes/SkarnHeroManager.h"
#include "money/displays/CurrencyControllers.h"
#include "money/windows/ExtendedControllers.h"
#include "offers/TimedOutVideoReward.h"
#include "ui/heroes/HeroAbilities.h"
#include "ui/heroes/HeroMenuWidgets.h"
#include "view/controls/ProgressBars.h"

namespace skarn
{

/// One of a hero's numbers. A tap explains it.
struct HeroFigure
{
    engine::Ref<engine::Button> Button;
    engine::Ref<engine::Label> ValueText;
    /// By how much the next level changes it; hidden with its badge when it doesn't.
    engine::Ref<engine::Label> UpgradeText;
    engine::Ref<engine::SceneObject> UpgradeBadge;
    engine::Ref<engine::SceneObject> Info;

    void Show(float value, float change) const;
    /// The next level has come: what it changes jumps.
    void JumpIfChanging() const;
    static void Describe(engine::TypeDescription<HeroFigure>& type);
};

/// The heroes, one at a time: to look at, to invite, to level up and to choose.
class HeroesWindowController : public WindowControllerExtended
{
public:
    engine::Ref<engine::Button> LeftButton;
    engine::Ref<engine::Button> RightButton;
    engine::Ref<HeroUpgradeNotificationController> LeftHeroNotification;
    engine::Ref<HeroUpgradeNotificationController> RightHeroNotification;

    /// On for a hero who has joined.
    engine::Ref<vexa::AToggleableBehaviour> UnlockedToggle;
    engine::Ref<engine::Localize> HeroName;
    std::vector<engine::Ref<engine::Localize>> HeroDescriptions;
    engine::Ref<engine::Image> HeroImage;
    engine::Color LockedColor = engine::Color::White();
    engine::Ref<vexa::SingleStringParam> HeroLevel;
    /// On at the last level.
    engine::Ref<vexa::AToggleableBehaviour> TopLevelToggle;
    engine::Ref<engine::SceneObject> SelectedGO;

    // Of the buttons that choose a hero, the second one is for those who can't learn any more.

    engine::Ref<engine::Button> UseButton;
    engine::Ref<engine::Button> UseTopHeroButton;
    engine::Ref<vexa::AToggleableBehaviour> UseButtonToggle;

    engine::Ref<engine::Button> UpgradeButton;
    /// On while the player can pay.
    engine::Ref<vexa::AToggleableBehaviour> UpgradeButtonToggle;
    engine::Ref<CurrencyDisplay> FragmentUpgradeDisplay;
    engine::Ref<CurrencyDisplay> CoinUpgradeDisplay;
    engine::Ref<engine::Button> UnlockButton;
    engine::Ref<vexa::AToggleableBehaviour> UnlockButtonToggle;
    engine::Ref<CurrencyDisplay> UnlockPrimaryDisplay;
    engine::Ref<CurrencyDisplay> UnlockSecondaryDisplay;

    // What turns red and shakes when there is not enough.

    std::vector<engine::Ref<engine::Graphic>> GraphicsToChangeUpgradeFragments;
    std::vector<engine::Ref<engine::Graphic>> GraphicsToChangeUpgradeCoins;
    std::vector<engine::Ref<engine::Graphic>> GraphicsToChangeUnlockFragments;
    std::vector<engine::Ref<engine::Graphic>> GraphicsToChangeUnlockCoins;
    glm::vec3 NotEnoughPunch{0.2f, 0, 0};

    engine::Ref<HeroAbilityLevelProgressController> AbilityController;
    HeroFigure PowerIndex;
    HeroFigure StartingMana;
    HeroFigure ManaToCast;
    HeroFigure ManaPerHex;

    engine::Ref<vexa::DeltaProgressBarController> HeroFragmentProgressBar;
    /// In the bar's place for a hero who joins without fragments.
    engine::Ref<engine::SceneObject> InsteadOfFragments;
    engine::Ref<GlobalCurrencyController> HeroFragmentCurrency;
    engine::Ref<engine::Label> TargetFragmentsForProgressText;
    engine::Ref<engine::ParticleSystem> HeroLevelUpParticles;
    /// Seconds in which the hero is glad about it.
    float CheeringDuration = 1.5f;
    /// Plays "CardComes" when a hero joins.
    engine::Ref<engine::ClipPlayer> CardMotion;
    /// Plays "HeroCheers".
    engine::Ref<engine::ClipPlayer> HeroMotion;
    engine::Ref<TimedOutVideoReward> FreeFragmentsButton;
    std::int32_t FreeFragmentAmount = 5;

    void PrepareToOpenWindow(const engine::Value& context) override;
    void ShowWindow() override;
    void HideWindow() override;
    void OnWindowFocusChange(bool hasFocus) override;

    static void Describe(engine::TypeDescription<HeroesWindowController>& type);

private:
    const SkarnPlayerHeroPreset& Hero() const { return *_heroManager->Heroes[_currentHeroIndex]; }
    std::size_t GetHeroToShowOnOpen() const;
    void ChangeToHero(std::size_t index);
    void OnLeftClicked() { ChangeToHero(_currentHeroIndex - 1); }
    void OnRightClicked() { ChangeToHero(_currentHeroIndex + 1); }

    void UpdateHeroInfo();
    void ShowUnlockedHero(int level);
    void ShowLockedHero();
    void ShowFigures(int level, bool isUnlocked);
    /// How far the fragments reach; 0 is for a hero that needs none.
    void ShowFragments(int target);
    void SetNewUpgradeNotifications();
    void UpdateFreeFragments();
    void OnHeroFragmentCurrencyChange(ACurrencyController&);

    void OnUseButtonClicked();
    void OnUnlockButtonClicked();
    void OnUpgradeButtonClicked();
    void UnlockCurrentHero();
    void PlaySpendParticles(const vexa::ABaseCurrencyDefinition& currency);
    void Celebrate(engine::Routine celebration);
    engine::Routine Welcome();
    engine::Routine Cheer(int level);

    void OnPowerIndexButtonClicked() { ToggleInfo(PowerIndex); }
    void OnStartingManaButtonClicked() { ToggleInfo(StartingMana); }
    void OnManaToCastButtonClicked() { ToggleInfo(ManaToCast); }
    void OnManaPerHexButtonClicked() { ToggleInfo(ManaPerHex); }
    std::array<const HeroFigure*, 4> Figures() const { return {&PowerIndex, &StartingMana, &ManaToCast, &ManaPerHex}; }
    void OnPressed(engine::SceneObject* pressed);
    void ToggleInfo(const HeroFigure& figure);
    void HideInfoBubbles();

    using Graphics = std::vector<engine::Ref<engine::Graphic>>;
    void IndicateNotEnough(const Graphics& graphics, const vexa::CurrencyAmountInt& price);
    /// An offer for what is missing.
    void Refuse(const std::vector<vexa::CurrencyAmountInt>& missing);
    void ResetCurrencyNotAvailableTweens();

    engine::Ref<SkarnHeroManager> _heroManager;
    vexa::ICurrencyManager* _currencyManager = nullptr;
    std::size_t _currentHeroIndex = 0;
    engine::RoutineHandle _cheering;
    engine::Connections _clicks;
};

} // namespace skarn
