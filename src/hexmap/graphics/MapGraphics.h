#pragma once

#include "engine/base/Color.h"
#include "hexmap/entities/MapEntity.h"
#include "hexmap/events/MapSequencer.h"
#include "hexmap/presets/BiomeTilePreset.h"

namespace vexa
{

class IMapEventAggregator;

/// A small piece of interface that floats over something on the map.
class IMapObjectUIController
{
public:
    virtual ~IMapObjectUIController() = default;
    virtual void OnShow() = 0;
    virtual void OnHide() = 0;
    virtual void Destroy() = 0;
};

class AMapObjectUIController : public engine::Component, public IMapObjectUIController
{
public:
    void OnShow() override;
    void OnHide() override;
    void Destroy() override;
};

/// Makes them.
class AMapUI : public engine::Component
{
public:
    virtual IMapObjectUIController* CreateMapUI(IMapEntity& entity) = 0;
};

/// What things on the map need of whoever draws it.
class AWorldGraphics : public engine::Component
{
public:
    virtual void Initialize(IMapEventAggregator* bus, IMapSequencer* sequencer)
    {
        MapEventAggregator = bus;
        MapSequencer = sequencer;
    }

    engine::Ref<IMapEventAggregator> MapEventAggregator;
    engine::Ref<IMapSequencer> MapSequencer;

    /// The player through whose eyes the map is seen.
    virtual int GetObserver() const = 0;
    virtual AMapUI* GetMapUI() const = 0;
    /// Under which object the entity's model belongs.
    virtual engine::SceneObject* GetParentTransform(const IVisualMapEntity& entity) const = 0;
    /// A piece of border along one side of a cell.
    virtual engine::SceneObject* CreateBorder(engine::SceneObject& parent, const engine::Color& color,
                                              Direction direction) = 0;
    virtual void RecycleBoarderObject(engine::SceneObject& border) = 0;
};

/// Where the marks under units come from.
class IMapObjectsPool
{
public:
    virtual ~IMapObjectsPool() = default;
    virtual engine::SceneObject* GetUnitSelectorObject(const glm::vec3& position) = 0;
    virtual void RecycleUnitSelectorObject(engine::SceneObject& marker) = 0;
};

/// How entities of class T look.
template <class T>
class AMapEntityGraphic : public engine::Object, public IMapEntityGraphic
{
public:
    engine::Transform* ModelTransform() const override { return _modelTransform.Get(); }
    void SetModelTransform(engine::Transform* model) { _modelTransform = model; }
    /// Not to be seen, whatever its cell says.
    bool ForceHidden() const { return _forceHidden; }
    bool IsGraphicVisible() const override
    {
        return _modelTransform && _modelTransform->GetSceneObject().ActiveInHierarchy();
    }

    virtual void UpdateState(T& entity) = 0;
    /// Nothing for an entity of another class.
    void UpdateState(IVisualMapEntity& entity) override
    {
        if (T* own = dynamic_cast<T*>(&entity))
            UpdateState(*own);
    }

protected:
    void SetForceHidden(bool hidden) { _forceHidden = hidden; }

private:
    engine::Ref<engine::Transform> _modelTransform;
    bool _forceHidden = false;
};

/// Shows the model of a map object exactly while its cell is revealed. The model is made when it is first seen, and
/// only switched on and off from then on.
class AMapObjectGraphic : public AMapEntityGraphic<IMapObject>
{
public:
    explicit AMapObjectGraphic(AWorldGraphics* worldGraphics) : WorldGraphics(worldGraphics) {}

    engine::Ref<AWorldGraphics> WorldGraphics;

    using AMapEntityGraphic::UpdateState;
    void UpdateState(IMapObject& mapObject) override;
    void Destroy() override;

protected:
    virtual bool IsVisible(const IMapObject& mapObject) const;
    /// Makes the model, on its cell; none when there is nothing to show.
    virtual void CreateNewGraphic(const IMapObject& mapObject) = 0;
    /// Each time that a seen object or its cell changed.
    virtual void UpdateOnVisible(const IMapObject& mapObject) {}

    /// A copy of the template where the object stands, turned the way it looks.
    engine::Transform* Place(const engine::SceneObject* original, const IMapObject& mapObject) const;
};

/// For presets that know how to make their model.
class MapObjectGraphic : public AMapObjectGraphic
{
public:
    using AMapObjectGraphic::AMapObjectGraphic;

protected:
    void CreateNewGraphic(const IMapObject& mapObject) override;
};

/// A preset with one template for all its objects.
class ISingleTemplateGraphic
{
public:
    virtual ~ISingleTemplateGraphic() = default;
    virtual engine::SceneObject* GetTemplate() const = 0;
};

class MapObjectSingleTemplateGraphic : public AMapObjectGraphic
{
public:
    using AMapObjectGraphic::AMapObjectGraphic;

protected:
    void CreateNewGraphic(const IMapObject& mapObject) override;
};

/// A preset with a template for each biome.
class ISingleTemplateBiomeGraphic
{
public:
    virtual ~ISingleTemplateBiomeGraphic() = default;
    virtual engine::SceneObject* GetTemplate(const BiomeTilePreset* biome) const = 0;
};

class MapObjectSingleTemplateBiomeGraphic : public AMapObjectGraphic
{
public:
    using AMapObjectGraphic::AMapObjectGraphic;

protected:
    void CreateNewGraphic(const IMapObject& mapObject) override;
    /// Gives the new model the colours of its cell's biome.
    virtual void ApplyMeshModification(const IMapObject& mapObject, const BiomeTilePreset& biome);
    static const BiomeTilePreset* GetBiome(const IMapObject& mapObject);
};

} // namespace vexa
