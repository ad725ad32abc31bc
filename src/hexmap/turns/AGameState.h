#pragma once

#include "engine/base/Object.h"

#include <memory>

namespace vexa
{

class ABaseCell;
class ABaseUnit;
class AGameStateController;

/// What a tap on the map means at the moment. The turn loop has one state at a time; writing another one ends it, which
/// may happen inside any of these calls. What a state listens to ends with it.
class AGameState : public engine::Object
{
public:
    explicit AGameState(AGameStateController& controller) : GameStateController(controller) {}
    virtual void OnStateEnter() {}
    virtual void OnStateExit() {}
    virtual void OnCellClicked(ABaseCell& cell) {}
    virtual void OnUnitClicked(ABaseUnit* unit) {}
    virtual void OnCellHighlighted(ABaseCell& cell);
    virtual void OnCellDehighlighted(ABaseCell& cell);

    /// What is selected; null when nothing is. A state that has a target gives a fresh state for the same one.
    virtual engine::Object* Target() const { return nullptr; }
    virtual std::shared_ptr<AGameState> SelectAgain() const { return nullptr; }

protected:
    AGameStateController& GameStateController;
};

/// The player may act: a tap selects a cell or a unit.
class WaitingForInputState : public AGameState
{
public:
    using AGameState::AGameState;
    void OnCellClicked(ABaseCell& cell) override;
    void OnUnitClicked(ABaseUnit* unit) override;
};

/// A computer player is at it: nothing is marked.
class AITurnState : public AGameState
{
public:
    using AGameState::AGameState;
    void OnStateEnter() override;
};

/// Between two turns: taps do nothing.
class TurnChangingState : public AGameState
{
public:
    using AGameState::AGameState;
};

class GameOverState : public AGameState
{
public:
    using AGameState::AGameState;
};

/// Something that the player began is still going on.
class WaitingForActionToEndState : public AGameState
{
public:
    using AGameState::AGameState;
};

} // namespace vexa
