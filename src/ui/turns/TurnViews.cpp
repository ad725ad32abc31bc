#include "ui/turns/TurnViews.h"

#include "engine/describe/TypeDescription.h"
#include "engine/motion/UiTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "view/texts/UniversalTranslation.h"

namespace skarn
{
namespace
{

void SetText(const engine::Ref<engine::Label>& label, const std::string& text)
{
    if (label)
        label->SetText(text);
}

std::string Income(int perTurn)
{
    return "+" + std::to_string(perTurn);
}

} // namespace

// --- The banner ---

void NewTurnPopupController::OnCreated()
{
    CanvasGroup->SetAlpha(0);
}

void NewTurnPopupController::Show(int turnNumber, int income)
{
    if (TurnNumberParam)
        TurnNumberParam->SetValue(turnNumber);
    SetText(IncomeText, Income(income));
    StartAnimation();
}

void NewTurnPopupController::StartAnimation()
{
    auto* sequencer = vexa::AGameStateController::MapSequencer();
    if (!sequencer)
        return;
    bool isNew = !_sequenceAction;
    if (isNew)
        _sequenceAction = std::make_shared<vexa::TweenSequenceAction>(GetShowSequence());
    else
        isNew = _sequenceAction->Reset(GetShowSequence(), 0, false, false);
    if (isNew)
        sequencer->AddSingleImmediate(_sequenceAction);
    engine::RectTransform::On(GetSceneObject()).SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    CanvasGroup->SetAlpha(0);
}

engine::TweenHandle NewTurnPopupController::GetShowSequence()
{
    auto& banner = engine::RectTransform::On(GetSceneObject());
    auto show = engine::TweenSequence::Make();
    show->Insert(0, engine::TweenAlpha(*CanvasGroup, 1, ShowDuration));
    show->Insert(0, engine::TweenAnchorMin(banner, {0, 0.5f}, ShowDuration)->SetEase(engine::Ease::OutQuad));
    show->Insert(0, engine::TweenAnchorMax(banner, {1, 0.5f}, ShowDuration)->SetEase(engine::Ease::OutQuad));
    show->Insert(ShowDuration + DisplayDuration, engine::TweenAlpha(*CanvasGroup, 0, HideDuration));
    return show;
}

void NewTurnPopupController::Describe(engine::TypeDescription<NewTurnPopupController>& type)
{
    type.Field("CanvasGroup", &NewTurnPopupController::CanvasGroup);
    type.Field("TurnNumberParam", &NewTurnPopupController::TurnNumberParam);
    type.Field("IncomeText", &NewTurnPopupController::IncomeText);
    type.Field("ShowDuration", &NewTurnPopupController::ShowDuration);
    type.Field("DisplayDuration", &NewTurnPopupController::DisplayDuration);
    type.Field("HideDuration", &NewTurnPopupController::HideDuration);
}

// --- The bar ---

void IngameTopUIController::OnStarted()
{
    SetText(_score, "N/A");
}

void IngameTopUIController::Initialize(vexa::AGameStateController& gameStateController)
{
    _gameStateController = &gameStateController;
    vexa::IGameWorld& world = *gameStateController.World();
    world.TrackedTurnNumber().OnValueChange().Add(this, &IngameTopUIController::OnTurnChanged);
    if (auto* bus = world.GetMapEventAggregator())
        bus->Register(this, &IngameTopUIController::OnIncomeChanged);
    UpdateTurn();
}

void IngameTopUIController::UpdateTurn()
{
    SetText(_turn, std::to_string(_gameStateController->World()->TurnNumber()));
}

void IngameTopUIController::UpdateIncome()
{
    if (_gameStateController)
        SetText(_income, Income(_gameStateController->GetTotalIncomePerTurn(_targetPlayer)));
}

void IngameTopUIController::SetTargetPlayer(int playerNumber)
{
    SetTargetPlayerAndCurrency(playerNumber, MainCurrencyController->CurrencyDefinition());
}

void IngameTopUIController::SetTargetPlayerAndCurrency(int playerNumber, const vexa::ABaseCurrencyDefinition* currency)
{
    _targetPlayer = playerNumber;
    SetWalletAndCurrency(_gameStateController->World()->GetPlayerByItsNumber(playerNumber)->Wallet(), currency);
}

void IngameTopUIController::SetCurrencyDefinition(const vexa::ABaseCurrencyDefinition* currency)
{
    SetWalletAndCurrency(MainCurrencyController->Wallet(), currency);
}

void IngameTopUIController::SetWallet(vexa::Wallet* wallet)
{
    SetWalletAndCurrency(wallet, MainCurrencyController->CurrencyDefinition());
}

void IngameTopUIController::SetWalletAndCurrency(vexa::Wallet* wallet, const vexa::ABaseCurrencyDefinition* currency)
{
    MainCurrencyController->SetWalletAndCurrency(wallet, currency);
    if (MainCurrencyChunksManager)
        MainCurrencyChunksManager->SetWalletAndCurrency(wallet, currency);
    UpdateIncome();
}

void IngameTopUIController::Describe(engine::TypeDescription<IngameTopUIController>& type)
{
    type.Extends<ParentViewBehaviour>();
    type.Field("MainCurrencyController", &IngameTopUIController::MainCurrencyController);
    type.Field("MainCurrencyChunksManager", &IngameTopUIController::MainCurrencyChunksManager);
    type.Field("Score", &IngameTopUIController::_score);
    type.Field("Income", &IngameTopUIController::_income);
    type.Field("Turn", &IngameTopUIController::_turn);
}

// --- The button ---

void SkipAnimationButtonController::OnCreated()
{
    if (auto* button = GetSceneObject().GetComponent<engine::Button>())
        button->OnClick.Add(this, &SkipAnimationButtonController::HandleClick);
}

void SkipAnimationButtonController::HandleClick()
{
    if (auto* bus = vexa::AGameStateController::MapEventAggregator())
        bus->Trigger(vexa::SkipAnimationEvent());
}

} // namespace skarn
