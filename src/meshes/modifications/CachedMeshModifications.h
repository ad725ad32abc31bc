#pragma once

#include "engine/graphics/Mesh.h"

#include <memory>

namespace vexa
{

class MeshModificationWrapper;

/// Keeps changed copies of meshes, so that equal models share them. A copy is found by its source, and by a number that
/// says what was done to it. Whoever shows one shares it: clearing the cache frees only what nobody shows.
class CachedMeshModifications
{
public:
    /// Stores or replaces an entry.
    static void CacheModifiedMesh(const engine::Mesh& originalMesh, std::shared_ptr<engine::Mesh> modifiedMesh);
    /// Shows the copy of what the wrapper showed first; false when there is none.
    static bool TrySetCachedModifiedMesh(MeshModificationWrapper& wrapper);
    /// Forgets those without a number.
    static void ClearCache();

    static void CacheModifiedMeshAdvanced(const engine::Mesh& originalMesh, std::shared_ptr<engine::Mesh> modifiedMesh,
                                          std::size_t hash);
    static bool TrySetCachedModifiedMeshAdvanced(MeshModificationWrapper& wrapper, std::size_t hash);
    static void ClearCacheAdvanced();
};

} // namespace vexa
