#pragma once

#include "economy/CurrencyManager.h"
#include "foundation/saving/JsonDataStorageDirtyExternal.h"

namespace vexa
{

/// A manager whose wallet can be carried to another device as a text.
class CurrencyManagerExternal : public CurrencyManager
{
public:
    std::string ExternalSaveData(bool disableEncryption = false) const
    {
        return _external->ExternalSaveData(disableEncryption);
    }
    /// The balances of the text replace those of the same currencies. False, and nothing has changed, when it cannot be
    /// read.
    bool ExternalLoadData(const std::string& data, bool disableEncryption = false);

protected:
    std::unique_ptr<Storage> MakeStorage() const override;

private:
    /// The base owns it.
    mutable JsonDataStorageDirtyExternal<CurrencySO>* _external = nullptr;
};

} // namespace vexa
