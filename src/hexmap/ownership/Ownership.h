#pragma once

#include "engine/base/Signal.h"
#include "engine/describe/FieldType.h"
#include "engine/object/Component.h"
#include "hexmap/players/TeamRelationsManager.h"

#include <cstdint>
#include <vector>

namespace vexa
{

class IOwnedEntity;
class IOwnerEntity;

/// Has a number that no other entity of its map has.
class IUniqueEntity
{
public:
    virtual ~IUniqueEntity() = default;
    virtual std::int32_t EntityID() const = 0;
};

/// Belongs to a side of the match.
class IRelatedEntity : public virtual IUniqueEntity
{
public:
    virtual EntityRelation GetRelationTo(const IRelatedEntity* otherEntity) const = 0;
};

/// The saved side of an owner: the ids of what it owns.
class IOwnerEntityData
{
public:
    virtual ~IOwnerEntityData() = default;
    virtual const std::vector<std::int32_t>& OwnedEntities() const = 0;
    virtual void RegisterOwnedObject(std::int32_t entityID) = 0;
    void RegisterOwnedObject(const IUniqueEntity& entity) { RegisterOwnedObject(entity.EntityID()); }
    virtual bool UnregisterOwnedObject(std::int32_t entityID) = 0;
    bool UnregisterOwnedObject(const IUniqueEntity& entity) { return UnregisterOwnedObject(entity.EntityID()); }
};

/// Owned ids that refuse duplicates; every owner's saved record has one.
class OwnedEntityIDs
{
public:
    const std::vector<std::int32_t>& All() const { return _ids; }
    void Register(std::int32_t entityID);
    bool Unregister(std::int32_t entityID);
    bool Has(std::int32_t entityID) const;

private:
    friend struct engine::StoredAs<OwnedEntityIDs>;
    std::vector<std::int32_t> _ids;
};

/// The owner's side of a saved record. Which name the ids have in a save is up to the record.
class OwnerEntityData : public IOwnerEntityData
{
public:
    const std::vector<std::int32_t>& OwnedEntities() const override { return _ownedEntities.All(); }
    using IOwnerEntityData::RegisterOwnedObject;
    void RegisterOwnedObject(std::int32_t entityID) override { _ownedEntities.Register(entityID); }
    using IOwnerEntityData::UnregisterOwnedObject;
    bool UnregisterOwnedObject(std::int32_t entityID) override { return _ownedEntities.Unregister(entityID); }
    bool IsRegisteredAsOwnedObject(std::int32_t entityID) const { return _ownedEntities.Has(entityID); }

protected:
    OwnedEntityIDs _ownedEntities;
};

// Ownership is a tree: a player owns cities, a city its land. It has two layers, the live objects and the ids in the
// owner's saved record; `includingPersistentLayer` changes both. `silently` skips notifications.

/// Something that belongs to an owner or to nobody.
class IOwnedEntity : public virtual IRelatedEntity
{
public:
    virtual IOwnerEntity* Owner() const = 0;
    /// For owners only: to change an owner, register the entity with the new one.
    virtual void SetOwner(IOwnerEntity* newOwner, bool silently) = 0;
    /// The top of the chain of owners, or null.
    IOwnerEntity* RootOwner() const;
    /// Something above changed its owner: these two are that entity's new and previous one.
    virtual void ParentOwnerChanged(IOwnerEntity* newOwner, IOwnerEntity* previousOwner) = 0;

    void UnregisterFromOwner(bool includingPersistentLayer);
    void UnregisterFromOwnerSilently(bool includingPersistentLayer);
};

class IOwnerEntity : public virtual IRelatedEntity
{
public:
    /// In the order of registering.
    virtual const std::vector<engine::Ref<IOwnedEntity>>& OwnedEntities() const = 0;
    virtual const std::vector<std::int32_t>& OwnedEntityIDs() const = 0;
    /// Takes the entity from its former owner first. An owner above this one is refused: it would own itself.
    virtual void RegisterOwnedEntity(IOwnedEntity& entity, bool includingPersistentLayer, bool silently = false) = 0;
    virtual bool UnregisterOwnedEntity(IOwnedEntity& entity, bool includingPersistentLayer) = 0;
    virtual bool UnregisterOwnedEntitySilently(IOwnedEntity& entity, bool includingPersistentLayer) = 0;
};

/// The owned side, for whatever kind of object.
template <class Base>
class TOwned : public Base, public virtual IOwnedEntity
{
public:
    using Base::Base;

    /// New owner, previous owner.
    engine::Event<IOwnerEntity*, IOwnerEntity*> OnOwnerChanged;

    IOwnerEntity* Owner() const override { return _owner.Get(); }
    void SetOwner(IOwnerEntity* newOwner, bool silently) override
    {
        IOwnerEntity* previous = _owner.Get();
        _owner = newOwner;
        if (!silently)
            DispatchOwnerChanged(newOwner, previous);
    }
    void ParentOwnerChanged(IOwnerEntity* newOwner, IOwnerEntity* previousOwner) override
    {
        DispatchOwnerChanged(newOwner, previousOwner);
    }
    EntityRelation GetRelationTo(const IRelatedEntity* otherEntity) const override
    {
        return _owner ? _owner->GetRelationTo(otherEntity) : EntityRelation::Undefined;
    }

protected:
    virtual void DispatchOwnerChanged(IOwnerEntity* newOwner, IOwnerEntity* previousOwner)
    {
        OnOwnerChanged.Dispatch(newOwner, previousOwner);
    }

private:
    engine::Ref<IOwnerEntity> _owner;
};

/// What an owner holds, and the rules by which entities come and go.
class OwnedEntityList
{
public:
    explicit OwnedEntityList(IOwnerEntity& owner) : _owner(owner) {}

    const std::vector<engine::Ref<IOwnedEntity>>& All() const { return _entities; }
    bool Has(const IOwnedEntity& entity) const;
    /// True when the entity is new here.
    bool Register(IOwnedEntity& entity, IOwnerEntityData* data, bool includingPersistentLayer, bool silently);
    /// `wasOwner`: the entity really belonged here and has no owner now.
    bool Unregister(IOwnedEntity& entity, IOwnerEntityData* data, bool includingPersistentLayer, bool silently,
                    bool& wasOwner);
    void DropLast() { _entities.pop_back(); }

private:
    IOwnerEntity& _owner;
    std::vector<engine::Ref<IOwnedEntity>> _entities;
};

/// The owner's side, for whatever kind of object.
template <class Base>
class TOwner : public Base, public virtual IOwnerEntity
{
public:
    TOwner() : _ownedEntities(*this) {}

    const std::vector<engine::Ref<IOwnedEntity>>& OwnedEntities() const override { return _ownedEntities.All(); }
    const std::vector<std::int32_t>& OwnedEntityIDs() const override { return OwnerEntityData()->OwnedEntities(); }
    bool IsRegisterAsOwnedEntity(const IOwnedEntity& entity) const { return _ownedEntities.Has(entity); }

    void RegisterOwnedEntity(IOwnedEntity& entity, bool includingPersistentLayer, bool silently = false) override
    {
        const bool isNew = _ownedEntities.Register(entity, OwnerEntityData(), includingPersistentLayer, silently);
        if (isNew && !silently)
            OnOwnedEntityRegistered(entity);
    }
    bool UnregisterOwnedEntity(IOwnedEntity& entity, bool includingPersistentLayer) override
    {
        return Unregister(entity, includingPersistentLayer, false);
    }
    bool UnregisterOwnedEntitySilently(IOwnedEntity& entity, bool includingPersistentLayer) override
    {
        return Unregister(entity, includingPersistentLayer, true);
    }
    /// The last one first. They belong to nobody then.
    void UnregisterAllOwnedEntities(bool includingPersistentLayer, bool silently)
    {
        while (!_ownedEntities.All().empty())
            if (IOwnedEntity* last = _ownedEntities.All().back().Get())
                Unregister(*last, includingPersistentLayer, silently);
            else
                _ownedEntities.DropLast();
    }

protected:
    /// The owner's saved record.
    virtual IOwnerEntityData* OwnerEntityData() const = 0;
    virtual void OnOwnedEntityRegistered(IOwnedEntity& ownedEntity) {}
    virtual void OnOwnedEntityUnregistered(IOwnedEntity& ownedEntity) {}

private:
    bool Unregister(IOwnedEntity& entity, bool includingPersistentLayer, bool silently)
    {
        bool wasOwner = false;
        const bool removed =
            _ownedEntities.Unregister(entity, OwnerEntityData(), includingPersistentLayer, silently, wasOwner);
        if (wasOwner && !silently)
            OnOwnedEntityUnregistered(entity);
        return removed;
    }

    OwnedEntityList _ownedEntities;
};

/// Land: owned, and no component.
using AOwnedEntity = TOwned<engine::Object>;
/// Buildings: components that are owned.
using AOwnedObject = TOwned<engine::Component>;
/// Players: components that own and belong to nobody.
using AOwnerObject = TOwner<engine::Component>;

/// Cities and units: components that are owned and own others. They pass on a change of the owner above them.
class AOwnedOwnerObject : public TOwner<AOwnedObject>
{
protected:
    void DispatchOwnerChanged(IOwnerEntity* newOwner, IOwnerEntity* previousOwner) override;
};

/// Calls for every owned entity that is a T, also for what owned entities own: an entity before the ones below it.
template <class T, class Call>
int ExecuteOnOwnedEntitiesOfType(const IOwnerEntity& owner, Call call)
{
    int count = 0;
    const auto entities = owner.OwnedEntities();
    for (const auto& entity : entities)
    {
        if (T* match = dynamic_cast<T*>(entity.Get()))
        {
            ++count;
            call(*match);
        }
        if (auto* below = dynamic_cast<const IOwnerEntity*>(entity.Get()))
            count += ExecuteOnOwnedEntitiesOfType<T>(*below, call);
    }
    return count;
}
template <class T>
int GetCountOfOwnedEntitiesOfType(const IOwnerEntity& owner)
{
    return ExecuteOnOwnedEntitiesOfType<T>(owner, [](T&) {});
}
template <class T>
std::vector<T*> GetOwnedEntitiesOfType(const IOwnerEntity& owner)
{
    std::vector<T*> found;
    ExecuteOnOwnedEntitiesOfType<T>(owner, [&](T& entity) { found.push_back(&entity); });
    return found;
}
/// Only among what the owner owns itself.
template <class T>
T* GetFirstOwnedEntityOfType(const IOwnerEntity& owner)
{
    for (const auto& entity : owner.OwnedEntities())
        if (T* match = dynamic_cast<T*>(entity.Get()))
            return match;
    return nullptr;
}

/// The owner at the top of whatever this is: the entity itself when it owns and belongs to nobody.
IOwnerEntity* GetTopOwner(const IRelatedEntity* entity);

} // namespace vexa

template <>
struct engine::StoredAs<vexa::OwnedEntityIDs>
{
    using Type = std::vector<std::int32_t>;
    static Type Get(const vexa::OwnedEntityIDs& ids) { return ids._ids; }
    static void Set(vexa::OwnedEntityIDs& ids, const Type& all) { ids._ids = all; }
};
