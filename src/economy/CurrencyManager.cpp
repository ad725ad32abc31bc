#include "economy/CurrencyManager.h"

#include "economy/rewards/GlobalCurrencyClaimer.h"
#include "foundation/saving/SavingSettings.h"

#include <stdexcept>

namespace vexa
{

Wallet& ICurrencyManager::Existing() const
{
    if (Wallet* wallet = GlobalWallet())
        return *wallet;
    throw std::logic_error("The player's wallet is not loaded yet");
}

bool ICurrencyManager::IsWalletLoaded()
{
    const auto* currencies = AGame::Service<ICurrencyManager>();
    return currencies && currencies->GlobalWallet();
}

ACurrencyPocket* ICurrencyManager::OwnPocket(const ABaseCurrencyDefinition* currency)
{
    return IsWalletLoaded() ? AGame::Service<ICurrencyManager>()->GlobalWallet()->GetCurrencyPocket(currency) : nullptr;
}

void CurrencySO::Describe(engine::TypeDescription<CurrencySO>& type)
{
    type.Field("GlobalW", &CurrencySO::GlobalWalletData);
}

void CurrencyManager::Describe(engine::TypeDescription<CurrencyManager>& type)
{
    type.Extends<AServiceManager>();
    type.Field("DataStorageSaveName", &CurrencyManager::DataStorageSaveName);
    type.Field("GlobalWalletID", &CurrencyManager::GlobalWalletID);
    type.Field("CurrencyDefinitions", &CurrencyManager::CurrencyDefinitions);
    type.Field("UseAsyncLoad", &CurrencyManager::UseAsyncLoad);
}

void CurrencyManager::RegisterOnCreate()
{
    AServiceManager::RegisterOnCreate();
    _storage = MakeStorage();
    if (UseAsyncLoad)
        _storage->LoadAsync([this](CurrencySO& data) { OnLoaded(data); });
    else
        OnLoaded(_storage->Data());
}

std::unique_ptr<CurrencyManager::Storage> CurrencyManager::MakeStorage() const
{
    return std::make_unique<Storage>(DataStorageSaveName, SavingSettings::Get().WordOf(DataStorageSaveName),
                                     !UseAsyncLoad);
}

void CurrencyManager::OnLoaded(CurrencySO& data)
{
    _globalWallet = std::make_unique<Wallet>(GlobalWalletID, data.GlobalWalletData, &data, CurrencyDefinitions);
    GetSceneObject().AddComponent<GlobalCurrencyClaimer>().Initialize(*_globalWallet);
}

} // namespace vexa
