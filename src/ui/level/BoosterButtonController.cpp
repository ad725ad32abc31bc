#include "ui/level/BoosterButtonController.h"

#include "economy/IOfferManager.h"
#include "engine/describe/TypeDescription.h"
#include "engine/motion/Animator.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/widgets/Button.h"
#include "level/turns/SkarnWaitForSequenceActions.h"
#include "money/displays/CurrencyControllers.h"
#include "view/controls/RefusedTap.h"
#include "view/controls/Toggles.h"

namespace skarn
{

void BoosterButtonController::Initialize(ABaseSkarnGameStateController& gameStateController, bool showBoosters)
{
    const auto* boosters = vexa::AGame::Service<BoosterManager>();
    const bool isShown = showBoosters && boosters && !boosters->Boosters.empty();
    CanvasGroup->SetAlpha(isShown ? 1 : 0);
    CanvasGroup->SetInteractable(isShown);
    CanvasGroup->SetBlocksTaps(isShown);
    if (!isShown)
        return;
    _gameStateController = &gameStateController;
    BoosterCurrencyDisplay->OnCurrencyChange.Add(this, [this](const ACurrencyController&) { Refresh(); });
    Button->OnClick.Add(this, &BoosterButtonController::HandleClick);
    // In lessons it is a gift.
    Button->Hears = gameStateController.HasTurnLimit() ? engine::HeardTaps::AfterRest : engine::HeardTaps::Meant;
    gameStateController.World()->GetMapEventAggregator()->Register(
        this, &BoosterButtonController::HandleToggleControlButtons);
    ChangeToBooster(*boosters->Boosters.front());
}

void BoosterButtonController::ChangeToBooster(const ABaseBoosterPreset& booster)
{
    _booster = &booster;
    BoosterCurrencyDisplay->SetCurrencyDefinition(booster.BoosterCurrency.Get());
    Refresh();
}

void BoosterButtonController::SetButtonState(bool isActive)
{
    if (ButtonToggleList)
        ButtonToggleList->SetState(isActive);
    if (ButtonAnimator)
        ButtonAnimator->SetEnabled(isActive);
}

bool BoosterButtonController::HasSome() const
{
    const auto* boosters = vexa::AGame::Service<BoosterManager>();
    return boosters && boosters->GetBoosterRemaining(*_booster) > 0;
}

bool BoosterButtonController::CanUse() const
{
    return HasSome() &&
           vexa::AGame::Service<BoosterManager>()->WillHaveEffect(*_booster, *_gameStateController->World());
}

void BoosterButtonController::Refresh()
{
    SetButtonState(_hasControls && CanUse());
    if (EmptyToggle)
        EmptyToggle->SetState(!HasSome());
}

void BoosterButtonController::HandleToggleControlButtons(const ToggleControlButtonsEvent& event)
{
    _hasControls = event.IsActive;
    CanvasGroup->SetInteractable(_hasControls);
    // What plays is hurried by a tap here too.
    CanvasGroup->SetBlocksTaps(_hasControls);
    CanvasGroup->SetAlpha(_hasControls ? 1 : 0.5f);
    Refresh();
}

void BoosterButtonController::HandleClick()
{
    if (!HasSome())
    {
        if (auto* offers = vexa::AGame::Service<vexa::IOfferManager>())
            offers->DisplayOffer({std::make_shared<vexa::CurrencyAmountInt>(_booster->BoosterCurrency.Get(), 1)});
        return;
    }
    if (!_gameStateController->IsInState<vexa::WaitingForInputState>())
        return;
    if (!CanUse())
    {
        if (Refusal)
            Refusal->Refuse();
        return;
    }
    // First: whoever is done at once gives them back.
    _gameStateController->World()->GetMapEventAggregator()->Trigger(ToggleControlButtonsEvent(false));
    vexa::AGame::Service<BoosterManager>()->UseBooster(*_booster, *_gameStateController->World(),
                                                       {this, &BoosterButtonController::OnBoosterCompleted});
    _gameStateController->SetNewGameState<SkarnWaitForSequenceActions>(true, true,
                                                                       _gameStateController->GetCurrentSpeed());
}

void BoosterButtonController::OnBoosterCompleted()
{
    _gameStateController->World()->GetMapEventAggregator()->Trigger(ToggleControlButtonsEvent(true));
}

void BoosterButtonController::Describe(engine::TypeDescription<BoosterButtonController>& type)
{
    type.Field("Button", &BoosterButtonController::Button);
    type.Field("ButtonToggleList", &BoosterButtonController::ButtonToggleList);
    type.Field("BoosterCurrencyDisplay", &BoosterButtonController::BoosterCurrencyDisplay);
    type.Field("EmptyToggle", &BoosterButtonController::EmptyToggle);
    type.Field("CanvasGroup", &BoosterButtonController::CanvasGroup);
    type.Field("ButtonAnimator", &BoosterButtonController::ButtonAnimator);
    type.Field("Refusal", &BoosterButtonController::Refusal);
}

} // namespace skarn
