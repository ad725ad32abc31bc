#pragma once

#include "economy/Wallet.h"
#include "engine/object/Component.h"
#include "hexmap/events/MapEvents.h"

namespace vexa
{

class AGameStateController;
class Player;

/// Beside the turn loop: how many researches the player at this screen can buy now.
class AvailableResearchManager : public engine::Component
{
public:
    int AvailableResearchCount() const { return _availableResearchCount; }
    /// Tells everyone when the number changed, or anyway.
    virtual int UpdateAvailableResearch(bool forceUpdate);

private:
    void OnCreated() override;
    void OnDestroyed() override;
    void HandleNextTurnStarted(int playerNumber);
    void Register(Player& player);
    void Unregister();
    void HandleCurrencyChange(ACurrencyPocket&, const engine::Value&) { UpdateAvailableResearch(false); }
    void HandleResearchUnlocked(const ResearchUnlockedEvent&) { UpdateAvailableResearch(false); }

    engine::Ref<AGameStateController> _gameStateController;
    /// The one that it listens to, whoever's turn it is by now.
    engine::Ref<Player> _player;
    int _availableResearchCount = 0;
};

} // namespace vexa
