#pragma once

#include "engine/object/Component.h"
#include "hexmap/events/MapEvents.h"

namespace vexa
{

class AGameStateController;
class ABasePlayer;
class IGameWorldState;
class IOwnerEntity;

/// Something of a player's that may still act in this turn.
class IActorEntity
{
public:
    virtual ~IActorEntity() = default;
    virtual bool UpdateActionAvailable(IGameWorldState& world) = 0;
    virtual bool IsSelected() const = 0;
    virtual void Select() = 0;
};

/// Beside the turn loop: knows what the player at this screen can still act with, and selects one after the other.
class ActorManager : public engine::Component
{
public:
    /// Counts anew, tells everyone, and gives the number.
    int UpdateActors();
    virtual int UpdateActors(const IOwnerEntity& owner);
    /// False for one that is gone or selected.
    bool SelectAtIndex(std::size_t index);

private:
    void OnCreated() override;
    void OnDestroyed() override;
    void HandlePlayerChanged(int playerNumber);
    void Register();
    void Unregister();
    void Collect(const IOwnerEntity& owner);
    void OnLocalPlayerActionCompleteEvent(const LocalPlayerUpdateActionsEvent&) { UpdateActors(); }
    void OnSelectNextActorEvent(const SelectNextActorEvent&);

    std::vector<engine::Ref<IActorEntity>> _availableActors;
    engine::Ref<AGameStateController> _gameStateController;
    std::size_t _currentIndex = 0;
    bool _registered = false;
};

} // namespace vexa
