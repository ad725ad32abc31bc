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

bool ICurrencyManager::CanPay(const CurrencyAmountInt& price)
{
    return IsWalletLoaded() && AGame::Service<ICurrencyManager>()->HasEnoughCurrency(price);
}

void CurrencySO::Describe(engine::TypeDescription<CurrencySO>& type)
{
    type.Field("GlobalW", &CurrencySO::GlobalWalletData);
    type.Field("owed", &CurrencySO::OwedRewards).ReplacedOnRead();
}

void CurrencyManager::Describe(engine::TypeDescription<CurrencyManager>& type)
{
    type.Extends<AServiceManager>();
    type.Field("DataStorageSaveName", &CurrencyManager::DataStorageSaveName);
    type.Field("GlobalWalletID", &CurrencyManager::GlobalWalletID);
    type.Field("CurrencyDefinitions", &CurrencyManager::CurrencyDefinitions);
    type.AfterRead(&CurrencyManager::FillCurrencies);
    type.Field("UseAsyncLoad", &CurrencyManager::UseAsyncLoad);
}

void CurrencyManager::RegisterOnCreate()
{
    AServiceManager::RegisterOnCreate();
    FillCurrencies();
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

std::vector<RewardHandle>& CurrencyManager::OwedRewards()
{
    std::vector<RewardHandle>& owed = _storage->Data().OwedRewards;
    std::erase_if(owed, [](const RewardHandle& reward) { return !reward || reward->IsClaimed(); });
    return owed;
}

void CurrencyManager::Owe(RewardHandle reward, DirtyFlag flag)
{
    OwedRewards().push_back(std::move(reward));
    _storage->SetDirty(flag);
}

engine::Routine CurrencyManager::PayOwedRewards()
{
    co_await engine::Until([this] { return _globalWallet != nullptr; });
    // By then everybody is there who pays rewards of other kinds.
    co_await engine::NextFrame();
    // A copy: who hears of the money may owe the player something new.
    for (const RewardHandle& reward : std::vector(OwedRewards()))
    {
        GetSceneObject().GetComponent<GlobalCurrencyClaimer>()->TryClaim(*reward);
        _storage->SetDirty(DirtyFlag::OnEndOfFrame);
    }
}

} // namespace vexa
