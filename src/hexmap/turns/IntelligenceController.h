#pragma once

#include "hexmap/turns/AGameStateController.h"

#include <map>

namespace vexa
{

/// Hands each turn to the brain of the player whose turn it is. A level calls these from the turn loop's callbacks.
class IIntelligenceController
{
public:
    virtual ~IIntelligenceController() = default;
    virtual void OnPlayerChanged(int playerNumber) = 0;
    virtual void OnTurnEnded(AGameStateController& controller, int playerNumber) = 0;
    virtual void OnNextTurnStarted(AGameStateController& controller, int playerNumber) = 0;
};

/// With a brain of its own for every player. A local player finds the camera as it was left.
class IntelligenceController : public IIntelligenceController
{
public:
    /// For a world's list of players.
    template <class Players>
    explicit IntelligenceController(const Players& players)
    {
        for (const auto& player : players)
            AddBrainOf(*player);
    }

    /// Throws when the player has no brain.
    void OnPlayerChanged(int playerNumber) override;
    void OnTurnEnded(AGameStateController& controller, int playerNumber) override;
    void OnNextTurnStarted(AGameStateController& controller, int playerNumber) override;

    const std::shared_ptr<PlayerBrain>& ActiveBrain() const { return _activeBrain; }

private:
    void AddBrainOf(const ABasePlayer& player) { _brains[player.PlayerNumber()] = player.GetBrainInstance(); }

    std::map<int, std::shared_ptr<PlayerBrain>> _brains;
    std::shared_ptr<PlayerBrain> _activeBrain;
};

} // namespace vexa
