#include "hexmap/turns/AGameStateController.h"

#include "core/AGame.h"

namespace vexa
{

IMapEventAggregator* AGameStateController::MapEventAggregator()
{
    return AGame::Service<IMapEventAggregator>();
}

IMapSequencer* AGameStateController::MapSequencer()
{
    return AGame::Service<IMapSequencer>();
}

// --- Handlers ---

template <class Call>
void AGameStateController::ForEachHandler(Call call)
{
    call(&AGameStateController::CellHighlightedHandler);
    call(&AGameStateController::CellDehighlightedHandler);
    call(&AGameStateController::HandleSelectCellEvent);
    call(&AGameStateController::HandleSelectUnitEvent);
    call(&AGameStateController::HandleSelectUnitOnCellEvent);
    call(&AGameStateController::HandleDeselectAllEvent);
    call(&AGameStateController::HandleUpdateSelectionEvent);
    call(&AGameStateController::HandleEndTurnEvent);
}

void AGameStateController::OnStarted()
{
    if (auto* bus = MapEventAggregator())
        ForEachHandler([&](auto handler) { bus->Register(this, handler); });
}

void AGameStateController::OnDestroyed()
{
    // A state may have changed more than the level: the speed of the game, the pitch of its sounds.
    Reset();
    if (auto* bus = MapEventAggregator())
        ForEachHandler([&](auto handler) { bus->Unregister(this, handler); });
}

// A state may replace itself while it handles something: it is held until it has done.

void AGameStateController::HandleSelectCellEvent(const SelectCellEvent& event)
{
    if (const auto state = _gameState)
        state->OnCellClicked(*event.Cell);
}

void AGameStateController::HandleSelectUnitEvent(const SelectUnitEvent& event)
{
    if (const auto state = _gameState)
        state->OnUnitClicked(event.Unit);
}

void AGameStateController::HandleSelectUnitOnCellEvent(const SelectUnitOnCellEvent& event)
{
    const auto units = event.Cell->Units();
    if (const auto state = _gameState)
        state->OnUnitClicked(units.empty() ? nullptr : units.front());
}

void AGameStateController::CellHighlightedHandler(const CellHighlightedEvent& event)
{
    if (const auto state = _gameState)
        state->OnCellHighlighted(*event.Cell);
}

void AGameStateController::CellDehighlightedHandler(const CellDehighlightedEvent& event)
{
    if (const auto state = _gameState)
        state->OnCellDehighlighted(*event.Cell);
}

void AGameStateController::HandleDeselectAllEvent(const DeselectAllEvent&)
{
    if (_gameState && _gameState->Target())
        SetNewGameState<WaitingForInputState>();
}

void AGameStateController::HandleUpdateSelectionEvent(const UpdateSelectionEvent&)
{
    if (_gameState && _gameState->Target())
        SetGameState(_gameState->SelectAgain());
}

void AGameStateController::HandleEndTurnEvent(const EndTurnEvent&)
{
    StartRoutine(EndTurnRoutine());
}

// --- States ---

void AGameStateController::SetGameState(std::shared_ptr<AGameState> state)
{
    if (const auto old = _gameState)
        old->OnStateExit();
    _gameState = state;
    if (state)
        state->OnStateEnter();
    // The state may have handed over already, and whoever hears of it may write another one.
    const auto current = _gameState;
    if (auto* bus = MapEventAggregator())
        bus->Trigger(GameStateChangedEvent(this, current.get()));
}

void AGameStateController::UpdateSelectionState()
{
    if (_gameState && _gameState->Target())
        SetGameState(_gameState);
}

void AGameStateController::Reset()
{
    if (const auto old = std::exchange(_gameState, nullptr))
        old->OnStateExit();
    _turnEnding = false;
}

void AGameStateController::OnGameOver()
{
    SetNewGameState<GameOverState>();
    OnGameEnded.Dispatch();
}

// --- The course of the game. Without busy flags each of these runs to its end inside the call that starts it. ---

void AGameStateController::InitializeGame()
{
    StartRoutine(StartGameRoutine());
}

engine::Routine AGameStateController::StartGameRoutine()
{
    const int player = World()->CurrentPlayerNumber();
    OnPlayerChanged.Dispatch(player);
    StartGame();
    co_await engine::Until([this] { return !StartingGame; });
    StartNextTurn();
    co_await engine::Until([this] { return !StartingNextTurn; });
    OnNextTurnStarted.Dispatch(player);
}

engine::Routine AGameStateController::EndTurnRoutine()
{
    _turnEnding = true;
    EndTurn();
    co_await engine::Until([this] { return !EndingTurn; });
    OnTurnEnded.Dispatch(World()->CurrentPlayerNumber());
    _turnEnding = false;
    if (CheckEndGame())
    {
        _gameEnded = true;
        OnGameOver();
    }
    else
        StartRoutine(NextTurnRoutine());
}

engine::Routine AGameStateController::NextTurnRoutine()
{
    const int player = SelectNextPlayer();
    OnPlayerChanged.Dispatch(player);
    StartNextTurn();
    co_await engine::Until([this] { return !StartingNextTurn; });
    OnNextTurnStarted.Dispatch(player);
}

} // namespace vexa
