#pragma once

#include "engine/base/Log.h"
#include "engine/describe/Json.h"
#include "foundation/saving/JsonDataStorage.h"
#include "foundation/saving/SavingSettings.h"

namespace vexa
{

/// A storage whose object can be carried to another device as a text.
template <class T>
class JsonDataStorageDirtyExternal : public JsonDataStorageDirty<T>
{
public:
    explicit JsonDataStorageDirtyExternal(std::string uniqueSaveID, std::string_view kluc = {}, bool autoLoad = true,
                                          std::string_view extension = "dat")
        : JsonDataStorageDirty<T>(std::move(uniqueSaveID), kluc, autoLoad, extension)
    {
        if (!kluc.empty())
            _exportCrypt.emplace(kluc, SavingSettings::Get().Salt);
    }

    std::string ExternalSaveData(bool disableEncryption = false) const
    {
        const std::string text = this->Serialize();
        return _exportCrypt && !disableEncryption ? _exportCrypt->Encrypt(text) : text;
    }

    /// False when the text cannot be read; the object is then as it was. With `overrideExisting` what the text lacks
    /// keeps its value, else it gets its default. The file follows with the next save.
    bool ExternalLoadData(const std::string& data, bool overrideExisting, bool disableEncryption = false)
    {
        const auto text = _exportCrypt && !disableEncryption ? _exportCrypt->Decrypt(data) : std::optional(data);
        if (!text || !this->Fits(*text))
            return false;
        if (!overrideExisting)
            this->WriteDefaults();
        this->Populate(*text);
        return true;
    }

private:
    /// Tried out on another object first: what the player has must not be half overwritten.
    bool Fits(const std::string& text) const
    {
        return engine::Guard("Imported save",
                             [&]
                             {
                                 T trial;
                                 trial.WriteDefaults();
                                 engine::ReadJson(text, engine::ClassOf<T>(), &trial, {});
                             });
    }

    std::optional<Crypt> _exportCrypt;
};

} // namespace vexa
