#pragma once

#include "foundation/pools/PooledObjects.h"

#include <string_view>

namespace vexa
{

/// Pools by name. The game has one set for everybody, as a service; who wants pools of his own makes another and
/// destroys its pools in the end. Copies may come back to a pool that is destroyed: hold it by its pointer.
class SceneObjectPools : public engine::Object
{
public:
    /// Null when there is a pool of this name already.
    std::shared_ptr<PooledObjects> CreatePool(std::string objectID, engine::SceneObject* sceneTemplate,
                                              int capacity = 0, bool instantiate = false,
                                              engine::SceneObject* initialParent = nullptr);
    std::shared_ptr<PooledObjects> GetPool(std::string_view objectID) const;
    /// -1 when there is none.
    int GetPoolIndex(std::string_view objectID) const;
    void DestroyPool(std::string_view objectID);
    void DestroyAllPools();

private:
    std::vector<std::shared_ptr<PooledObjects>> _pools;
};

} // namespace vexa
