#include "hexmap/entities/MapEntitiesContainer.h"

#include <algorithm>

namespace vexa
{

MapEntitiesContainer::~MapEntitiesContainer()
{
    for (Entry& entry : std::exchange(_mapEntities, {}))
        if (IMapEntity* entity = entry.Entity.Get())
        {
            entity->OnMapEntityRemoveFromMap().Remove(this, &MapEntitiesContainer::HandleRemove);
            entity->OnMapEntityDestroy().Remove(this, &MapEntitiesContainer::Drop);
            entity->Destroy();
        }
}

void MapEntitiesContainer::Add(std::shared_ptr<IMapEntity> entity)
{
    if (entity)
        Add(Entry{entity.get(), entity});
}

void MapEntitiesContainer::Add(IMapEntity& entity)
{
    Add(Entry{&entity, nullptr});
}

void MapEntitiesContainer::Add(Entry entry)
{
    IMapEntity& entity = *entry.Entity;
    _mapEntities.push_back(std::move(entry));
    _records->Add(entity.EntityData());
    entity.OnMapEntityRemoveFromMap().Add(this, &MapEntitiesContainer::HandleRemove);
    entity.OnMapEntityDestroy().Add(this, &MapEntitiesContainer::Drop);
    _onMapEntityAdded.Dispatch(entity);
}

bool MapEntitiesContainer::Remove(IMapEntity& entity)
{
    _records->Remove(entity.EntityData().get());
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
