#pragma once

#include "hexmap/cells/HexCell.h"
#include "hexmap/entities/AMapObject.h"
#include "hexmap/graphics/MapGraphics.h"

namespace engine
{
class Sprite;
}

namespace vexa
{

class ABuildablePreset;

class IBuildableMapObject : public virtual IMapObject, public virtual IVisualMapEntity
{
public:
    const ABuildablePreset* BuildablePreset() const;
    virtual IMapEntityGraphic* CreateGraphic(AWorldGraphics* worldGraphics) = 0;
};

/// Gives out the numbers of entities.
class IEntityIDProvider
{
public:
    virtual ~IEntityIDProvider() = default;
    virtual std::int32_t GetNewUniqueEntityID() = 0;
};

/// A preset that makes objects on cells: on a new map, when something is built, and from a saved record. What it makes
/// still has to be added to the cell's entities. Null for a record that is not this preset's kind.
class ABuildablePreset : public AMapObjectPreset, public ISelectableMapObjectPreset
{
public:
    std::string TitleTerm;
    std::string DescriptionTerm;
    engine::Ref<engine::Sprite> Icon;

    virtual std::shared_ptr<IMapEntityData> GetNewPersistentData(IEntityIDProvider& ids, Direction direction) const = 0;
    virtual bool CanInitializeFromData(const IMapEntityData& record) const = 0;
    virtual std::shared_ptr<IBuildableMapObject> LoadMapObject(ABaseCell& cell,
                                                               std::shared_ptr<IMapEntityData> record) const = 0;
    virtual std::shared_ptr<IBuildableMapObject> CreateNewMapObject(ABaseCell& cell, IEntityIDProvider& ids,
                                                                    Direction direction) const = 0;

    static void Describe(engine::TypeDescription<ABuildablePreset>& type);
};

/// Lets the camera go to what was just built and raises it out of the ground, right after what plays now. Only what the
/// player sees.
void ShowNewlyBuilt(IBuildableMapObject& mapObject, IGameWorldState& world);

// --- Plain ones: they live in the cell's list ---

template <class Record>
class BuildableMapObjectTemplate : public AMapObject<Record>, public IBuildableMapObject
{
};

/// For objects of class T with records of class Record.
template <class Record, class T>
class ABuildableMapObjectPreset : public ABuildablePreset
{
public:
    std::shared_ptr<IMapEntityData> GetNewPersistentData(IEntityIDProvider&, Direction direction) const override
    {
        return GetPersistentData(direction);
    }
    bool CanInitializeFromData(const IMapEntityData& record) const override
    {
        return dynamic_cast<const Record*>(&record) != nullptr;
    }
    std::shared_ptr<IBuildableMapObject> LoadMapObject(ABaseCell& cell,
                                                       std::shared_ptr<IMapEntityData> record) const override
    {
        auto own = std::dynamic_pointer_cast<Record>(record);
        if (!own)
            return nullptr;
        auto made = std::make_shared<T>();
        made->Initialize(&cell, std::move(own));
        return made;
    }
    std::shared_ptr<IBuildableMapObject> CreateNewMapObject(ABaseCell& cell, IEntityIDProvider&,
                                                            Direction direction) const override
    {
        return LoadMapObject(cell, GetPersistentData(direction));
    }

protected:
    virtual std::shared_ptr<Record> GetPersistentData(Direction direction) const = 0;
};

class BaseBuildableMapObject : public BuildableMapObjectTemplate<BaseBuildableMOPersistentData>
{
public:
    IMapEntityGraphic* CreateGraphic(AWorldGraphics* worldGraphics) override;
};

class BaseBuildableMapObjectPreset
    : public ABuildableMapObjectPreset<BaseBuildableMOPersistentData, BaseBuildableMapObject>,
      public ISingleTemplateGraphic
{
public:
    engine::Ref<engine::SceneObject> Template;

    engine::SceneObject* GetTemplate() const override { return Template.Get(); }
    static void Describe(engine::TypeDescription<BaseBuildableMapObjectPreset>& type);

protected:
    std::shared_ptr<BaseBuildableMOPersistentData> GetPersistentData(Direction direction) const override;
};

class Forest : public BuildableMapObjectTemplate<ForestPersistentData>, public IAddedToMapListener
{
public:
    IMapEntityGraphic* CreateGraphic(AWorldGraphics* worldGraphics) override;
    void OnAddedToMap(IGameWorldState& world) override { ActionOnNewlyCreated(world); }
    void OnAddedToMapNewlyCreated(IGameWorldState& world) override {}

protected:
    virtual void ActionOnNewlyCreated(IGameWorldState& world) { ShowNewlyBuilt(*this, world); }
};

class ForestPreset : public ABuildableMapObjectPreset<ForestPersistentData, Forest>, public ISingleTemplateBiomeGraphic
{
public:
    struct BiomeTemplate
    {
        engine::Ref<BiomeTilePreset> BiomePreset;
        engine::Ref<engine::SceneObject> Template;
        static void Describe(engine::TypeDescription<BiomeTemplate>& type);
    };

    engine::Ref<engine::SceneObject> DefaultTemplate;
    std::vector<BiomeTemplate> BiomeTemplates;

    engine::SceneObject* GetTemplate(const BiomeTilePreset* biome) const override;
    static void Describe(engine::TypeDescription<ForestPreset>& type);

protected:
    std::shared_ptr<ForestPersistentData> GetPersistentData(Direction direction) const override;
};

// --- Unique ones: components on the cell's object, with a number and an owner ---

class AUniqueBuildableMapObject : public AOwnedObject, public ISelectableMapObject, public IBuildableMapObject
{
public:
    ABaseCell* BaseCell() const { return _baseCell.Get(); }
    void Initialize(ABaseCell& cell) { _baseCell = &cell; }

    IMapEntityLocation* EntityLocation() const override { return _baseCell.Get(); }
    glm::vec3 GetPosition() const override { return _baseCell->GetTransform().LocalPosition(); }
    const AMapObjectPreset* SelectablePreset() const override { return Preset(); }
    IMapEntityGraphic* Graphic() const override { return _graphic.get(); }

    /// Off the map, with its record: its cell and its owner let go of it. The component stays.
    void LeaveMap();
    void RemoveFromGameWorld() override;
    /// Takes the component from the cell, which stays.
    void Destroy() override;
    engine::Event<IMapEntity&>& OnMapEntityRemoveFromMap() override { return _onMapEntityRemoveFromMap; }
    engine::Event<IMapEntity&>& OnMapEntityDestroy() override { return _onMapEntityDestroy; }

protected:
    void SetGraphic(std::unique_ptr<IMapEntityGraphic> graphic) { _graphic = std::move(graphic); }
    void OnDestroyed() override;

private:
    engine::Ref<ABaseCell> _baseCell;
    std::unique_ptr<IMapEntityGraphic> _graphic;
    engine::Event<IMapEntity&> _onMapEntityRemoveFromMap;
    engine::Event<IMapEntity&> _onMapEntityDestroy;
};

template <class Record>
class UniqueBuildableMapObjectTemplate : public AUniqueBuildableMapObject
{
public:
    std::shared_ptr<Record> Data;

    std::int32_t EntityID() const override { return Data->EntityID(); }
    Record* PersistentData() const override { return Data.get(); }
};

/// Registers a new building with the owner of the land that it stands on; nothing on free land.
void GiveToLandOwner(AUniqueBuildableMapObject& building, const ABaseCell& cell);

template <class Record, class T>
class AUniqueBuildableMapObjectPreset : public ABuildablePreset
{
public:
    std::shared_ptr<IMapEntityData> GetNewPersistentData(IEntityIDProvider& ids, Direction direction) const override
    {
        return GetPersistentData(ids, direction);
    }
    bool CanInitializeFromData(const IMapEntityData& record) const override
    {
        return dynamic_cast<const Record*>(&record) != nullptr;
    }
    /// A cell has only one of this kind: the next record takes the place of the last one.
    std::shared_ptr<IBuildableMapObject> LoadMapObject(ABaseCell& cell,
                                                       std::shared_ptr<IMapEntityData> record) const override
    {
        auto own = std::dynamic_pointer_cast<Record>(record);
        if (!own)
            return nullptr;
        T* building = cell.GetSceneObject().template GetComponent<T>();
        if (building)
        {
            building->LeaveMap();
            // While a map is loaded, its cell doesn't listen yet.
            cell.Data->Remove(building->PersistentData());
        }
        else
            building = &cell.GetSceneObject().template AddComponent<T>();
        building->Data = std::move(own);
        building->Initialize(cell);
        return OwnedByItsObject<IBuildableMapObject>(*building);
    }
    std::shared_ptr<IBuildableMapObject> CreateNewMapObject(ABaseCell& cell, IEntityIDProvider& ids,
                                                            Direction direction) const override
    {
        auto made = LoadMapObject(cell, GetPersistentData(ids, direction));
        if (auto* building = dynamic_cast<AUniqueBuildableMapObject*>(made.get()))
            GiveToLandOwner(*building, cell);
        return made;
    }

protected:
    virtual std::shared_ptr<Record> GetPersistentData(IEntityIDProvider& ids, Direction direction) const = 0;
};

/// Reacts to certain objects on the neighbouring cells.
template <class Record>
class AAggregationBuildableMO : public UniqueBuildableMapObjectTemplate<Record>, public IAddedToMapListener
{
public:
    void OnAddedToMap(IGameWorldState&) override
    {
        // It may have taken another record.
        StopListening();
        ForEachNeighbour([this](AHexagonCell& cell)
                         { cell.OnCellChangeEvent.Add(this, &AAggregationBuildableMO::OnNeighbourCellChanged); });
    }
    void OnAddedToMapNewlyCreated(IGameWorldState& world) override
    {
        ActionOnNewlyCreated(world);
        FindAggregatedObjects();
    }

protected:
    virtual const std::vector<engine::Ref<AMapObjectPreset>>& GetAggregatedObjects() const = 0;
    virtual void OnAggregatedObjectBuilt(IMapObject& mapObject) {}
    virtual void ActionOnNewlyCreated(IGameWorldState& world) { ShowNewlyBuilt(*this, world); }

    void OnDestroyed() override
    {
        StopListening();
        UniqueBuildableMapObjectTemplate<Record>::OnDestroyed();
    }

private:
    void StopListening()
    {
        ForEachNeighbour([this](AHexagonCell& cell)
                         { cell.OnCellChangeEvent.Remove(this, &AAggregationBuildableMO::OnNeighbourCellChanged); });
    }
    template <class Call>
    void ForEachNeighbour(Call call)
    {
        if (const auto* cell = dynamic_cast<const AHexagonCell*>(this->BaseCell()))
            for (const auto& neighbour : cell->GetCachedNeighbours())
                if (neighbour)
                    call(*neighbour);
    }
    void FindAggregatedObjects()
    {
        ForEachNeighbour(
            [this](AHexagonCell& cell)
            {
                for (IMapEntity* entity : cell.MapEntities()->All())
                    Consider(*entity);
            });
    }
    void OnNeighbourCellChanged(const CellChangeEvent& event)
    {
        if (event.Change == CellChangeEvent::ChangeType::EntityAdded)
            Consider(*event.MapEntity);
    }
    void Consider(IMapEntity& entity)
    {
        auto* mapObject = dynamic_cast<IMapObject*>(&entity);
        if (!mapObject)
            return;
        for (const auto& preset : GetAggregatedObjects())
            if (preset && preset == mapObject->Preset())
                return OnAggregatedObjectBuilt(*mapObject);
    }
};

/// A preset of such an object.
template <class Record, class T>
class AAggregationBMOPreset : public AUniqueBuildableMapObjectPreset<Record, T>
{
public:
    std::vector<engine::Ref<AMapObjectPreset>> AggregatedObjects;
};

} // namespace vexa
