#include "ui/campaign/SkarnCampaignScreenController.h"

#include "campaign/SkarnLevelManager.h"
#include "engine/audio/Audio.h"
#include "engine/describe/TypeDescription.h"
#include "money/windows/RateAppWindowController.h"
#include "offers/HexSpecialOfferManager.h"
#include "view/controls/AnimationCallbacks.h"
#include "view/screens/ScreenManager.h"
#include "view/windows/WindowManager.h"

#include <algorithm>
#include <utility>

using vexa::AGame;

namespace skarn
{
namespace
{

constexpr int StarsPerLevel = 3;

void OpenOnRoot(const engine::Ref<vexa::WindowDefinition>& window, const engine::Value& context = {})
{
    auto* windows = AGame::Service<vexa::WindowManager>();
    if (window && windows)
        windows->OpenWindowOnRoot(window.Get(), context);
}

} // namespace

void SkarnCampaignScreenController::OnCreated()
{
    ASkyScreenController::OnCreated();
    ListenTo(MenuAnimator.Get());
    if (auto* toLevel = vexa::AnimationCallbacks::TryGetCallbacksWithID(MenuAnimator.Get(), "CampaignToLevel"))
        toLevel->OnStateExitEvent.Add(this, &SkarnCampaignScreenController::OnAnimatedToLevel);
}

void SkarnCampaignScreenController::PrepareScreen(const vexa::ScreenArguments& arguments)
{
    _currentWorldIndex = GetParam<std::int32_t>(arguments).value_or(GlobalData::ApplicationData().CurrentWorldIndex);
    if (auto* levels = AGame::Service<SkarnLevelManager>())
        ShowWorld(*levels->WorldPresets.at(static_cast<std::size_t>(_currentWorldIndex)));
    ShowPage(GlobalData::GetWorldCampaignData(_currentWorldIndex)->GetCompletedLevelsCount() /
             MainCampaignSO::LevelsPerPage);
    SetInteractiveScreen(true);
    SetInteractiveLevelButtons(true);
    if (ShortcutOfferButton)
        ShortcutOfferButton->ShowNextOffer();
    ASkyScreenController::PrepareScreen(arguments);
    _hasArrived = false;
    MenuAnimator->SetEnabled(true);
    MenuAnimator->SetTrigger(FirstOpening ? AnimateInInitialTrigger : AnimateInTrigger);
}

void SkarnCampaignScreenController::ShowWorld(const AWorldDefinitionPreset& world)
{
    if (WorldTitle)
        WorldTitle->SetTerm(world.TitleTerm);
    if (WayToLevel && world.MenuSky)
        WayToLevel->SetSprite(world.MenuSky);
    if (auto* parallax = AGame::Service<ParallaxManager>())
        parallax->ShowSky(world.MenuSky);
}

void SkarnCampaignScreenController::OnScreenReady()
{
    // A window may have kept the focus until long after the page came.
    SetInteractiveScreen(_hasArrived);
}

void SkarnCampaignScreenController::OnAnimatedIn()
{
    _hasArrived = true;
    SetInteractiveScreen(true);
    FirstOpening = false;
}

void SkarnCampaignScreenController::OnShow()
{
    ASkyScreenController::OnShow();
    _clicks.Add(LeftButton->OnClick, this, &SkarnCampaignScreenController::OnLeftClick);
    _clicks.Add(RightButton->OnClick, this, &SkarnCampaignScreenController::OnRightClick);
    SetInteractiveLevelButtons(true);
    ShowPage(_page);
}

void SkarnCampaignScreenController::OnHide()
{
    _clicks.Clear();
    ASkyScreenController::OnHide();
}

void SkarnCampaignScreenController::OnLeftClick()
{
    if (_page > 0)
        ShowPage(_page - 1);
}

void SkarnCampaignScreenController::OnRightClick()
{
    const MainCampaignSO& campaign = *GlobalData::GetWorldCampaignData(_currentWorldIndex);
    if (campaign.GetCompletedLevelsCount() >= MainCampaignSO::LevelsPerPage * _page)
        ShowPage(_page + 1);
}

void SkarnCampaignScreenController::ShowPage(std::int32_t page)
{
    _page = page;
    if (PageText)
        PageText->SetValue(_page + 1);
    UpdateState();
}

void SkarnCampaignScreenController::UpdateState()
{
    const MainCampaignSO& campaign = *GlobalData::GetWorldCampaignData(_currentWorldIndex);
    const auto count = static_cast<std::int32_t>(Buttons.size());
    int stars = 0;
    for (std::int32_t i = 0; i < count; ++i)
    {
        SkarnCampaignButton& button = *Buttons[static_cast<std::size_t>(i)];
        button.WorldIndex = _currentWorldIndex;
        button.SetLevelNumber(i + _page * count);
        if (const LevelData* level = campaign.TryGetLevelData(button.LevelNumber()))
            stars += level->Stars;
    }
    ProgressController->SetProgress(stars * 100 / std::max(1, StarsPerLevel * count),
                                    campaign.IsGiftForPageClaimed(_page), campaign.GetNumberOfPageGiftClaimed());
    if (LeftButtonNotification)
        LeftButtonNotification->SetActive(campaign.IsLowerPageGiftNotClaimed(_page));
    if (RightButtonNotification)
        RightButtonNotification->SetActive(campaign.IsHigherPageGiftNotClaimed(_page));
    LeftButton->SetInteractable(_page > 0);
    RightButton->SetInteractable(campaign.GetCompletedLevelsCount() >= MainCampaignSO::LevelsPerPage * _page);
}

void SkarnCampaignScreenController::HandleGameEvent(const std::string& eventID, bool& stopPropagation,
                                                    const engine::Value& param)
{
    if (eventID == StartLevelEvent)
    {
        stopPropagation = true;
        if (const auto level = param.Read<std::int32_t>())
            StartLevel(*level);
    }
    else if (eventID == MapGenerationStartedEvent)
        stopPropagation = true;
    else if (eventID == MapGenerationCompletedEvent && param.Read<SkarnMapData>())
        stopPropagation = true;
    else if (eventID == CampaignPageProgressController::ClaimGiftEvent)
    {
        stopPropagation = true;
        _hasOpenedWindow = true;
        OpenOnRoot(GiftWindow, param);
    }
    else if (eventID == "GiftForPageCompletedClaimedEvent")
    {
        stopPropagation = true;
        GlobalData::GetWorldCampaignData(_currentWorldIndex)->SetGiftClaimed(_page);
        UpdateState();
    }
    else
        ASkyScreenController::HandleGameEvent(eventID, stopPropagation, param);
}

void SkarnCampaignScreenController::StartLevel(std::int32_t levelNumber)
{
    SetInteractiveLevelButtons(false);
    // Nor the rest of the page: a gift would open over the level, where nobody writes down that it was taken.
    SetInteractiveScreen(false);
    if (!StartLevelSound.empty())
        engine::Audio::Get().Play(StartLevelSound);
    _startedLevel = levelNumber;
    ShowCurrencies(false);
    MenuAnimator->SetTrigger(AnimateToLevelTrigger);
}

void SkarnCampaignScreenController::OnAnimatedToLevel()
{
    if (!_startedLevel)
        return;
    const std::int32_t level = *std::exchange(_startedLevel, std::nullopt);
    MenuAnimator->SetEnabled(false);
    FirstOpening = true;
    if (auto* levels = AGame::Service<SkarnLevelManager>())
        levels->GenerateLevel(_currentWorldIndex, level, false);
    // A level that could not be made leaves the player here.
    if (auto* screens = AGame::Service<vexa::ScreenManager>(); screens && !screens->IsChanging())
        OnScreenClosingCancelled();
}

void SkarnCampaignScreenController::ChangeScreenToMenu()
{
    if (!RootCanvasGroup->Interactable() || !IsScreenInteractive())
        return;
    SetInteractiveScreen(false);
    ShowCurrencies(false);
    MenuAnimator->SetTrigger(AnimateOutTrigger);
    Zoom(&ParallaxManager::AnimateZoomOut);
}

/// The player stays: the page comes back.
void SkarnCampaignScreenController::OnScreenClosingCancelled()
{
    ShowCurrencies(true);
    SetInteractiveLevelButtons(true);
    MenuAnimator->SetEnabled(true);
    MenuAnimator->SetTrigger(AnimateInTrigger);
    Zoom(&ParallaxManager::AnimateZoomIn);
}

void SkarnCampaignScreenController::OnScreenFocusChange(bool hasFocus)
{
    ASkyScreenController::OnScreenFocusChange(hasFocus);
    // One window at a time, none over what the player has opened, and none right behind a gift or a bundle.
    if (!hasFocus || std::exchange(_hasOpenedWindow, false))
        return;
    auto* offers = AGame::Service<HexSpecialOfferManager>();
    _hasOpenedWindow = offers && offers->TryStartOrShowOffer();
    if (!_hasOpenedWindow && GlobalData::ApplicationData().LevelsPlayed > LevelForRateApp &&
        RateAppWindowController::ShouldDisplay())
        OpenOnRoot(RateWindow);
}

void SkarnCampaignScreenController::Describe(engine::TypeDescription<SkarnCampaignScreenController>& type)
{
    using Self = SkarnCampaignScreenController;
    type.Extends<ASkyScreenController>();
    type.Field("Buttons", &Self::Buttons);
    type.Field("LeftButton", &Self::LeftButton);
    type.Field("RightButton", &Self::RightButton);
    type.Field("LeftButtonNotification", &Self::LeftButtonNotification);
    type.Field("RightButtonNotification", &Self::RightButtonNotification);
    type.Field("PageText", &Self::PageText);
    type.Field("WorldTitle", &Self::WorldTitle);
    type.Field("WayToLevel", &Self::WayToLevel);
    type.Field("ProgressController", &Self::ProgressController);
    type.Field("GiftWindow", &Self::GiftWindow);
    type.Field("RootCanvasGroup", &Self::RootCanvasGroup);
    type.Field("ButtonsCanvasGroup", &Self::ButtonsCanvasGroup);
    type.Field("ShortcutOfferButton", &Self::ShortcutOfferButton);
    type.Field("LevelForRateApp", &Self::LevelForRateApp);
    type.Field("RateWindow", &Self::RateWindow);
    type.Field("MenuAnimator", &Self::MenuAnimator);
    type.Field("AnimateToLevelTrigger", &Self::AnimateToLevelTrigger);
    type.Field("AnimateInInitialTrigger", &Self::AnimateInInitialTrigger);
    type.Field("MenuScreenName", &Self::MenuScreenName);
    type.Field("FirstOpening", &Self::FirstOpening);
    type.Field("StartLevelSound", &Self::StartLevelSound);
    type.Method("ChangeScreenToMenu", &Self::ChangeScreenToMenu);
}

} // namespace skarn
