#include "hexmap/ownership/Ownership.h"

#include <algorithm>
#include <stdexcept>

namespace vexa
{

void OwnedEntityIDs::Register(std::int32_t entityID)
{
    if (!Has(entityID))
        _ids.push_back(entityID);
}

bool OwnedEntityIDs::Unregister(std::int32_t entityID)
{
    const auto at = std::ranges::find(_ids, entityID);
    if (at == _ids.end())
        return false;
    _ids.erase(at);
    return true;
}

bool OwnedEntityIDs::Has(std::int32_t entityID) const
{
    return std::ranges::find(_ids, entityID) != _ids.end();
}

IOwnerEntity* IOwnedEntity::RootOwner() const
{
    IOwnerEntity* root = Owner();
    while (auto* owned = dynamic_cast<IOwnedEntity*>(root))
    {
        IOwnerEntity* above = owned->Owner();
        if (!above)
            break;
        root = above;
    }
    return root;
}

void IOwnedEntity::UnregisterFromOwner(bool includingPersistentLayer)
{
    if (IOwnerEntity* owner = Owner())
        owner->UnregisterOwnedEntity(*this, includingPersistentLayer);
}

void IOwnedEntity::UnregisterFromOwnerSilently(bool includingPersistentLayer)
{
    if (IOwnerEntity* owner = Owner())
        owner->UnregisterOwnedEntitySilently(*this, includingPersistentLayer);
}

IOwnerEntity* GetTopOwner(const IRelatedEntity* entity)
{
    if (auto* owned = dynamic_cast<const IOwnedEntity*>(entity))
        return owned->RootOwner();
    return const_cast<IOwnerEntity*>(dynamic_cast<const IOwnerEntity*>(entity));
}

bool OwnedEntityList::Has(const IOwnedEntity& entity) const
{
    return std::ranges::any_of(_entities, [&](const auto& each) { return each == &entity; });
}

bool OwnedEntityList::Register(IOwnedEntity& entity, IOwnerEntityData* data, bool includingPersistentLayer,
                               bool silently)
{
    for (const IOwnerEntity* above = &_owner; above;)
    {
        auto* owned = dynamic_cast<const IOwnedEntity*>(above);
        if (owned == &entity)
            throw std::logic_error("An entity cannot own what it belongs to");
        above = owned ? owned->Owner() : nullptr;
    }

    if (includingPersistentLayer && data)
        data->RegisterOwnedObject(entity);
    if (Has(entity))
        return false;
    entity.UnregisterFromOwnerSilently(includingPersistentLayer);
    _entities.emplace_back(&entity);
    entity.SetOwner(&_owner, silently);
    return true;
}

bool OwnedEntityList::Unregister(IOwnedEntity& entity, IOwnerEntityData* data, bool includingPersistentLayer,
                                 bool silently, bool& wasOwner)
{
    if (includingPersistentLayer && data)
        data->UnregisterOwnedObject(entity);
    const bool removed = std::erase_if(_entities, [&](const auto& each) { return each == &entity; }) > 0;
    wasOwner = removed && entity.Owner() == &_owner;
    if (wasOwner)
        entity.SetOwner(nullptr, silently);
    return removed;
}

void AOwnedOwnerObject::DispatchOwnerChanged(IOwnerEntity* newOwner, IOwnerEntity* previousOwner)
{
    AOwnedObject::DispatchOwnerChanged(newOwner, previousOwner);
    const auto entities = OwnedEntities();
    for (const auto& entity : entities)
        if (entity)
            entity->ParentOwnerChanged(newOwner, previousOwner);
}

} // namespace vexa
