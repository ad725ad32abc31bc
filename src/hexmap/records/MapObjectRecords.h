#pragma once

#include "engine/base/Described.h"
#include "hexmap/ownership/Ownership.h"
#include "hexmap/presets/MapObjectPreset.h"

#include <memory>

namespace engine
{
class Random;
}

namespace vexa
{

class ABuildablePreset;
class BaseBuildableMapObjectPreset;

// What stands on a map, as saves keep it. Live objects hold their record and change it in place. The short names of the
// members are the format.

/// Base of the records in a cell's list, which shares them with the live objects.
class IMapEntityData : public std::enable_shared_from_this<IMapEntityData>
{
public:
    virtual ~IMapEntityData() = default;
};

class IMapObjectData : public IMapEntityData
{
public:
    virtual const AMapObjectPreset* GetMapObjectPreset() const = 0;
    virtual vexa::Direction GetDirection() const = 0;
    virtual void SetDirection(vexa::Direction direction) = 0;
};

class IBuildableMapObjectData
{
public:
    virtual ~IBuildableMapObjectData() = default;
    virtual const ABuildablePreset* BuildablePreset() const = 0;
};

class AMapObjectPersistentData : public IMapObjectData
{
public:
    vexa::Direction Direction = vexa::Direction::N;

    vexa::Direction GetDirection() const override { return Direction; }
    void SetDirection(vexa::Direction direction) override { Direction = direction; }
    static void Describe(engine::TypeDescription<AMapObjectPersistentData>& type);
};

class MapObjectPersistentData : public AMapObjectPersistentData
{
public:
    engine::Ref<const MapObjectPreset> Preset;

    const AMapObjectPreset* GetMapObjectPreset() const override { return Preset.Get(); }
    static void Describe(engine::TypeDescription<MapObjectPersistentData>& type);
};

class HiddenResourcePersistentData : public MapObjectPersistentData
{
public:
    bool Discovered = false;
    static void Describe(engine::TypeDescription<HiddenResourcePersistentData>& type);
};

/// Of something that can be built.
class ABuildableMOPersistentData : public AMapObjectPersistentData, public IBuildableMapObjectData
{
public:
    const AMapObjectPreset* GetMapObjectPreset() const override;
};

class BaseBuildableMOPersistentData : public ABuildableMOPersistentData
{
public:
    engine::Ref<const BaseBuildableMapObjectPreset> Preset;

    const ABuildablePreset* BuildablePreset() const override;
    static void Describe(engine::TypeDescription<BaseBuildableMOPersistentData>& type);
};

class ForestPersistentData : public ABuildableMOPersistentData
{
public:
    engine::Ref<const ABuildablePreset> Preset;
    std::uint8_t Count = 1;

    const ABuildablePreset* BuildablePreset() const override;
    static void Describe(engine::TypeDescription<ForestPersistentData>& type);
};

/// Of something with a number of its own.
class AUniqueEntityPersistentData : public virtual IUniqueEntity
{
public:
    AUniqueEntityPersistentData() = default;
    explicit AUniqueEntityPersistentData(std::int32_t entityID) : _entityID(entityID) {}

    std::int32_t EntityID() const override { return _entityID; }
    static void Describe(engine::TypeDescription<AUniqueEntityPersistentData>& type);

private:
    std::int32_t _entityID = 0;
};

class AUniqueMapObjectPersistentData : public AUniqueEntityPersistentData, public IMapObjectData
{
public:
    using AUniqueEntityPersistentData::AUniqueEntityPersistentData;

    vexa::Direction Direction = vexa::Direction::N;

    vexa::Direction GetDirection() const override { return Direction; }
    void SetDirection(vexa::Direction direction) override { Direction = direction; }
    static void Describe(engine::TypeDescription<AUniqueMapObjectPersistentData>& type);
};

/// Of a building that belongs to somebody.
class AUniqueBuildablePersistentData : public AUniqueMapObjectPersistentData, public IBuildableMapObjectData
{
public:
    using AUniqueMapObjectPersistentData::AUniqueMapObjectPersistentData;

    const AMapObjectPreset* GetMapObjectPreset() const override;
};

/// A model picked from a preset's list; -1 is none.
struct ModularObjectPersistentData
{
    std::int8_t ObjectIndex = -1;
    vexa::Direction Direction = vexa::Direction::N;

    ModularObjectPersistentData() = default;
    /// Draws a template, when there are any, and then a direction: the order is part of what a seed means.
    ModularObjectPersistentData(const std::vector<engine::Ref<engine::SceneObject>>& templates, engine::Random& random);
    static void Describe(engine::TypeDescription<ModularObjectPersistentData>& type);
};

} // namespace vexa
