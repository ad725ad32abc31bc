#pragma once

#include "hexmap/brains/CityTaskBrain.h"
#include "hexmap/brains/UnitTaskBrain.h"

namespace vexa
{

/// A computer player is at it: nothing is marked.
class AITurnState : public AGameState
{
public:
    using AGameState::AGameState;
    void OnStateEnter() override;
};

/// A computer player: buys research and what its cities need, builds a unit in each, and commands every unit.
class NaiveAIBrain : public PlayerBrain
{
public:
    // Without one of these it leaves that part out.
    engine::Ref<BasicResearchTaskBrain> ResearchTaskBrain;
    engine::Ref<BasicCityTaskBrain> CityTaskBrain;
    engine::Ref<BasicUnitTaskBrain> UnitTaskBrain;
    /// In turns of movement.
    float UnitDecisionRadius = 2;

    ~NaiveAIBrain() override;
    bool IsLocalPlayer() const override { return false; }
    void Play(AGameStateController& controller, int playerNumber,
              std::shared_ptr<engine::Random> customRandom = nullptr) override;
    void Stop() override;

    static void Describe(engine::TypeDescription<NaiveAIBrain>& type);

protected:
    virtual void StartPlaying();

private:
    engine::Routine PlayTurn();
    engine::Routine BuildUnit(engine::Ref<BaseCity> city);
    engine::RoutineHandle _turn;
};

/// A person who can leave turns to the computer.
class HumanWithNaiveAIAutoplayBrain : public NaiveAIBrain
{
public:
    bool IsLocalPlayer() const override { return true; }
    bool Autoplay() const { return _autoplay; }
    /// Switched on in the player's turn, the computer plays what is left of it.
    void SetAutoplay(bool state);
    void PlayTurnWithAI() { NaiveAIBrain::StartPlaying(); }
    void Stop() override;

protected:
    void StartPlaying() override;

private:
    void HandleEndTurnClickedEvent(const EndTurnClickedEvent&) { EndTurn(); }
    bool _autoplay = false;
};

} // namespace vexa
