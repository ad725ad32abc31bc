/*
 * Keeps two separate tables of changed meshes in the engine's context, one by source mesh alone
 * and one by source and number. Storing in one or clearing it leaves the other as it is. A hit
 * goes straight to the wrapper, which then shares ownership of the copy.
 */
#include "meshes/modifications/CachedMeshModifications.h"

#include "engine/base/Context.h"
#include "engine/base/Ref.h"
#include "meshes/modifications/MeshModificationWrapper.h"

#include <map>

namespace vexa
{
namespace
{

/// The address finds an entry, the reference tells whether it is still the same mesh that lies there.
struct Entry
{
    engine::Ref<const engine::Mesh> Original;
    std::shared_ptr<engine::Mesh> Modified;
};

template <class Key>
struct Entries
{
    // An ordered map takes the pair as a key without a hash function of its own.
    std::map<Key, Entry> All;

    void Store(const Key& key, const engine::Mesh& original, std::shared_ptr<engine::Mesh> modified)
    {
        All[key] = {&original, std::move(modified)};
    }
    // An entry whose source is gone counts as missing, since a new mesh may lie at the same
    // address. It stays in the map until it is replaced or the table is cleared.
    bool Show(const Key& key, MeshModificationWrapper& wrapper) const
    {
        const auto found = All.find(key);
        if (found == All.end() || !found->second.Original)
            return false;
        wrapper.SetModifiedMesh(found->second.Modified);
        return true;
    }
};

using PlainEntries = Entries<const engine::Mesh*>;
using NumberedEntries = Entries<std::pair<const engine::Mesh*, std::size_t>>;

} // namespace

void CachedMeshModifications::CacheModifiedMesh(const engine::Mesh& originalMesh,
                                                std::shared_ptr<engine::Mesh> modifiedMesh)
{
    engine::Context::Get<PlainEntries>().Store(&originalMesh, originalMesh, std::move(modifiedMesh));
}

// Asks by the original, not by what is shown now, so a wrapper that already shows a copy still
// finds its entry.
bool CachedMeshModifications::TrySetCachedModifiedMesh(MeshModificationWrapper& wrapper)
{
    return engine::Context::Get<PlainEntries>().Show(wrapper.OriginalMesh(), wrapper);
}

void CachedMeshModifications::ClearCache()
{
    engine::Context::Get<PlainEntries>().All.clear();
}

void CachedMeshModifications::CacheModifiedMeshAdvanced(const engine::Mesh& originalMesh,
                                                        std::shared_ptr<engine::Mesh> modifiedMesh, std::size_t hash)
{
    engine::Context::Get<NumberedEntries>().Store({&originalMesh, hash}, originalMesh, std::move(modifiedMesh));
}

// The number must match exactly: copies under 1 and 2 of the same mesh stand side by side.
bool CachedMeshModifications::TrySetCachedModifiedMeshAdvanced(MeshModificationWrapper& wrapper, std::size_t hash)
{
    return engine::Context::Get<NumberedEntries>().Show({wrapper.OriginalMesh(), hash}, wrapper);
}

void CachedMeshModifications::ClearCacheAdvanced()
{
    engine::Context::Get<NumberedEntries>().All.clear();
}

} // namespace vexa
