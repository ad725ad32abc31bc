#include "hexmap/turns/ActorManager.h"

#include "hexmap/actions/MapActions.h"
#include "hexmap/turns/AGameStateController.h"

namespace vexa
{

void ActorManager::OnCreated()
{
    _gameStateController = GetSceneObject().GetComponent<AGameStateController>();
    if (_gameStateController)
        _gameStateController->OnNextTurnStarted.Add(this, &ActorManager::HandlePlayerChanged);
}

void ActorManager::OnDestroyed()
{
    Unregister();
    if (_gameStateController)
        _gameStateController->OnNextTurnStarted.Remove(this, &ActorManager::HandlePlayerChanged);
    _gameStateController = nullptr;
}

void ActorManager::HandlePlayerChanged(int playerNumber)
{
    const ABasePlayer* player = _gameStateController->World()->GetPlayerByItsNumber(playerNumber);
    // Also when the same player goes on: its actors are fresh.
    Unregister();
    if (player && player->IsLocalPlayer())
        Register();
}

void ActorManager::Register()
{
    if (auto* bus = AGameStateController::MapEventAggregator())
    {
        bus->Register(this, &ActorManager::OnLocalPlayerActionCompleteEvent);
        bus->Register(this, &ActorManager::OnSelectNextActorEvent);
    }
    _currentIndex = 0;
    _registered = true;
    UpdateActors();
}

void ActorManager::Unregister()
{
    if (!_registered)
        return;
    if (auto* bus = AGameStateController::MapEventAggregator())
    {
        bus->Unregister(this, &ActorManager::OnLocalPlayerActionCompleteEvent);
        bus->Unregister(this, &ActorManager::OnSelectNextActorEvent);
    }
    _registered = false;
    _availableActors.clear();
}

int ActorManager::UpdateActors()
{
    const ABasePlayer* player = _gameStateController ? _gameStateController->World()->CurrentPlayer() : nullptr;
    return player ? UpdateActors(*player) : 0;
}

int ActorManager::UpdateActors(const IOwnerEntity& owner)
{
    _availableActors.clear();
    Collect(owner);
    const int count = static_cast<int>(_availableActors.size());
    if (auto* bus = AGameStateController::MapEventAggregator())
        bus->Trigger(ActorsChangedEvent(count));
    return count;
}

void ActorManager::Collect(const IOwnerEntity& owner)
{
    ExecuteOnOwnedEntitiesOfType<IActorEntity>(owner,
                                               [this](IActorEntity& actor)
                                               {
                                                   if (actor.UpdateActionAvailable(*_gameStateController->World()))
                                                       _availableActors.emplace_back(&actor);
                                               });
}

void ActorManager::OnSelectNextActorEvent(const SelectNextActorEvent&)
{
    for (std::size_t tries = _availableActors.size(); tries > 0; --tries)
    {
        if (_currentIndex >= _availableActors.size())
            _currentIndex = 0;
        if (SelectAtIndex(_currentIndex))
            return;
        ++_currentIndex;
    }
}

bool ActorManager::SelectAtIndex(std::size_t index)
{
    IActorEntity* actor = index < _availableActors.size() ? _availableActors[index].Get() : nullptr;
    if (!actor || actor->IsSelected())
        return false;
    actor->Select();
    auto* mapObject = dynamic_cast<IMapObject*>(actor);
    auto* sequencer = AGameStateController::MapSequencer();
    if (mapObject && sequencer)
        sequencer->AppendMapEvent(MoveCameraSAction::To(*mapObject));
    ++_currentIndex;
    return true;
}

} // namespace vexa
