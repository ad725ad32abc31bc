#pragma once

#include "foundation/saving/JsonDataStorage.h"

namespace vexa
{

/// Holds an object without a dirty flag: it is written when somebody calls `Save`, on it or on the storage.
template <class T>
class JSDataStorage : public JsonDataStorage<T>
{
public:
    /// With `suppressLoading` the object only gets its defaults.
    explicit JSDataStorage(std::string uniqueSaveID, std::string_view kluc = {}, bool suppressLoading = false)
        : JsonDataStorage<T>(std::move(uniqueSaveID), kluc, !suppressLoading)
    {
    }
    /// The file is always a ".dat". An extension would pass for `suppressLoading`, and the file never be read.
    JSDataStorage(std::string, std::string_view, const char*) = delete;
};

} // namespace vexa
