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

    // Load and Save on a worker. The callback comes in a later frame, with the object. A storage does one of these once
    // in its life: false when it was done before.

    bool LoadAsync(std::function<void(T&)> onLoaded = {}) { return Base::LoadAsync(WithData(std::move(onLoaded))); }
    bool SaveAsync(std::function<void(T&)> onSaved = {}) { return Base::SaveAsync(WithData(std::move(onSaved))); }

    void WriteDefaults() override
    {
        _data = T();
        _data.WriteDefaults();
    }

private:
    std::function<void()> WithData(std::function<void(T&)> call)
    {
        return [this, call = std::move(call)]
        {
            if (call)
                call(_data);
        };
    }

    T _data;
};

/// The usual storage: its object is written as soon as its dirty flag says.
template <class T>
using JsonDataStorageDirty = JsonDataStorage<T, AJsonDataStorageDirty>;

} // namespace vexa
