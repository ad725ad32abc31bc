#pragma once

#include "hexmap/events/MapSequencer.h"
#include "hexmap/turns/AGameState.h"
#include "hexmap/world/IGameWorld.h"

namespace vexa
{

/// Drives a level turn by turn: starts the game, ends a turn, starts the next one, and hands taps to the present state.
/// A game derives from it and says what happens at each step; a step that takes several frames sets its busy flag
/// (StartingGame, StartingNextTurn, EndingTurn) until it is done.
class AGameStateController : public engine::Component
{
public:
    engine::Event<> OnGameEnded;
    // With the number of the player.
    engine::Event<int> OnTurnEnded;
    engine::Event<int> OnNextTurnStarted;
    engine::Event<int> OnPlayerChanged;

    bool StartingGame = false;
    bool StartingNextTurn = false;
    bool EndingTurn = false;

    virtual IGameWorld* World() const = 0;
    /// Of the level; null when there is none.
    static IMapEventAggregator* MapEventAggregator();
    static IMapSequencer* MapSequencer();

    void InitializeGame();
    /// Whoever's turn it is.
    void EndTurn(int playerNumber) { HandleEndTurnEvent(EndTurnEvent(playerNumber)); }
    bool TurnEnding() const { return _turnEnding; }
    bool GameEnded() const { return _gameEnded; }
    /// Ends the present state without another.
    void Reset();

    const std::shared_ptr<AGameState>& GameState() const { return _gameState; }
    /// The old state exits, the new one enters, and everyone hears of it. The same state may be set again.
    void SetGameState(std::shared_ptr<AGameState> state);
    template <class T, class... Args>
    void SetNewGameState(Args&&... args)
    {
        SetGameState(std::make_shared<T>(*this, std::forward<Args>(args)...));
    }
    template <class T>
    bool IsInState() const
    {
        return dynamic_cast<const T*>(_gameState.get()) != nullptr;
    }
    /// Enters a selection again, for what has changed about it.
    void UpdateSelectionState();

    /// False: the pause window comes up instead.
    virtual bool OnBackKeyPressed() = 0;
    virtual int GetTotalIncomePerTurn(int playerNumber) const = 0;
    /// May the unit take the city that it stands in? Never in a game without cities.
    virtual bool CanCaptureCity(const ABaseUnit& unit) const { return false; }

protected:
    // Steps of the game, for derived classes.

    virtual void StartGame() = 0;
    virtual void StartNextTurn() = 0;
    /// Makes the next player the world's current one and gives its number.
    virtual int SelectNextPlayer() = 0;
    virtual void EndTurn() = 0;
    /// True ends the game.
    virtual bool CheckEndGame() = 0;
    virtual void OnGameOver();

    virtual void HandleSelectCellEvent(const SelectCellEvent& event);
    virtual void HandleSelectUnitEvent(const SelectUnitEvent& event);
    virtual void HandleSelectUnitOnCellEvent(const SelectUnitOnCellEvent& event);

    void OnStarted() override;
    void OnDestroyed() override;

private:
    void CellHighlightedHandler(const CellHighlightedEvent& event);
    void CellDehighlightedHandler(const CellDehighlightedEvent& event);
    void HandleDeselectAllEvent(const DeselectAllEvent& event);
    void HandleUpdateSelectionEvent(const UpdateSelectionEvent& event);
    void HandleEndTurnEvent(const EndTurnEvent& event);
    /// Calls for every handler of the loop.
    template <class Call>
    void ForEachHandler(Call call);

    engine::Routine StartGameRoutine();
    engine::Routine EndTurnRoutine();
    engine::Routine NextTurnRoutine();

    std::shared_ptr<AGameState> _gameState;
    bool _turnEnding = false;
    bool _gameEnded = false;
};

} // namespace vexa
