#pragma once

#include "hexmap/entities/MapEntity.h"
#include "hexmap/records/CellRecords.h"

#include <set>

namespace vexa
{

/// The entities on a cell, mirrored into the cell's saved records.
class IMapEntitiesContainer
{
public:
    virtual ~IMapEntitiesContainer() = default;

    /// A component is given as `OwnedByItsObject`.
    virtual void Add(std::shared_ptr<IMapEntity> entity) = 0;
    /// False when it was not here; its record goes in any case.
    virtual bool Remove(IMapEntity& entity) = 0;

    /// In the order of adding.
    virtual std::vector<IMapEntity*> All() const = 0;
    virtual std::size_t Count() const = 0;
    virtual void CollectTags(std::set<std::string>& tags) const = 0;

    virtual engine::Event<IMapEntity&>& OnMapEntityAdded() = 0;
    virtual engine::Event<IMapEntity&>& OnMapEntityRemove() = 0;

    template <class T>
    T* GetCellEntityOfType() const
    {
        for (IMapEntity* entity : All())
            if (T* match = dynamic_cast<T*>(entity))
                return match;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetCellEntitiesOfType() const
    {
        std::vector<T*> found;
        for (IMapEntity* entity : All())
            if (T* match = dynamic_cast<T*>(entity))
                found.push_back(match);
        return found;
    }
    template <class T>
    int GetCellEntityCountOfType() const
    {
        return static_cast<int>(GetCellEntitiesOfType<T>().size());
    }
};

/// An entity that is a component, for those who take entities: it lives as long as its scene object.
template <class T>
std::shared_ptr<T> OwnedByItsObject(T& component)
{
    return {std::shared_ptr<void>(), &component};
}

class MapEntitiesContainer : public engine::Object, public IMapEntitiesContainer
{
public:
    /// `loaded` are the entities of these records; nobody hears of them.
    explicit MapEntitiesContainer(std::shared_ptr<MapEntityDataContainer> records,
                                  std::vector<std::shared_ptr<IMapEntity>> loaded = {});
    /// Destroys what is still in it.
    ~MapEntitiesContainer() override;

    void Add(std::shared_ptr<IMapEntity> entity) override;
    bool Remove(IMapEntity& entity) override;
    std::vector<IMapEntity*> All() const override;
    std::size_t Count() const override { return All().size(); }
    void CollectTags(std::set<std::string>& tags) const override;

    engine::Event<IMapEntity&>& OnMapEntityAdded() override { return _onMapEntityAdded; }
    engine::Event<IMapEntity&>& OnMapEntityRemove() override { return _onMapEntityRemove; }

private:
    struct Entry
    {
        engine::Ref<IMapEntity> Entity;
        std::shared_ptr<IMapEntity> Owned;
    };

    void Hold(std::shared_ptr<IMapEntity> entity);
    void HandleRemove(IMapEntity& entity) { Remove(entity); }
    void Drop(IMapEntity& entity);

    std::vector<Entry> _mapEntities;
    std::shared_ptr<MapEntityDataContainer> _records;
    engine::Event<IMapEntity&> _onMapEntityAdded;
    engine::Event<IMapEntity&> _onMapEntityRemove;
};

} // namespace vexa
