#pragma once

#include "foundation/values/TrackedValue.h"
#include "hexmap/cells/ABaseCell.h"
#include "hexmap/entities/Buildables.h"
#include "hexmap/players/ABasePlayer.h"

namespace vexa
{

/// What the turn loop needs of a world.
class IGameWorld
{
public:
    virtual ~IGameWorld() = default;

    virtual int TurnNumber() const = 0;
    virtual void SetTurnNumber(int turn) = 0;
    virtual ITrackedValue<int>& TrackedTurnNumber() = 0;
    virtual int CurrentPlayerNumber() const = 0;
    virtual ABasePlayer* GetPlayerByItsNumber(int playerNumber) const = 0;
    /// Shows the map through the eyes of this player; below 0 shows everything.
    virtual void SetObserver(int playerNumber) = 0;
    virtual int Observer() const = 0;

    /// What it is built from is up to the world; an error when something is missing.
    virtual void LoadWorld(const std::vector<engine::Value>& arguments) = 0;
    virtual void SaveWorld() = 0;
};

/// What the things on the map need of it, as a service.
class IGameWorldState
{
public:
    virtual ~IGameWorldState() = default;

    virtual std::vector<ABaseCell*> AllCells() const = 0;
    virtual std::vector<ABasePlayer*> AllPlayers() const = 0;
    virtual IMapEventAggregator* GetMapEventAggregator() const = 0;
    virtual IMapSequencer* GetMapSequencer() const = 0;
    virtual int TurnNumber() const = 0;
    virtual ITrackedValue<int>& TrackedTurnNumber() = 0;
    virtual int CurrentPlayerNumber() const = 0;
    virtual ABasePlayer* CurrentPlayer() const = 0;
    virtual ABasePlayer* GetPlayerByItsNumber(int playerNumber) const = 0;
    virtual int Observer() const = 0;
};

} // namespace vexa
