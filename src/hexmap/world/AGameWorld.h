#pragma once

#include "hexmap/world/IGameWorld.h"

#include <stdexcept>
#include <unordered_map>

namespace vexa
{

/// The part of a world that does not depend on its kinds of cells and players: who has which number.
class AGameWorldBase : public engine::Component, public IGameWorld, public IEntityIDProvider
{
public:
    engine::Ref<IMapEventAggregator> MapEventAggregator;
    engine::Ref<IMapSequencer> MapSequencer;

    IMapEventAggregator* GetMapEventAggregator() const override { return MapEventAggregator.Get(); }
    IMapSequencer* GetMapSequencer() const override { return MapSequencer.Get(); }

    /// Null when no entity has this number.
    IUniqueEntity* GetEntity(std::int32_t entityID) const;
    template <class T>
    T* GetEntity(std::int32_t entityID) const
    {
        return dynamic_cast<T*>(GetEntity(entityID));
    }
    /// Takes the place of an earlier one with its number.
    void RegisterEntity(IUniqueEntity& entity);

    std::vector<ABaseUnit*> Units() const override;

    /// Those of its map. Null when there is none with this id.
    const std::vector<engine::Ref<ABaseCurrencyDefinition>>& WorldCurrencies() const
    {
        return MapData()->MapCurrencies();
    }
    ABaseCurrencyDefinition* GetWorldCurrency(const std::string& uniqueID) const;
    /// Those that are not defeated.
    int GetNumberOfActivePlayers() const;

    /// Builds something in play: the object with its look is on the cell, belongs to the owner, if any, and knows it.
    virtual std::shared_ptr<IBuildableMapObject> CreateNewBuildableMapObject(const ABuildablePreset& preset,
                                                                             AHexagonCell& cell, IOwnerEntity* owner,
                                                                             Direction direction) = 0;

protected:
    void OnCreated() override;
    void OnDestroyed() override;
    /// Links owned entities to their owners, by the ids in the owners' records.
    void LinkOwnedObjects();
    /// Tells all entities that the world is awake, then that they are on the map.
    void TellEntitiesAwake();
    void ClearEntities()
    {
        _units.clear();
        _entities.clear();
        _entityIndex.clear();
    }

private:
    void ResetSearchTags();

    /// In the order of registering, and where each number is.
    std::vector<engine::Ref<IUniqueEntity>> _entities;
    std::unordered_map<std::int32_t, std::size_t> _entityIndex;
    std::vector<engine::Ref<ABaseUnit>> _units;
};

/// A world of cells of class TCell and players of class TPlayer.
template <class TCell, class TPlayer>
class AGameWorld : public AGameWorldBase
{
public:
    const std::vector<TCell*>& Cells() const { return _cells; }
    const std::vector<engine::Ref<TPlayer>>& Players() const { return _players; }
    TPlayer* GetPlayerByItsNumber(int playerNumber) const override
    {
        for (const auto& player : _players)
            if (player && player->PlayerNumber() == playerNumber)
                return player.Get();
        return nullptr;
    }
    TPlayer* CurrentPlayer() const { return GetPlayerByItsNumber(CurrentPlayerNumber()); }

    /// Null when there is no cell.
    TCell* GetCell(Position2D position) const
    {
        const auto at = _cellDictionary.find(PositionToLongHash(position));
        return at == _cellDictionary.end() ? nullptr : at->second;
    }

    void AddPlayer(TPlayer* player)
    {
        if (!player || !player->IsAlive())
            return;
        _players.emplace_back(player);
        RegisterEntity(*player);
    }
    virtual void AddCell(TCell& cell)
    {
        if (!_cellDictionary.emplace(PositionToLongHash(cell.OffsetCoord()), &cell).second)
            throw std::invalid_argument("There is a cell at " + cell.OffsetCoord().ToString() + " already");
        _cells.push_back(&cell);
    }
    /// Forgets cells, players and entities; their scene objects are the caller's business.
    virtual void UnloadWorld()
    {
        _cellDictionary.clear();
        _cells.clear();
        _players.clear();
        ClearEntities();
    }

protected:
    std::vector<ABaseCell*> AllCells() const override { return {_cells.begin(), _cells.end()}; }
    std::vector<ABasePlayer*> AllPlayers() const override
    {
        std::vector<ABasePlayer*> players;
        for (const auto& player : _players)
            if (player)
                players.push_back(player.Get());
        return players;
    }

private:
    std::vector<TCell*> _cells;
    std::vector<engine::Ref<TPlayer>> _players;
    std::unordered_map<std::uint64_t, TCell*> _cellDictionary;
};

} // namespace vexa
