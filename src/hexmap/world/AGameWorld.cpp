#include "hexmap/world/AGameWorld.h"

#include "hexmap/units/ABaseUnit.h"

#include <algorithm>

namespace vexa
{

void AGameWorldBase::OnCreated()
{
    ABaseCell::OnSearchTagOverflow().Add(this, &AGameWorldBase::ResetSearchTags);
}

void AGameWorldBase::OnDestroyed()
{
    ABaseCell::OnSearchTagOverflow().Remove(this, &AGameWorldBase::ResetSearchTags);
}

void AGameWorldBase::ResetSearchTags()
{
    ABaseCell::ResetSearchTags(AllCells());
}

IUniqueEntity* AGameWorldBase::GetEntity(std::int32_t entityID) const
{
    const auto at = _entityIndex.find(entityID);
    return at == _entityIndex.end() ? nullptr : _entities[at->second].Get();
}

void AGameWorldBase::RegisterEntity(IUniqueEntity& entity)
{
    // A building that took another record has that one's number now.
    std::ranges::replace(_entities, engine::Ref<IUniqueEntity>(&entity), engine::Ref<IUniqueEntity>());
    const auto [at, isNew] = _entityIndex.emplace(entity.EntityID(), _entities.size());
    if (isNew)
        _entities.emplace_back(&entity);
    else
        _entities[at->second] = &entity;
    if (auto* unit = dynamic_cast<ABaseUnit*>(&entity))
    {
        std::erase_if(_units, [&](const auto& each) { return !each || each == unit; });
        _units.emplace_back(unit);
    }
}

std::vector<ABaseUnit*> AGameWorldBase::Units() const
{
    std::vector<ABaseUnit*> units;
    for (const auto& unit : _units)
        if (unit)
            units.push_back(unit.Get());
    return units;
}

ABaseCurrencyDefinition* AGameWorldBase::GetWorldCurrency(const std::string& uniqueID) const
{
    const auto& currencies = WorldCurrencies();
    const auto at =
        std::ranges::find_if(currencies, [&](const auto& each) { return each && each->UniqueID == uniqueID; });
    return at == currencies.end() ? nullptr : at->Get();
}

int AGameWorldBase::GetNumberOfActivePlayers() const
{
    const auto players = AllPlayers();
    return static_cast<int>(
        std::ranges::count_if(players, [](const ABasePlayer* player) { return !player->BaseData()->IsDefeated; }));
}

void AGameWorldBase::LinkOwnedObjects()
{
    const auto entities = _entities;
    for (const auto& entity : entities)
        if (auto* owner = dynamic_cast<IOwnerEntity*>(entity.Get()))
        {
            const std::vector<std::int32_t> owned = owner->OwnedEntityIDs();
            for (const std::int32_t ownedID : owned)
                if (auto* each = GetEntity<IOwnedEntity>(ownedID))
                    owner->RegisterOwnedEntity(*each, false);
        }
}

void AGameWorldBase::TellEntitiesAwake()
{
    const auto entities = _entities;
    for (const auto& entity : entities)
        if (auto* listener = dynamic_cast<IOnWorldAwake*>(entity.Get()))
            listener->OnWorldAwake(*this);
    for (const auto& entity : entities)
        if (auto* listener = dynamic_cast<IAddedToMapListener*>(entity.Get()))
            listener->OnAddedToMap(*this);
}

} // namespace vexa
