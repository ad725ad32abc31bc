#pragma once

#include "hexmap/entities/MapEntity.h"

namespace vexa
{

/// Marks what a selection panel can show.
class ISelectableMapObject
{
public:
    virtual ~ISelectableMapObject() = default;
    virtual const AMapObjectPreset* SelectablePreset() const = 0;
};

/// A thing on a cell that is no component: a saved record with a place and a look. Queued actions may hold it longer
/// than the map does, so it is shared; after Destroy it has neither place, record nor look.
class AMapObjectBase : public engine::Object,
                       public virtual IMapObject,
                       public virtual IVisualMapEntity,
                       public ISelectableMapObject,
                       public std::enable_shared_from_this<AMapObjectBase>
{
public:
    IMapEntityLocation* EntityLocation() const override { return _entityLocation.Get(); }
    /// The location as a cell, or null.
    ABaseCell* BaseCell() const { return CastToBaseCell(EntityLocation()); }
    /// That of its cell; 0 when it stands on none.
    glm::vec3 GetPosition() const override;
    const AMapObjectPreset* SelectablePreset() const override { return Preset(); }

    IMapEntityGraphic* Graphic() const override { return _graphic.get(); }
    void SetGraphic(std::unique_ptr<IMapEntityGraphic> graphic) { _graphic = std::move(graphic); }

    void RemoveFromGameWorld() override;
    void Destroy() override;
    engine::Event<IMapEntity&>& OnMapEntityRemoveFromMap() override { return _onMapEntityRemoveFromMap; }
    engine::Event<IMapEntity&>& OnMapEntityDestroy() override { return _onMapEntityDestroy; }

protected:
    virtual void DropData() = 0;
    void SetEntityLocation(IMapEntityLocation* location) { _entityLocation = location; }

private:
    engine::Ref<IMapEntityLocation> _entityLocation;
    std::unique_ptr<IMapEntityGraphic> _graphic;
    engine::Event<IMapEntity&> _onMapEntityRemoveFromMap;
    engine::Event<IMapEntity&> _onMapEntityDestroy;
};

/// With a saved record of class T.
template <class T>
class AMapObject : public AMapObjectBase
{
public:
    /// Null after Destroy.
    std::shared_ptr<T> Data;

    void Initialize(IMapEntityLocation* location, std::shared_ptr<T> record)
    {
        SetEntityLocation(location);
        Data = std::move(record);
    }
    T* PersistentData() const override { return Data.get(); }

protected:
    void DropData() override { Data = nullptr; }
};

class MapObject : public AMapObject<MapObjectPersistentData>
{
};

class HiddenMapResource : public AMapObject<HiddenResourcePersistentData>
{
};

} // namespace vexa
