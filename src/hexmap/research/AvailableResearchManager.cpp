#include "hexmap/research/AvailableResearchManager.h"

#include "hexmap/research/ResearchTree.h"
#include "hexmap/turns/AGameStateController.h"

#include <algorithm>

namespace vexa
{

void AvailableResearchManager::OnCreated()
{
    _gameStateController = GetSceneObject().GetComponent<AGameStateController>();
    if (_gameStateController)
        _gameStateController->OnNextTurnStarted.Add(this, &AvailableResearchManager::HandleNextTurnStarted);
}

void AvailableResearchManager::OnDestroyed()
{
    Unregister();
    if (_gameStateController)
        _gameStateController->OnNextTurnStarted.Remove(this, &AvailableResearchManager::HandleNextTurnStarted);
    _gameStateController = nullptr;
}

void AvailableResearchManager::HandleNextTurnStarted(int playerNumber)
{
    auto& player = dynamic_cast<Player&>(*_gameStateController->World()->GetPlayerByItsNumber(playerNumber));
    Unregister();
    if (player.IsLocalPlayer())
        Register(player);
}

void AvailableResearchManager::Register(Player& player)
{
    _player = &player;
    player.Wallet()->SignalOnCurrencyChange.Add(this, &AvailableResearchManager::HandleCurrencyChange);
    if (auto* bus = AGameStateController::MapEventAggregator())
        bus->Register(this, &AvailableResearchManager::HandleResearchUnlocked);
    UpdateAvailableResearch(true);
}

void AvailableResearchManager::Unregister()
{
    if (_player)
        _player->Wallet()->SignalOnCurrencyChange.Remove(this, &AvailableResearchManager::HandleCurrencyChange);
    if (auto* bus = AGameStateController::MapEventAggregator())
        bus->Unregister(this, &AvailableResearchManager::HandleResearchUnlocked);
    _player = nullptr;
    _availableResearchCount = 0;
}

int AvailableResearchManager::UpdateAvailableResearch(bool forceUpdate)
{
    if (!_player || !_player->ResearchTree)
        return 0;
    const ResearchTree& tree = *_player->ResearchTree;
    const auto isAffordable = [&](const Research& research)
    {
        return research.IsAvailable && !research.IsUnlocked() &&
               _player->Wallet()->HasEnoughCurrency(tree.GetResearchCost(research));
    };
    const int count = static_cast<int>(std::ranges::count_if(tree.ResearchItems, isAffordable));
    if (count == _availableResearchCount && !forceUpdate)
        return count;
    _availableResearchCount = count;
    if (auto* bus = AGameStateController::MapEventAggregator())
        bus->Trigger(AvailableResearchChangedEvent(count));
    return count;
}

} // namespace vexa
