#pragma once

#include "hexmap/brains/CityTaskBrain.h"
#include "hexmap/brains/UnitTaskBrain.h"

namespace vexa
{

/// A computer player. Its turn is a routine that ends the turn when it is over.
class AComputerAIBrain : public PlayerBrain
{
public:
    ~AComputerAIBrain() override;
    bool IsLocalPlayer() const override { return false; }
    void Play(AGameStateController& controller, int playerNumber,
              std::shared_ptr<engine::Random> customRandom = nullptr) override;
    void Stop() override;

protected:
    virtual void StartPlaying();
    virtual engine::Routine PlayTurn() = 0;

private:
    engine::Routine PlayAndEndTurn();
    engine::RoutineHandle _turn;
};

/// Its units hold their ground: each strikes once when an enemy is in reach.
class BasicDefensiveAIBrain : public AComputerAIBrain
{
protected:
    engine::Routine PlayTurn() override;
    virtual engine::Routine CommandUnit(engine::Ref<ABaseUnit> unit);

private:
    /// Its own for all its turns, whatever they are played with.
    engine::Random _random;
};

/// Buys research and what its cities need, builds a unit in each, and commands every unit.
class AStrategicAIBrain : public AComputerAIBrain
{
public:
    // Without one of these it leaves that part out.
    engine::Ref<BasicResearchTaskBrain> ResearchTaskBrain;
    engine::Ref<BasicCityTaskBrain> CityTaskBrain;
    /// In turns of movement.
    float UnitDecisionRadius = 2;

    static void Describe(engine::TypeDescription<AStrategicAIBrain>& type);

protected:
    engine::Routine PlayTurn() override;
    virtual bool WouldBuild(const Player& player, const BaseUnitPreset& unitPreset) const = 0;
    virtual engine::Routine CommandUnit(engine::Ref<ABaseUnit> unit) = 0;

private:
    engine::Routine BuildUnit(engine::Ref<BaseCity> city);
};

/// Builds what it can pay, and leaves its units to a brain of their own.
class NaiveAIBrain : public AStrategicAIBrain
{
public:
    /// Without one they stand still.
    engine::Ref<BasicUnitTaskBrain> UnitTaskBrain;

    static void Describe(engine::TypeDescription<NaiveAIBrain>& type);

protected:
    bool WouldBuild(const Player& player, const BaseUnitPreset& unitPreset) const override;
    engine::Routine CommandUnit(engine::Ref<ABaseUnit> unit) override;
};

/// Asks for units whatever they cost: the game may give it credit. Its own units press on, whatever happens at home.
class AdvancedAIBrain : public AStrategicAIBrain
{
protected:
    bool WouldBuild(const Player&, const BaseUnitPreset&) const override { return true; }
    engine::Routine CommandUnit(engine::Ref<ABaseUnit> unit) override;

private:
    /// They strike at random, and nobody raises their level.
    class Units : public BasicUnitTaskBrain
    {
    protected:
        bool RaisesLevels() const override { return false; }
    } _units;
};

/// A person who can leave turns to the computer.
class HumanWithNaiveAIAutoplayBrain : public NaiveAIBrain
{
public:
    bool IsLocalPlayer() const override { return true; }
    bool Autoplay() const { return _autoplay; }
    /// Switched on in the player's turn, the computer plays what is left of it.
    void SetAutoplay(bool state);
    void PlayTurnWithAI();
    void Stop() override;

protected:
    void StartPlaying() override;

private:
    void HandleEndTurnClickedEvent(const EndTurnClickedEvent&) { EndTurn(); }
    bool _autoplay = false;
};

} // namespace vexa
