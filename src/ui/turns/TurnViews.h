#pragma once

#include "foundation/sequencing/TweenSequenceAction.h"
#include "hexmap/turns/AGameStateController.h"
#include "money/displays/CurrencyControllers.h"
#include "money/flyins/WalletChunks.h"
#include "view/screens/ParentViewBehaviour.h"

namespace engine
{
class CanvasGroup;
class Label;
} // namespace engine
namespace vexa
{
class SingleIntParam;
}

namespace skarn
{

/// Announces a turn and what it brings. A banner opens from the middle, stays, and fades.
class NewTurnPopupController : public engine::Component
{
public:
    engine::Ref<engine::CanvasGroup> CanvasGroup;
    engine::Ref<vexa::SingleIntParam> TurnNumberParam;
    engine::Ref<engine::Label> IncomeText;
    // Seconds.
    float ShowDuration = 1;
    float DisplayDuration = 2;
    float HideDuration = 1;

    void Show(int turnNumber, int income);

    static void Describe(engine::TypeDescription<NewTurnPopupController>& type);

private:
    void OnCreated() override;
    void StartAnimation();
    engine::TweenHandle GetShowSequence();

    std::shared_ptr<vexa::TweenSequenceAction> _sequenceAction;
};

/// The bar over a map with units and cities: money, what each turn brings, and the turn.
class IngameTopUIController : public vexa::ParentViewBehaviour
{
public:
    engine::Ref<CurrencyController> MainCurrencyController;
    engine::Ref<WalletChunksManager> MainCurrencyChunksManager;

    void Initialize(vexa::AGameStateController& gameStateController);
    void SetTargetPlayer(int playerNumber);
    void SetTargetPlayerAndCurrency(int playerNumber, const vexa::ABaseCurrencyDefinition* currency);
    void SetCurrencyDefinition(const vexa::ABaseCurrencyDefinition* currency);
    void SetWallet(vexa::Wallet* wallet);
    void SetWalletAndCurrency(vexa::Wallet* wallet, const vexa::ABaseCurrencyDefinition* currency);

    static void Describe(engine::TypeDescription<IngameTopUIController>& type);

protected:
    void OnStarted() override;

private:
    void OnTurnChanged(const int&, const int&) { UpdateTurn(); }
    void OnIncomeChanged(const vexa::PerTurnIncomeChangedEvent&) { UpdateIncome(); }
    void UpdateTurn();
    void UpdateIncome();

    engine::Ref<engine::Label> _score;
    engine::Ref<engine::Label> _income;
    engine::Ref<engine::Label> _turn;
    engine::Ref<vexa::AGameStateController> _gameStateController;
    int _targetPlayer = 0;
};

/// The button beside it brings what plays on the map to a quick end.
class SkipAnimationButtonController : public engine::Component
{
public:
    static void Describe(engine::TypeDescription<SkipAnimationButtonController>&) {}

private:
    void OnCreated() override;
    void HandleClick();
};

} // namespace skarn
