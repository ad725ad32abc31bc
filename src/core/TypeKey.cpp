#include "core/TypeKey.h"

#include <mutex>
#include <typeindex>
#include <unordered_map>

namespace vexa
{

TypeKey::TypeKey(const std::type_info& type)
{
    static std::mutex mutex;
    static std::unordered_map<std::type_index, std::size_t> indices;
    const std::lock_guard lock(mutex);
    _index = indices.try_emplace(type, indices.size()).first->second;
}

} // namespace vexa
