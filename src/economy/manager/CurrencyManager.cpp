/*
 * Loads the currency save and builds the global wallet on top of it, at once or when an
 * asynchronous load reports back. The wallet works directly on the loaded data, so storage has to
 * come first and stay alive as long as the wallet. The external variant exports that data as text
 * and, on import, keeps the record objects that were there before.
 */
#include "economy/manager/CurrencyManager.h"

#include "engine/describe/TypeDescription.h"
#include "foundation/saving/SavingSettings.h"

namespace vexa
{

void CurrencySO::Describe(engine::TypeDescription<CurrencySO>& type)
{
    type.Field("GlobalW", &CurrencySO::GlobalWalletData);
}

void CurrencyManager::RegisterOnCreate()
{
    AServiceManager::RegisterOnCreate();
    _storage = std::make_unique<Storage>(DataStorageSaveName, SavingSettings::Get().WordOf(DataStorageSaveName), false);
    if (UseAsyncLoad)
    {
        // Until this runs, GlobalWallet() returns null; OnWalletReady marks the moment from which
        // it can be used.
        _storage->LoadAsync([this](CurrencySO&) { MakeWallet(); });
        return;
    }
    _storage->Load();
    MakeWallet();
}

void CurrencyManager::MakeWallet()
{
    CurrencySO& data = _storage->Data();
    // The data is passed twice: its wallet part holds the records, and the whole object is what
    // gets marked dirty.
    _globalWallet = std::make_unique<Wallet>(GlobalWalletID, data.GlobalWalletData, &data, CurrencyDefinitions);
    OnWalletReady();
}

void CurrencyManager::Describe(engine::TypeDescription<CurrencyManager>& type)
{
    type.Extends<AServiceManager<ICurrencyManager>>();
    type.Field("DataStorageSaveName", &CurrencyManager::DataStorageSaveName);
    type.Field("GlobalWalletID", &CurrencyManager::GlobalWalletID);
    type.Field("CurrencyDefinitions", &CurrencyManager::CurrencyDefinitions);
    type.Field("UseAsyncLoad", &CurrencyManager::UseAsyncLoad);
}

std::string CurrencyManagerExternal::ExternalSaveData(bool disableEncryption)
{
    return DataStorage().ExternalSaveData(disableEncryption);
}

bool CurrencyManagerExternal::ExternalLoadData(const std::string& data, bool overrideExisting, bool disableEncryption)
{
    BaseWalletData& wallet = DataStorage().Data().GlobalWalletData;
    // A copy of the list, not a reference: it keeps the old records alive while the read changes
    // the wallet's own list.
    auto records = wallet.CurrencyPocketSOs();
    const bool isRead = DataStorage().ExternalLoadData(data, overrideExisting, disableEncryption);
    // The pockets hold the records that were there: these stay, with the balances that were read.
    if (isRead)
        BaseWalletData::OverrideCurrencyPockets(records, wallet.CurrencyPocketSOs());
    // Emptied first because adding a record whose id is already present throws. This also runs
    // after a failed read.
    wallet.WriteDefaults();
    for (auto& record : records)
        wallet.AddCurrencyPocketSO(std::move(record));
    return isRead;
}

} // namespace vexa
