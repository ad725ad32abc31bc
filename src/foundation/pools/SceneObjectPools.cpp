#include "foundation/pools/SceneObjectPools.h"

#include <algorithm>
#include <stdexcept>

namespace vexa
{

std::shared_ptr<PooledObjects> SceneObjectPools::CreatePool(std::string objectID, engine::SceneObject* sceneTemplate,
                                                            int capacity, bool instantiate,
                                                            engine::SceneObject* initialParent)
{
    if (!sceneTemplate)
        throw std::invalid_argument("SceneObjectPools.CreatePool - template is null");
    if (GetPool(objectID))
        return nullptr;
    auto pool = std::make_shared<PooledObjects>();
    pool->Initialize(std::move(objectID), *sceneTemplate, capacity, instantiate, initialParent);
    _pools.push_back(pool);
    return pool;
}

int SceneObjectPools::GetPoolIndex(std::string_view objectID) const
{
    const auto pool = std::ranges::find(_pools, objectID, &PooledObjects::ObjectID);
    return pool == _pools.end() ? -1 : static_cast<int>(pool - _pools.begin());
}

std::shared_ptr<PooledObjects> SceneObjectPools::GetPool(std::string_view objectID) const
{
    const int index = GetPoolIndex(objectID);
    return index < 0 ? nullptr : _pools[static_cast<std::size_t>(index)];
}

void SceneObjectPools::DestroyPool(std::string_view objectID)
{
    if (const auto pool = GetPool(objectID))
    {
        pool->Destroy();
        std::erase(_pools, pool);
    }
}

void SceneObjectPools::DestroyAllPools()
{
    for (const auto& pool : std::exchange(_pools, {}))
        pool->Destroy();
}

} // namespace vexa
