#pragma once

#include "engine/base/Random.h"
#include "engine/content/Asset.h"
#include "hexmap/events/MapEvents.h"

#include <memory>

namespace vexa
{

/// Plays the turns of one player. The designer's asset is copied for each player.
class PlayerBrain : public engine::Asset
{
public:
    /// Is a person at this device the player?
    virtual bool IsLocalPlayer() const = 0;
    /// Begins a turn. Without a random source the brain makes its own.
    virtual void Play(AGameStateController& controller, int playerNumber,
                      std::shared_ptr<engine::Random> customRandom = nullptr);
    virtual void Stop();
    /// Stops, then tells the turn loop.
    virtual void EndTurn();

    bool IsPlaying() const { return _isPlaying; }
    /// -1 while idle.
    int PlayerNumber() const { return _playerNumber; }

    static void Describe(engine::TypeDescription<PlayerBrain>&) {}

protected:
    /// Null while idle.
    AGameStateController* GameStateController() const { return _gameStateController.Get(); }
    IMapEventAggregator* Bus() const;
    const std::shared_ptr<engine::Random>& CustomRandom() const { return _customRandom; }

private:
    engine::Ref<AGameStateController> _gameStateController;
    std::shared_ptr<engine::Random> _customRandom;
    int _playerNumber = -1;
    bool _isPlaying = false;
};

/// A person: the turn waits for input until the end-turn button is pressed.
class HumanAIBrain : public PlayerBrain
{
public:
    bool IsLocalPlayer() const override { return true; }
    void Play(AGameStateController& controller, int playerNumber,
              std::shared_ptr<engine::Random> customRandom = nullptr) override;
    void Stop() override;

protected:
    /// Shows the map through the player's eyes, unless everything is shown, and waits for input.
    virtual void StartPlaying(AGameStateController& controller, int playerNumber);

private:
    void HandleEndTurnClickedEvent(const EndTurnClickedEvent&) { EndTurn(); }
};

/// The person of the hex game: the first turn begins with a look at the player's city.
class HexHumanAIBrain : public HumanAIBrain
{
protected:
    void StartPlaying(AGameStateController& controller, int playerNumber) override;

private:
    bool _revealAnimationPlayed = false;
};

} // namespace vexa
