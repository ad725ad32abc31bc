#include "hexmap/world/AGameWorld.h"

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
    const auto [at, isNew] = _entityIndex.emplace(entity.EntityID(), _entities.size());
    if (isNew)
        _entities.emplace_back(&entity);
    else
        _entities[at->second] = &entity;
}

void AGameWorldBase::LinkOwnedEntities()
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
