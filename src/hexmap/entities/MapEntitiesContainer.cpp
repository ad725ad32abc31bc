#include "hexmap/entities/MapEntitiesContainer.h"

#include <algorithm>

namespace vexa
{

MapEntitiesContainer::MapEntitiesContainer(std::shared_ptr<MapEntityDataContainer> records,
                                           std::vector<std::shared_ptr<IMapEntity>> loaded)
    : _records(std::move(records))
{
    for (auto& entity : loaded)
        Hold(std::move(entity));
}

MapEntitiesContainer::~MapEntitiesContainer()
{
    for (Entry& entry : std::exchange(_mapEntities, {}))
        if (IMapEntity* entity = entry.Entity.Get())
        {
            entity->OnMapEntityRemoveFromMap().Remove(this, &MapEntitiesContainer::HandleRemove);
            entity->OnMapEntityDestroy().Remove(this, &MapEntitiesContainer::Drop);
            engine::Guard("The end of something on a cell", [&] { entity->Destroy(); });
        }
}

void MapEntitiesContainer::Add(std::shared_ptr<IMapEntity> entity)
{
    if (!entity)
        return;
    IMapEntity& added = *entity;
    Hold(std::move(entity));
    if (IMapEntityData* record = added.PersistentData())
        _records->Add(record->shared_from_this());
    _onMapEntityAdded.Dispatch(added);
}

void MapEntitiesContainer::Hold(std::shared_ptr<IMapEntity> entity)
{
    // Two loaded records may have become one building.
    if (std::ranges::any_of(_mapEntities, [&](const Entry& entry) { return entry.Entity == entity.get(); }))
        return;
    entity->OnMapEntityRemoveFromMap().Add(this, &MapEntitiesContainer::HandleRemove);
    entity->OnMapEntityDestroy().Add(this, &MapEntitiesContainer::Drop);
    IMapEntity* held = entity.get();
    _mapEntities.push_back({held, std::move(entity)});
}

bool MapEntitiesContainer::Remove(IMapEntity& entity)
{
    _records->Remove(entity.PersistentData());
    const auto at = std::ranges::find_if(_mapEntities, [&](const Entry& entry) { return entry.Entity == &entity; });
    if (at == _mapEntities.end())
        return false;
    const Entry kept = std::move(*at);
    _mapEntities.erase(at);
    _onMapEntityRemove.Dispatch(entity);
    entity.OnMapEntityRemoveFromMap().Remove(this, &MapEntitiesContainer::HandleRemove);
    entity.OnMapEntityDestroy().Remove(this, &MapEntitiesContainer::Drop);
    return true;
}

/// The live object ended; what is saved stays.
void MapEntitiesContainer::Drop(IMapEntity& entity)
{
    std::erase_if(_mapEntities, [&](const Entry& entry) { return entry.Entity == &entity; });
}

std::vector<IMapEntity*> MapEntitiesContainer::All() const
{
    std::vector<IMapEntity*> all;
    all.reserve(_mapEntities.size());
    for (const Entry& entry : _mapEntities)
        if (IMapEntity* entity = entry.Entity.Get())
            all.push_back(entity);
    return all;
}

void MapEntitiesContainer::CollectTags(std::set<std::string>& tags) const
{
    for (const IMapEntity* entity : All())
        tags.insert(entity->Tags().begin(), entity->Tags().end());
}

} // namespace vexa
