#pragma once

#include "engine/describe/TypeDescription.h"
#include "foundation/saving/AJsonDataStorageDirty.h"

namespace vexa
{

/// Loads a save object of class T when it is made, and writes it when it is asked to.
template <class T, class Base = AJsonDataStorage>
class JsonDataStorage : public Base
{
public:
    /// `kluc` is the storage's own word, from SavingSettings; without one the file is plain text. With `autoLoad` false
    /// the object only gets its defaults.
    explicit JsonDataStorage(std::string uniqueSaveID, std::string_view kluc = {}, bool autoLoad = true,
                             std::string_view extension = "dat")
        : Base(std::move(uniqueSaveID), kluc, extension)
    {
        this->Initialize(_data, engine::ClassOf<T>(), autoLoad);
    }

    /// Stays the same object for the storage's whole life.
    T& Data() { return _data; }

    void WriteDefaults() override
    {
        _data = T();
        _data.WriteDefaults();
    }

private:
    T _data;
};

/// The usual storage: its object is written as soon as its dirty flag says.
template <class T>
using JsonDataStorageDirty = JsonDataStorage<T, AJsonDataStorageDirty>;

} // namespace vexa
