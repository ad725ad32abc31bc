#include "ui/heroes/HeroesWindowController.h"

#include "economy/CurrencyManager.h"
#include "economy/IOfferManager.h"
#include "engine/audio/Audio.h"
#include "engine/describe/TypeDescription.h"
#include "engine/graphics/Camera.h"
#include "engine/motion/TransformTweens.h"
#include "foundation/helpers/MathHelper.h"
#include "level/heroes/SkarnHeroNotificationManager.h"
#include "money/displays/NotEnough.h"
#include "money/overlay/CurrencyChangeParticles.h"
#include "money/windows/WindowExtensions.h"
#include "progress/GlobalData.h"
#include "services/analytics/IAnalytics.h"

#include <cmath>

using vexa::AGame;
using vexa::CurrencyAmountInt;

namespace skarn
{
namespace
{

constexpr std::int32_t SpendParticles = 6;
constexpr float FigureJump = 0.6f;
constexpr float FigureJumpSeconds = 0.6f;
constexpr float CelebrationStep = 0.25f;

void Log(const char* event, const char* parameter, const std::string& value)
{
    if (auto* analytics = AGame::Service<vexa::IAnalytics>())
        analytics->LogEvent(event, parameter, value);
}

void SwitchTo(const engine::Ref<vexa::AToggleableBehaviour>& toggle, bool state)
{
    if (toggle)
        toggle->SetState(state);
}

template <class T>
void SetActive(const engine::Ref<T>& object, bool active)
{
    if (!object)
        return;
    if constexpr (std::is_same_v<T, engine::SceneObject>)
        object->SetActive(active);
    else
        object->GetSceneObject().SetActive(active);
}

} // namespace

void HeroFigure::Show(float value, float change) const
{
    ValueText->SetText(engine::Languages::Get().WriteNumber(fmt::format("{:.7g}", value)));
    if (UpgradeText)
        UpgradeText->SetText(fmt::format("{:+.0f}", change));
    SetActive(UpgradeBadge, std::nearbyint(change) != 0);
}

void HeroFigure::JumpIfChanging() const
{
    if (!UpgradeBadge || !UpgradeBadge->ActiveSelf())
        return;
    engine::Transform& value = ValueText->GetTransform();
    engine::Tweens::Get().Kill(&value, true);
    engine::TweenPunchScale(value, glm::vec3(FigureJump), FigureJumpSeconds, 1, 0);
}

// --- Opening, and from hero to hero ---

void HeroesWindowController::PrepareToOpenWindow(const engine::Value& context)
{
    _currencyManager = AGame::Service<vexa::ICurrencyManager>();
    _heroManager = AGame::Service<SkarnHeroManager>();
    if (!_currencyManager || !_heroManager || _heroManager->Heroes.empty())
        throw std::logic_error("There are no heroes to show");
    WindowControllerExtended::PrepareToOpenWindow(context);
    ChangeToHero(GetHeroToShowOnOpen());
}

void HeroesWindowController::ShowWindow()
{
    using Self = HeroesWindowController;
    _clicks.Clear();
    _clicks.Add(LeftButton->OnClick, this, &Self::OnLeftClicked);
    _clicks.Add(RightButton->OnClick, this, &Self::OnRightClicked);
    _clicks.Add(UseButton->OnClick, this, &Self::OnUseButtonClicked);
    _clicks.Add(UseTopHeroButton->OnClick, this, &Self::OnUseButtonClicked);
    _clicks.Add(UnlockButton->OnClick, this, &Self::OnUnlockButtonClicked);
    _clicks.Add(UpgradeButton->OnClick, this, &Self::OnUpgradeButtonClicked);
    _clicks.Add(PowerIndex.Button->OnClick, this, &Self::OnPowerIndexButtonClicked);
    _clicks.Add(StartingMana.Button->OnClick, this, &Self::OnStartingManaButtonClicked);
    _clicks.Add(ManaToCast.Button->OnClick, this, &Self::OnManaToCastButtonClicked);
    _clicks.Add(ManaPerHex.Button->OnClick, this, &Self::OnManaPerHexButtonClicked);
    _clicks.Add(engine::Pointers::Get().Pressed, this, &Self::OnPressed);
    _clicks.Add(HeroFragmentCurrency->OnCurrencyChange, this, &Self::OnHeroFragmentCurrencyChange);
    WindowControllerExtended::ShowWindow();
}

void HeroesWindowController::HideWindow()
{
    _clicks.Clear();
    WindowControllerExtended::HideWindow();
}

void HeroesWindowController::OnWindowFocusChange(bool hasFocus)
{
    WindowControllerExtended::OnWindowFocusChange(hasFocus);
    // The player may come back from the shop with more money.
    if (hasFocus)
        UpdateHeroInfo();
}

/// Who can join comes first, then who can learn something, the one that plays before the others.
std::size_t HeroesWindowController::GetHeroToShowOnOpen() const
{
    const auto& heroes = _heroManager->Heroes;
    std::size_t chosen = 0;
    std::optional<std::size_t> joins, learns;
    for (std::size_t i = 0; i < heroes.size(); ++i)
    {
        const UpgradesPossible possible = _heroManager->HeroNotification->IsPossibleNewUpgrade(heroes[i]->HeroId);
        if (heroes[i].Get() == _heroManager->GetCurrentHero())
            chosen = i;
        if (possible.PossibleUnlock)
            joins = i;
        if (possible.PossibleUpgrade)
            learns = i;
    }
    if (joins)
        return *joins;
    const bool chosenLearns =
        _heroManager->HeroNotification->IsPossibleNewUpgrade(heroes[chosen]->HeroId).PossibleUpgrade;
    return chosenLearns ? chosen : learns.value_or(chosen);
}

void HeroesWindowController::ChangeToHero(std::size_t index)
{
    if (index >= _heroManager->Heroes.size())
        return;
    ResetCurrencyNotAvailableTweens();
    if (_cheering)
        _cheering->Stop();
    std::erase(OverlayCurrencies, Hero().FragmentCurrency);
    _currentHeroIndex = index;
    OverlayCurrencies.emplace_back(Hero().FragmentCurrency);
    if (auto* extensions = AGame::Service<WindowExtensions>())
        extensions->SetRequiredCurrencies(OverlayCurrencies);
    UpdateHeroInfo();
}

// --- What is shown ---

void HeroesWindowController::UpdateHeroInfo()
{
    const SkarnPlayerHeroPreset& hero = Hero();
    HideInfoBubbles();
    AbilityController->HideDescription();
    _heroManager->HeroNotification->SetPlayerChecked(hero.HeroId);
    SetNewUpgradeNotifications();
    HeroFragmentCurrency->SetCurrencyDefinition(hero.FragmentCurrency.Get());
    LeftButton->SetInteractable(_currentHeroIndex > 0);
    RightButton->SetInteractable(_currentHeroIndex + 1 < _heroManager->Heroes.size());

    const auto data = _heroManager->HeroesData().TryGetHeroData(hero.HeroId);
    if (!data)
        return;
    const int level = static_cast<int>(data->HeroLevel);
    SwitchTo(UnlockedToggle, data->Unlocked);
    HeroImage->SetSprite(hero.HeroImageFull);
    HeroImage->SetColor(data->Unlocked ? engine::Color::White() : LockedColor);
    HeroName->SetTerm(hero.TitleTerm());
    if (auto* name = HeroName->GetSceneObject().GetComponent<engine::Label>())
        name->SetColor(hero.FragmentCurrency->TextColor);
    for (const auto& description : HeroDescriptions)
        description->SetTerm(hero.DescriptionTerm());
    HeroLevel->SetValue(data->Unlocked ? std::to_string(level) : "?");

    const bool isTop = data->Unlocked && level >= SkarnHeroManager::HeroMaxLevelDefault;
    SwitchTo(TopLevelToggle, isTop);
    // Who knows everything needs none.
    SetActive(FreeFragmentsButton, !isTop);
    UpdateFreeFragments();
    SetActive(UnlockButton, !data->Unlocked);
    if (data->Unlocked)
        ShowUnlockedHero(level);
    else
        ShowLockedHero();
    const bool canUpgrade = data->Unlocked && hero.HasEnoughCurrencyToUpgrade(*_currencyManager, level + 1);
    if (hero.Spell)
        AbilityController->SetCurrentProgress(hero, level, data->Unlocked, canUpgrade && !isTop);
    ShowFigures(level, data->Unlocked);
}

void HeroesWindowController::ShowUnlockedHero(int level)
{
    const SkarnPlayerHeroPreset& hero = Hero();
    const bool isChosen = _heroManager->GetCurrentHero() == &hero;
    const bool isTop = level >= SkarnHeroManager::HeroMaxLevelDefault;
    const auto affordable = hero.HasEnoughCurrencyToUpgrade(*_currencyManager, level + 1);

    SetActive(SelectedGO, isChosen);
    SetActive(UseButton, !isChosen && !isTop);
    SetActive(UseTopHeroButton, isTop);
    UseTopHeroButton->SetInteractable(!isChosen);
    SwitchTo(UseButtonToggle, !isChosen);

    SetActive(UpgradeButton, !isTop);
    CoinUpgradeDisplay->SetAmount(hero.GetCoinUpgradeCostAmount(level + 1));
    SwitchTo(UpgradeButtonToggle, static_cast<bool>(affordable));
    ShowFragments(isTop ? 0 : hero.GetFragmentUpgradeCostAmount(level + 1).Value);
    SetActive(HeroFragmentProgressBar, true);
    SetActive(InsteadOfFragments, false);
}

void HeroesWindowController::ShowLockedHero()
{
    const SkarnPlayerHeroPreset& hero = Hero();
    SetActive(SelectedGO, false);
    SetActive(UseButton, false);
    SetActive(UseTopHeroButton, false);
    SetActive(UpgradeButton, false);
    SwitchTo(UseButtonToggle, false);

    UnlockPrimaryDisplay->SetAmount(hero.UnlockPrimaryCost);
    if (hero.HasSecondaryCost)
        UnlockSecondaryDisplay->SetAmount(hero.UnlockSecondaryCost);
    SetActive(UnlockSecondaryDisplay, hero.HasSecondaryCost);
    SwitchTo(UnlockButtonToggle, static_cast<bool>(hero.HasEnoughCurrencyToUnlock(*_currencyManager)));
    const bool paysInFragments = hero.UnlockPrimaryCost.CurrencyDefinition.Get() == hero.FragmentCurrency.Get();
    if (paysInFragments)
        ShowFragments(hero.UnlockPrimaryCost.Value);
    SetActive(HeroFragmentProgressBar, paysInFragments);
    SetActive(InsteadOfFragments, !paysInFragments);
}

void HeroesWindowController::ShowFigures(int level, bool isUnlocked)
{
    const SkarnPlayerHeroPreset& hero = Hero();
    const bool learns = isUnlocked && level < SkarnHeroManager::HeroMaxLevelDefault;
    const auto show = [&](const HeroFigure& figure, auto valueAt)
    {
        const auto value = static_cast<float>(valueAt(level));
        figure.Show(value, learns ? static_cast<float>(valueAt(level + 1)) - value : 0);
    };
    show(PowerIndex, [&](int at) { return hero.GetPowerIndex(at); });
    show(StartingMana, [&](int at) { return hero.GetStartingMana(at); });
    show(ManaToCast, [&](int at) { return hero.GetManaCostForLevel(at); });
    show(ManaPerHex, [&](int at) { return hero.GetManaPerHex(at); });
}

void HeroesWindowController::ShowFragments(int target)
{
    FragmentUpgradeDisplay->SetAmount(CurrencyAmountInt(Hero().FragmentCurrency.Get(), target));
    if (target == 0)
        TargetFragmentsForProgressText->SetText("-");
    const auto* pocket = _currencyManager->GetIntCurrencyPocket(*Hero().FragmentCurrency);
    const auto fragments = static_cast<float>(pocket ? pocket->DisplayValue() : 0);
    HeroFragmentProgressBar->JumpToProgress(target > 0 ? fragments / static_cast<float>(target) : 1);
}

void HeroesWindowController::OnHeroFragmentCurrencyChange(ACurrencyController&)
{
    UpdateHeroInfo();
}

void HeroesWindowController::SetNewUpgradeNotifications()
{
    UpgradesPossible sides[2];
    for (std::size_t i = 0; i < _heroManager->Heroes.size(); ++i)
    {
        if (i == _currentHeroIndex)
            continue;
        const auto possible = _heroManager->HeroNotification->IsPossibleNewUpgrade(_heroManager->Heroes[i]->HeroId);
        UpgradesPossible& side = sides[i < _currentHeroIndex ? 0 : 1];
        side.PossibleUpgrade |= possible.PossibleUpgrade;
        side.PossibleUnlock |= possible.PossibleUnlock;
    }
    LeftHeroNotification->ShowNotification(sides[0].PossibleUpgrade, sides[0].PossibleUnlock);
    RightHeroNotification->ShowNotification(sides[1].PossibleUpgrade, sides[1].PossibleUnlock);
}

void HeroesWindowController::UpdateFreeFragments()
{
    const float amount =
        GlobalData::ApplicationData().FragmentRewardMultiplier * static_cast<float>(FreeFragmentAmount);
    auto reward = std::make_shared<vexa::CurrencyIntRewardDefinition>();
    reward->CurrencyAmount = {Hero().FragmentCurrency.Get(), static_cast<std::int32_t>(std::nearbyint(amount))};
    vexa::CurrencyMultiRewardDefinition rewards;
    rewards.CurrencyRewards.push_back(std::move(reward));
    FreeFragmentsButton->SetRewardPreset(rewards);
}

/// Any tap closes an open bubble. Only on what opens one does the click decide, or it would be open again.
void HeroesWindowController::OnPressed(engine::SceneObject* pressed)
{
    for (const HeroFigure* figure : Figures())
        if (!pressed || !pressed->IsWithin(figure->Button->GetSceneObject()))
            figure->Info->SetActive(false);
    if (!pressed || !AbilityController->HasIcon(*pressed))
        AbilityController->HideDescription();
}

void HeroesWindowController::ToggleInfo(const HeroFigure& figure)
{
    const bool wasShown = figure.Info->ActiveSelf();
    HideInfoBubbles();
    figure.Info->SetActive(!wasShown);
}

void HeroesWindowController::HideInfoBubbles()
{
    for (const HeroFigure* figure : Figures())
        figure->Info->SetActive(false);
}

// --- What the player does ---

void HeroesWindowController::OnUseButtonClicked()
{
    _heroManager->ChangeToHero(Hero().HeroId);
    UpdateHeroInfo();
    Log("onboarding", "ID", "char_select_" + Hero().HeroId);
}

void HeroesWindowController::OnUnlockButtonClicked()
{
    const SkarnPlayerHeroPreset& hero = Hero();
    if (!_heroManager->HeroesData().TryGetHeroData(hero.HeroId))
        return;
    const auto affordable = hero.HasEnoughCurrencyToUnlock(*_currencyManager);
    if (!affordable)
    {
        if (!affordable.Primary)
            IndicateNotEnough(GraphicsToChangeUnlockCoins, hero.UnlockPrimaryCost);
        if (!affordable.Secondary)
            IndicateNotEnough(GraphicsToChangeUnlockFragments, hero.UnlockSecondaryCost);
        return Refuse(hero.GetMissingCurrencyAmountsForUnlock(*_currencyManager));
    }
    if (hero.HasSecondaryCost)
        _currencyManager->SpendCurrency(hero.UnlockSecondaryCost, vexa::DirtyFlag::OnEndOfFrame);
    _currencyManager->SpendCurrency(hero.UnlockPrimaryCost, vexa::DirtyFlag::OnEndOfFrame);
    PlaySpendParticles(*hero.UnlockPrimaryCost.CurrencyDefinition);
    UnlockCurrentHero();
}

void HeroesWindowController::UnlockCurrentHero()
{
    const SkarnPlayerHeroPreset& hero = Hero();
    _heroManager->HeroesData().SetHeroData({hero.HeroId, true, 1});
    _heroManager->SaveHeroes();
    _heroManager->HeroUnlocked();
    Log("hero_unlocked", "hero", hero.HeroId);
    // Who has just joined wants to play.
    OnUseButtonClicked();
    Celebrate(Welcome());
}

void HeroesWindowController::OnUpgradeButtonClicked()
{
    const SkarnPlayerHeroPreset& hero = Hero();
    auto data = _heroManager->HeroesData().TryGetHeroData(hero.HeroId);
    if (!data || static_cast<int>(data->HeroLevel) >= SkarnHeroManager::HeroMaxLevelDefault)
        return;
    const int level = static_cast<int>(data->HeroLevel) + 1;
    const CurrencyAmountInt coins = hero.GetCoinUpgradeCostAmount(level);
    const CurrencyAmountInt fragments = hero.GetFragmentUpgradeCostAmount(level);
    const auto affordable = hero.HasEnoughCurrencyToUpgrade(*_currencyManager, level);
    if (!affordable)
    {
        if (!affordable.Coins)
            IndicateNotEnough(GraphicsToChangeUpgradeCoins, coins);
        if (!affordable.Fragments)
            IndicateNotEnough(GraphicsToChangeUpgradeFragments, fragments);
        return Refuse(hero.GetMissingCurrencyAmountsForUpgrade(*_currencyManager, level)
                          .value_or(std::vector<CurrencyAmountInt>()));
    }
    data->HeroLevel = static_cast<std::uint32_t>(level);
    _heroManager->HeroesData().SetHeroData(*data);
    _heroManager->SaveHeroes();
    _heroManager->HeroUpgraded();
    _currencyManager->SpendCurrency(coins, vexa::DirtyFlag::OnEndOfFrame);
    _currencyManager->SpendCurrency(fragments, vexa::DirtyFlag::OnEndOfFrame);
    PlaySpendParticles(*hero.FragmentCurrency);
    const std::string reached = fmt::format("{}_{:02}", hero.HeroId, level);
    Log("hero_upgraded", "hero", reached);
    Log("onboarding", "ID", "char_upgr_" + reached);
    for (const HeroFigure* figure : Figures())
        figure->JumpIfChanging();
    UpdateHeroInfo();
    Celebrate(Cheer(level));
}

void HeroesWindowController::PlaySpendParticles(const vexa::ABaseCurrencyDefinition& currency)
{
    auto* particles = AGame::Service<CurrencyChangeParticles>();
    auto* windows = AGame::Service<vexa::WindowManager>();
    if (!particles || !windows || !windows->RootCamera())
        return;
    const glm::vec3 place = HeroFragmentCurrency->GetTransform().Position();
    particles->SpawnParticles(windows->RootCamera()->WorldToScreen(place), SpendParticles, currency.IconColor);
}

void HeroesWindowController::Celebrate(engine::Routine celebration)
{
    if (_cheering)
        _cheering->Stop();
    _cheering = StartRoutine(std::move(celebration));
}

/// One thing after the other: the card, the hero, the sparks.
engine::Routine HeroesWindowController::Welcome()
{
    if (CardMotion)
        CardMotion->Play("CardComes");
    co_await engine::Seconds(CelebrationStep);
    co_await Cheer(1);
}

engine::Routine HeroesWindowController::Cheer(int level)
{
    engine::Audio::Get().Play("UI_Hero_Upgrade");
    HeroImage->SetSprite(Hero().HeroImageCheering);
    if (HeroMotion)
        HeroMotion->Play("HeroCheers");
    co_await engine::Seconds(CelebrationStep);
    AbilityController->PlayUnlockedParticle(level);
    if (HeroLevelUpParticles)
    {
        HeroLevelUpParticles->Stop();
        HeroLevelUpParticles->Play();
    }
    co_await engine::Seconds(CheeringDuration);
    HeroImage->SetSprite(Hero().HeroImageFull);
}

// --- Not enough ---

void HeroesWindowController::IndicateNotEnough(const Graphics& graphics, const CurrencyAmountInt& price)
{
    for (const auto& graphic : graphics)
    {
        engine::Tweens::Get().Kill(graphic.Get(), true);
        glm::vec3 punch = NotEnoughPunch;
        punch.y += punch.x * (static_cast<float>(vexa::MathHelper::SharedRandom().NextDouble()) - 0.5f) * 0.5f;
        ShakeNotEnough(*graphic, punch, graphic.Get());
    }
    if (auto* extensions = AGame::Service<WindowExtensions>())
        extensions->IndicateOnNotEnoughCurrency(price.CurrencyDefinition.Get());
}

void HeroesWindowController::ResetCurrencyNotAvailableTweens()
{
    for (const Graphics* graphics : {&GraphicsToChangeUpgradeFragments, &GraphicsToChangeUpgradeCoins,
                                     &GraphicsToChangeUnlockFragments, &GraphicsToChangeUnlockCoins})
        for (const auto& graphic : *graphics)
            engine::Tweens::Get().Kill(graphic.Get(), true);
}

void HeroesWindowController::Refuse(const std::vector<CurrencyAmountInt>& missing)
{
    engine::Audio::Get().Play("UI_Invalid");
    auto* offers = AGame::Service<vexa::IOfferManager>();
    if (!offers)
        return;
    std::vector<std::shared_ptr<vexa::ICurrencyAmount>> needed;
    for (const CurrencyAmountInt& amount : missing)
        needed.push_back(std::make_shared<CurrencyAmountInt>(amount));
    offers->DisplayOffer(needed);
}

// --- For designers ---

void HeroFigure::Describe(engine::TypeDescription<HeroFigure>& type)
{
    type.Field("Button", &HeroFigure::Button);
    type.Field("ValueText", &HeroFigure::ValueText);
    type.Field("UpgradeText", &HeroFigure::UpgradeText);
    type.Field("UpgradeBadge", &HeroFigure::UpgradeBadge);
    type.Field("Info", &HeroFigure::Info);
}

void HeroesWindowController::Describe(engine::TypeDescription<HeroesWindowController>& type)
{
    using Self = HeroesWindowController;
    type.Extends<WindowControllerExtended>();
    type.Field("LeftButton", &Self::LeftButton);
    type.Field("RightButton", &Self::RightButton);
    type.Field("LeftHeroNotification", &Self::LeftHeroNotification);
    type.Field("RightHeroNotification", &Self::RightHeroNotification);
    type.Field("UnlockedToggle", &Self::UnlockedToggle);
    type.Field("HeroName", &Self::HeroName);
    type.Field("HeroDescriptions", &Self::HeroDescriptions);
    type.Field("HeroImage", &Self::HeroImage);
    type.Field("LockedColor", &Self::LockedColor);
    type.Field("HeroLevel", &Self::HeroLevel);
    type.Field("TopLevelToggle", &Self::TopLevelToggle);
    type.Field("SelectedGO", &Self::SelectedGO);
    type.Field("UseButton", &Self::UseButton);
    type.Field("UseTopHeroButton", &Self::UseTopHeroButton);
    type.Field("UseButtonToggle", &Self::UseButtonToggle);
    type.Field("UpgradeButton", &Self::UpgradeButton);
    type.Field("UpgradeButtonToggle", &Self::UpgradeButtonToggle);
    type.Field("FragmentUpgradeDisplay", &Self::FragmentUpgradeDisplay);
    type.Field("CoinUpgradeDisplay", &Self::CoinUpgradeDisplay);
    type.Field("UnlockButton", &Self::UnlockButton);
    type.Field("UnlockButtonToggle", &Self::UnlockButtonToggle);
    type.Field("UnlockPrimaryDisplay", &Self::UnlockPrimaryDisplay);
    type.Field("UnlockSecondaryDisplay", &Self::UnlockSecondaryDisplay);
    type.Field("GraphicsToChangeUpgradeFragments", &Self::GraphicsToChangeUpgradeFragments);
    type.Field("GraphicsToChangeUpgradeCoins", &Self::GraphicsToChangeUpgradeCoins);
    type.Field("GraphicsToChangeUnlockFragments", &Self::GraphicsToChangeUnlockFragments);
    type.Field("GraphicsToChangeUnlockCoins", &Self::GraphicsToChangeUnlockCoins);
    type.Field("NotEnoughPunch", &Self::NotEnoughPunch);
    type.Field("AbilityController", &Self::AbilityController);
    type.Field("PowerIndex", &Self::PowerIndex);
    type.Field("StartingMana", &Self::StartingMana);
    type.Field("ManaToCast", &Self::ManaToCast);
    type.Field("ManaPerHex", &Self::ManaPerHex);
    type.Field("HeroFragmentProgressBar", &Self::HeroFragmentProgressBar);
    type.Field("InsteadOfFragments", &Self::InsteadOfFragments);
    type.Field("HeroFragmentCurrency", &Self::HeroFragmentCurrency);
    type.Field("TargetFragmentsForProgressText", &Self::TargetFragmentsForProgressText);
    type.Field("HeroLevelUpParticles", &Self::HeroLevelUpParticles);
    type.Field("CheeringDuration", &Self::CheeringDuration);
    type.Field("CardMotion", &Self::CardMotion);
    type.Field("HeroMotion", &Self::HeroMotion);
    type.Field("FreeFragmentsButton", &Self::FreeFragmentsButton);
    type.Field("FreeFragmentAmount", &Self::FreeFragmentAmount);
}

} // namespace skarn
