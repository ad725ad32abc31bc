#pragma once

#include "engine/base/Signal.h"
#include "engine/object/Transform.h"
#include "hexmap/records/MapObjectRecords.h"

#include <span>

namespace vexa
{

class ABaseCell;
class ABaseUnit;
class IGameWorldState;
class IMapEntitiesContainer;
class IVisualMapEntity;

/// A place that holds entities: a cell, or something that carries others.
class IMapEntityLocation
{
public:
    virtual ~IMapEntityLocation() = default;
    virtual IMapEntitiesContainer* MapEntities() const = 0;
};

/// Anything that stands on a cell.
class IMapEntity
{
public:
    virtual ~IMapEntity() = default;

    /// Its saved record, or null.
    virtual IMapEntityData* PersistentData() const = 0;
    virtual IMapEntityLocation* EntityLocation() const = 0;
    virtual glm::vec3 GetPosition() const = 0;
    virtual std::span<const std::string> Tags() const = 0;

    /// Takes it off the map for good, its record too.
    virtual void RemoveFromGameWorld() = 0;
    /// Ends the live object only; the record stays.
    virtual void Destroy() = 0;

    virtual engine::Event<IMapEntity&>& OnMapEntityRemoveFromMap() = 0;
    virtual engine::Event<IMapEntity&>& OnMapEntityDestroy() = 0;

    /// The entity as a unit: cells count their units.
    virtual ABaseUnit* AsUnit() { return nullptr; }
};

class IMapObject : public virtual IMapEntity
{
public:
    IMapObjectData* PersistentData() const override = 0;
    /// Null without a record.
    const AMapObjectPreset* Preset() const;
    /// The preset's.
    std::span<const std::string> Tags() const override;
};

/// How an entity looks.
class IMapEntityGraphic
{
public:
    virtual ~IMapEntityGraphic() = default;
    /// Null until the entity was first seen.
    virtual engine::Transform* ModelTransform() const = 0;
    /// The entity or its cell changed.
    virtual void UpdateState(IVisualMapEntity& entity) = 0;
    virtual void Destroy() = 0;
    virtual bool IsGraphicVisible() const = 0;
};

class IVisualMapEntity : public virtual IMapEntity
{
public:
    virtual IMapEntityGraphic* Graphic() const = 0;
};

/// Hears that the whole world has been built.
class IOnWorldAwake
{
public:
    virtual ~IOnWorldAwake() = default;
    virtual void OnWorldAwake(IGameWorldState& world) = 0;
};

class IAddedToMapListener
{
public:
    virtual ~IAddedToMapListener() = default;
    virtual void OnAddedToMap(IGameWorldState& world) = 0;
    /// During play, as opposed to loading.
    virtual void OnAddedToMapNewlyCreated(IGameWorldState& world) = 0;
};

/// The location as a cell, or null.
ABaseCell* CastToBaseCell(IMapEntityLocation* location);

} // namespace vexa
