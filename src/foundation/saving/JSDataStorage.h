#pragma once

#include "foundation/saving/JsonDataStorage.h"

namespace vexa
{

class APlainDataStorage : public AJsonDataStorage
{
protected:
    using AJsonDataStorage::AJsonDataStorage;
    bool ReplacesLists() const override { return true; }
};

/// Holds an object without a dirty flag: it is written when somebody calls `Save`, on it or on the storage. Loading
/// replaces its lists.
template <class T>
class JSDataStorage : public JsonDataStorage<T, APlainDataStorage>
{
public:
    /// With `suppressLoading` the object only gets its defaults.
    explicit JSDataStorage(std::string uniqueSaveID, std::string_view kluc = {}, bool suppressLoading = false)
        : JsonDataStorage<T, APlainDataStorage>(std::move(uniqueSaveID), kluc, !suppressLoading)
    {
    }
    /// The file is always a ".dat". An extension would pass for `suppressLoading`, and the file never be read.
    JSDataStorage(std::string, std::string_view, const char*) = delete;
};

} // namespace vexa
