#pragma once

#include "foundation/values/TrackedValue.h"
#include "hexmap/cells/ABaseCell.h"
#include "hexmap/entities/Buildables.h"
#include "hexmap/players/ABasePlayer.h"

namespace vexa
{

/// What a level's map is built from.
class IMapData
{
public:
    virtual ~IMapData() = default;
    virtual const std::vector<engine::Ref<ABaseCurrencyDefinition>>& MapCurrencies() const = 0;
    virtual RevealedAreaPersistentData* GetRevealedAreaPersistentData() const = 0;
};

/// What the things on the map need of it, as a service.
class IGameWorldState
{
public:
    virtual ~IGameWorldState() = default;

    std::vector<ABaseCell*> Cells() const { return AllCells(); }
    std::vector<ABasePlayer*> Players() const { return AllPlayers(); }
    /// Those on cells and in transports, in the order in which they came.
    virtual std::vector<ABaseUnit*> Units() const = 0;
    /// Null before the world is loaded.
    virtual IMapData* MapData() const = 0;
    virtual IMapEventAggregator* GetMapEventAggregator() const = 0;
    virtual IMapSequencer* GetMapSequencer() const = 0;
    int TurnNumber() const { return TrackedTurnNumber().Value(); }
    virtual ITrackedValue<int>& TrackedTurnNumber() const = 0;
    virtual int CurrentPlayerNumber() const = 0;
    ABasePlayer* CurrentPlayer() const { return GetPlayerByItsNumber(CurrentPlayerNumber()); }
    /// Null when there is none.
    virtual ABasePlayer* GetPlayerByItsNumber(int playerNumber) const = 0;
    /// The player through whose eyes the map is shown; below 0 everything is.
    virtual int Observer() const = 0;

protected:
    // A world has lists of its own classes under the plain names.
    virtual std::vector<ABaseCell*> AllCells() const = 0;
    virtual std::vector<ABasePlayer*> AllPlayers() const = 0;
};

/// What the turn loop needs besides.
class IGameWorld : public IGameWorldState
{
public:
    void SetTurnNumber(int turn) { TrackedTurnNumber().SetValue(turn); }
    virtual void SetObserver(int playerNumber) = 0;

    /// What it is built from is up to the world; an error when something is missing.
    virtual void LoadWorld(const std::vector<engine::Value>& arguments) = 0;
    virtual void SaveWorld() = 0;
};

} // namespace vexa
