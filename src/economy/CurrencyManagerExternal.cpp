#include "economy/CurrencyManagerExternal.h"

namespace vexa
{

std::unique_ptr<CurrencyManager::Storage> CurrencyManagerExternal::MakeStorage() const
{
    auto storage = std::make_unique<JsonDataStorageDirtyExternal<CurrencySO>>(
        DataStorageSaveName, SavingSettings::Get().WordOf(DataStorageSaveName), !UseAsyncLoad);
    _external = storage.get();
    return storage;
}

bool CurrencyManagerExternal::ExternalLoadData(const std::string& data, bool disableEncryption)
{
    BaseWalletData& own = _external->Data().GlobalWalletData;
    // The pockets write into these records, so they stay.
    const BaseWalletData before = own;
    // What the other device owes, it pays itself.
    const std::vector<RewardHandle> owed = _external->Data().OwedRewards;
    const bool isRead = _external->ExternalLoadData(data, true, disableEncryption);
    _external->Data().OwedRewards = owed;
    const BaseWalletData imported = std::exchange(own, before);
    if (!isRead)
        return false;
    own.OverrideCurrencyPockets(imported);
    for (const auto& currency : CurrencyDefinitions)
        if (ACurrencyPocket* pocket = GlobalWallet() ? GlobalWallet()->GetCurrencyPocket(currency.Get()) : nullptr)
            pocket->Reload();
    _external->SetDirty(DirtyFlag::OnEndOfFrame);
    return true;
}

} // namespace vexa
