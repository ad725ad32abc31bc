#include "tutorial/TutorialHintsController.h"

#include "economy/CurrencyManager.h"
#include "engine/describe/TypeDescription.h"
#include "engine/input/Taps.h"
#include "engine/motion/UiTweens.h"
#include "view/screens/ScreenManager.h"

namespace skarn
{
namespace
{

constexpr float AppearSeconds = 0.5f;
constexpr float TextFadeSeconds = 0.2f;
constexpr float PotionFadeSeconds = 1;

} // namespace

void TutorialHintsController::OnStarted()
{
    HintButtonContinue->OnClick.Add(this, &TutorialHintsController::OnContinue);
    HintButtonContinue->SetInteractable(false);
    TapHintHand->GetSceneObject().SetActive(false);
    TutorialCanvasGroup->SetAlpha(0);
    ShowPotion(false);
    ShowButtons(false);
}

void TutorialHintsController::Initialize(TutorialGameStateController& gameStateController)
{
    _gameStateController = &gameStateController;
    if (auto* bus = vexa::AGame::Service<vexa::IMapEventAggregator>())
    {
        bus->Register(this, &TutorialHintsController::HandleStateChangedEvent);
        bus->Register(this, &TutorialHintsController::HandleStepCompletedEvent);
        bus->Register(this, &TutorialHintsController::HandleShowTapHintEvent);
    }
    TutProgressController->Initialize(static_cast<int>(gameStateController.TutorialPreset->Steps.size()));
}

void TutorialHintsController::HandleStateChangedEvent(const TutorialStateChangedEvent& event)
{
    const ABaseTutorialState& state = *event.NewTutorialState;
    ShowPotion(state.Ends == TutorialStepEnd::Spell);
    ShowButtons(dynamic_cast<const ConvertUsingButton*>(&state));
    TapHintHand->GetSceneObject().SetActive(false);
    if (&state == event.OldTutorialState)
    {
        engine::FadeTo(*TutorialCanvasGroup, 1, AppearSeconds);
        return;
    }
    if (!event.OldTutorialState)
        return ShowState(state);
    HintButtonContinue->SetInteractable(false);
    engine::FadeTo(*TextCanvasGroup, 0, TextFadeSeconds)
        ->OnComplete.Add(this,
                         [this]
                         {
                             if (const ABaseTutorialState* current = _gameStateController->CurrentTutorialState())
                                 ShowState(*current);
                         });
}

void TutorialHintsController::ShowState(const ABaseTutorialState& state)
{
    TitleLocalize->SetTerm(state.DescriptionTerm);
    ContinueHintButtonGO->SetActive(state.IsTapToContinue());
    engine::FadeTo(*TutorialCanvasGroup, 1, AppearSeconds);
    // Nobody has read it before.
    engine::FadeTo(*TextCanvasGroup, 1, AppearSeconds)
        ->OnComplete.Add(this, [this] { HintButtonContinue->SetInteractable(true); });
}

void TutorialHintsController::HandleStepCompletedEvent(const TutorialStepCompletedEvent&)
{
    GivePotion();
    TutProgressController->StepCompleted();
    TapHintHand->GetSceneObject().SetActive(false);
    engine::FadeTo(*TutorialCanvasGroup, 0, AppearSeconds);
    if (BoosterButtonHintCanvasGroup)
        engine::FadeTo(*BoosterButtonHintCanvasGroup, 0, AppearSeconds);
}

void TutorialHintsController::HandleShowTapHintEvent(const TutorialShowTapHintEvent& event)
{
    // A fast player has moved by now.
    if (!_gameStateController->IsActionAwaited())
        return;
    _placeToTap = event.WorldPosition;
    TapHintHand->GetSceneObject().SetActive(true);
    engine::Taps::Get().LookAnew();
}

void TutorialHintsController::OnLateFrame()
{
    if (!TapHintHand->GetSceneObject().ActiveSelf())
        return;
    // The canvas lies on the screen itself, whose size may change.
    const glm::vec3 place = WorldCamera->WorldToScreen(_placeToTap);
    TapHintHand->SetPosition({place.x, place.y, 0});
}

void TutorialHintsController::ShowButtons(bool shown)
{
    if (!BottomControllerCanvasGroup)
        return;
    BottomControllerCanvasGroup->SetInteractable(shown);
    BottomControllerCanvasGroup->SetBlocksTaps(shown);
    engine::FadeTo(*BottomControllerCanvasGroup, shown ? 1 : 0, AppearSeconds);
}

void TutorialHintsController::ShowPotion(bool shown)
{
    if (!BoosterButtonCanvasGroup)
        return;
    if (shown)
    {
        BoosterButtonCanvasGroup->GetSceneObject().SetActive(true);
        const auto* boosters = vexa::AGame::Service<BoosterManager>();
        if (boosters && !boosters->Boosters.empty())
        {
            // On the house: at once for whoever has none, else when he has used his own, so that nobody collects them.
            const ABaseBoosterPreset& potion = *boosters->Boosters.front();
            _owedPotion = {potion.BoosterCurrency.Get(), 1};
            if (boosters->GetBoosterRemaining(potion) < 1)
                GivePotion();
        }
    }
    BoosterButtonController->Button->SetInteractable(shown);
    BoosterButtonCanvasGroup->SetInteractable(shown);
    BoosterButtonCanvasGroup->SetBlocksTaps(shown);
    engine::FadeTo(*BoosterButtonCanvasGroup, shown ? 1 : 0, PotionFadeSeconds)
        // Gone, not only unseen: the level lets it react again after each move.
        ->OnComplete.Add(this, [this, shown] { BoosterButtonCanvasGroup->GetSceneObject().SetActive(shown); });
    engine::FadeTo(*BoosterButtonHintCanvasGroup, shown ? 1 : 0, PotionFadeSeconds);
}

void TutorialHintsController::GivePotion()
{
    if (auto* money = vexa::AGame::Service<vexa::ICurrencyManager>())
        money->AddCurrency(std::exchange(_owedPotion, {}), vexa::DirtyFlag::OnApplicationPause);
}

void TutorialHintsController::OnContinue()
{
    if (!_gameStateController->Continue())
        Leave();
}

void TutorialHintsController::Leave()
{
    HintButtonContinue->SetInteractable(false);
    auto* levels = vexa::AGame::Service<ILevelStarter>();
    AppDataSO& data = GlobalData::ApplicationData();
    if (_levelAfter && levels)
        levels->GenerateLevel(_levelAfter->World, _levelAfter->Number, true);
    else if (!data.TutorialPlayed && levels)
    {
        data.TutorialPlayed = true;
        GlobalData::ApplicationDS().SetDirty(vexa::DirtyFlag::OnEndOfFrame);
        levels->GenerateLevel(0, 0, true);
    }
    else
        vexa::AGame::Service<vexa::ScreenManager>()->ChangeScreen(MenuScreen);
    // A level that could not be made leaves the player here.
    const auto* screens = vexa::AGame::Service<vexa::ScreenManager>();
    if (screens && !screens->IsChanging())
        HintButtonContinue->SetInteractable(true);
}

void TutorialHintsController::Describe(engine::TypeDescription<TutorialHintsController>& type)
{
    using Self = TutorialHintsController;
    type.Field("TutProgressController", &Self::TutProgressController);
    type.Field("WorldCamera", &Self::WorldCamera);
    type.Field("TutorialCanvasGroup", &Self::TutorialCanvasGroup);
    type.Field("TextCanvasGroup", &Self::TextCanvasGroup);
    type.Field("TitleLocalize", &Self::TitleLocalize);
    type.Field("HintButtonContinue", &Self::HintButtonContinue);
    type.Field("ContinueHintButtonGO", &Self::ContinueHintButtonGO);
    type.Field("TapHintHand", &Self::TapHintHand);
    type.Field("BottomControllerCanvasGroup", &Self::BottomControllerCanvasGroup);
    type.Field("BoosterButtonCanvasGroup", &Self::BoosterButtonCanvasGroup);
    type.Field("BoosterButtonController", &Self::BoosterButtonController);
    type.Field("BoosterButtonHintCanvasGroup", &Self::BoosterButtonHintCanvasGroup);
    type.Field("MenuScreen", &Self::MenuScreen);
}

} // namespace skarn
