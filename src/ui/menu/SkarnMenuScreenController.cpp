#include "ui/menu/SkarnMenuScreenController.h"

#include "campaign/SkarnLevelManager.h"
#include "engine/describe/TypeDescription.h"
#include "engine/motion/UiTweens.h"
#include "level/SkarnGame.h"
#include "offers/HexSpecialOfferManager.h"
#include "progress/GlobalData.h"
#include "view/screens/ScreenManager.h"
#include "view/windows/WindowWidgets.h"

#include <algorithm>

using vexa::AGame;

namespace skarn
{
namespace
{

constexpr float DisabledPlayAlpha = 0.5f;
constexpr float FadeSeconds = 0.7f;

/// Has the player come down from the stars in this run?
bool HasArrived()
{
    return SkarnGame::Instance() && SkarnGame::Instance()->AnimateMenuFromStarsDone;
}

void SetArrived()
{
    if (SkarnGame* game = SkarnGame::Instance())
        game->AnimateMenuFromStarsDone = true;
}

} // namespace

void SkarnMenuScreenController::OnCreated()
{
    ASkyScreenController::OnCreated();
    ListenTo(MainAnimator.Get());
}

engine::Routine SkarnMenuScreenController::InitializeScreen()
{
    const AppDataSO& data = GlobalData::ApplicationData();
    _shouldShowTutorial =
        !TutorialScreenName.empty() && !data.TutorialPlayed && data.LevelsPlayed == 0 && !_tutorialStarted;
    if (const auto* levels = AGame::Service<SkarnLevelManager>())
        WorldPicker->Initialize(levels->WorldPresets);
    co_return;
}

void SkarnMenuScreenController::PrepareScreen(const vexa::ScreenArguments& arguments)
{
    ASkyScreenController::PrepareScreen(arguments);
    FadeImage->SetEnabled(false);
    MenuGroup->SetInteractable(false);
    if (_shouldShowTutorial)
        MainAnimator->Play(BeforeTutorialStateName);
    else if (HasArrived())
        MainAnimator->SetTrigger(AnimateInTrigger);
    const int lastWorld = std::max(0, WorldPicker->NumberOfItems() - 1);
    WorldPicker->SelectedPage.SetValue(std::clamp(GlobalData::ApplicationData().CurrentWorldIndex, 0, lastWorld));
    WorldPicker->UpdateWorlds();
    WorldPicker->JumpToPage();
    // The way to the first lesson shows no worlds yet.
    WorldPicker->TakesSwipes = !_shouldShowTutorial;
}

void SkarnMenuScreenController::OnScreenReady()
{
    if (HasArrived() || _tutorialStarted)
        return;
    MainAnimator->Play(SlideFromStarsStateName);
    if (auto* parallax = AGame::Service<ParallaxManager>())
        parallax->AnimateFromStars({this, &SkarnMenuScreenController::OnStarAnimationComplete});
    else
        OnStarAnimationComplete();
}

void SkarnMenuScreenController::OnStarAnimationComplete()
{
    SetArrived();
    MenuGroup->SetInteractable(true);
    OnMenuReady();
}

void SkarnMenuScreenController::OnScreenFocusChange(bool hasFocus)
{
    // On the way to the first lesson there is no money to show.
    if (!_shouldShowTutorial)
        ASkyScreenController::OnScreenFocusChange(hasFocus);
    OnMenuReady();
}

void SkarnMenuScreenController::OnMenuReady()
{
    if (!_shouldShowTutorial || _tutorialStarted)
    {
        auto* offers = AGame::Service<HexSpecialOfferManager>();
        if (offers && HasArrived() && HasFocus() && !_tutorialStarted)
            offers->TryStartOrShowOffer();
        return;
    }
    _tutorialStarted = true;
    _shouldShowTutorial = false;
    if (auto* parallax = AGame::Service<ParallaxManager>())
        parallax->AnimateFromStars();
    FadeImage->SetEnabled(true);
    FadeImage->SetTakesTaps(true);
    FadeImage->SetAlpha(0);
    engine::TweenAlpha(*FadeImage, 1, FadeSeconds)
        ->OnComplete.Add(this,
                         [this]
                         {
                             SetArrived();
                             MainAnimator->Play(OutIdleStateName);
                             AGame::Service<vexa::ScreenManager>()->ChangeScreen(TutorialScreenName);
                         });
}

void SkarnMenuScreenController::OnShow()
{
    ASkyScreenController::OnShow();
    WorldPicker->SelectedPage.OnValueChange().Add(this, &SkarnMenuScreenController::OnWorldChanged);
}

void SkarnMenuScreenController::OnHide()
{
    ASkyScreenController::OnHide();
    WorldPicker->SelectedPage.OnValueChange().Remove(this, &SkarnMenuScreenController::OnWorldChanged);
}

void SkarnMenuScreenController::OnWorldChanged(int newWorld, int)
{
    const bool unlocked = WorldPicker->IsCurrentWorldUnlocked();
    PlayButton->SetInteractable(unlocked);
    PlayButtonGroup->SetAlpha(unlocked ? 1 : DisabledPlayAlpha);
    if (PlayButtonToggle)
        PlayButtonToggle->SetState(unlocked);
    GlobalData::ApplicationData().CurrentWorldIndex = newWorld;
    GlobalData::ApplicationDS().SetDirty(vexa::DirtyFlag::OnApplicationPause);
}

void SkarnMenuScreenController::ChangeScreenToCampaign()
{
    MenuGroup->SetInteractable(false);
    // A late swipe would lead to another world, even to a locked one.
    WorldPicker->TakesSwipes = false;
    ShowCurrencies(false);
    MainAnimator->SetTrigger(AnimateOutTrigger);
    Zoom(&ParallaxManager::AnimateZoomIn);
}

void SkarnMenuScreenController::OnAnimatedOut()
{
    GoTo(CampaignScreenName, {static_cast<int>(WorldPicker->SelectedPage)});
}

/// The player stays: what had left for the campaign comes back.
void SkarnMenuScreenController::OnScreenClosingCancelled()
{
    FadeImage->SetEnabled(false);
    WorldPicker->TakesSwipes = true;
    ShowCurrencies(true);
    MainAnimator->SetTrigger(AnimateInTrigger);
    Zoom(&ParallaxManager::AnimateZoomOut);
}

void SkarnMenuScreenController::HandleBackKeyPress()
{
    // Nobody is asked on the way to somewhere else.
    if (!MenuGroup->Interactable())
        return;
    vexa::QuitGameButton::QuitGameWithConfirmation(QuitGameConfirmationWindow.Get(), QuitConfirmationSetup.Get());
}

void SkarnMenuScreenController::Describe(engine::TypeDescription<SkarnMenuScreenController>& type)
{
    type.Extends<ASkyScreenController>();
    type.Field("QuitGameConfirmationWindow", &SkarnMenuScreenController::QuitGameConfirmationWindow);
    type.Field("QuitConfirmationSetup", &SkarnMenuScreenController::QuitConfirmationSetup);
    type.Field("MenuGroup", &SkarnMenuScreenController::MenuGroup);
    type.Field("FadeImage", &SkarnMenuScreenController::FadeImage);
    type.Field("WorldPicker", &SkarnMenuScreenController::WorldPicker);
    type.Field("PlayButton", &SkarnMenuScreenController::PlayButton);
    type.Field("PlayButtonToggle", &SkarnMenuScreenController::PlayButtonToggle);
    type.Field("PlayButtonGroup", &SkarnMenuScreenController::PlayButtonGroup);
    type.Field("MainAnimator", &SkarnMenuScreenController::MainAnimator);
    type.Field("OutIdleStateName", &SkarnMenuScreenController::OutIdleStateName);
    type.Field("BeforeTutorialStateName", &SkarnMenuScreenController::BeforeTutorialStateName);
    type.Field("SlideFromStarsStateName", &SkarnMenuScreenController::SlideFromStarsStateName);
    type.Field("CampaignScreenName", &SkarnMenuScreenController::CampaignScreenName);
    type.Field("TutorialScreenName", &SkarnMenuScreenController::TutorialScreenName);
    type.Method("ChangeScreenToCampaign", &SkarnMenuScreenController::ChangeScreenToCampaign);
}

} // namespace skarn
