#pragma once

#include "economy/rewards/IRewardInstance.h"
#include "economy/Wallet.h"
#include "foundation/saving/JsonDataStorage.h"

namespace vexa
{

/// The way to the player's own wallet.
class ICurrencyManager
{
public:
    virtual ~ICurrencyManager() = default;
    /// Null until it is loaded.
    virtual Wallet* GlobalWallet() const = 0;
    /// For whoever may come first: `co_await engine::Until(&ICurrencyManager::IsWalletLoaded)`.
    static bool IsWalletLoaded();
    /// The player's pocket of this currency; null when there is none, or nobody who knows.
    static ACurrencyPocket* OwnPocket(const ABaseCurrencyDefinition* currency);
    /// Has the player enough for this? Not as long as nobody knows.
    static bool CanPay(const CurrencyAmountInt& price);

    /// The player has earned this, and takes it later. Call it in the frame in which you write down what earned it, and
    /// claim this very reward then. Whatever happens in between, the player gets it, once: what nobody has claimed when
    /// the game starts again is paid then.
    virtual void Owe(RewardHandle reward, DirtyFlag flag = DirtyFlag::OnEndOfFrame) = 0;

    // The wallet's most used operations; the others are there. An error while there is no wallet.

    template <class... Args>
    bool HasEnoughCurrency(const Args&... args) const
    {
        return Existing().HasEnoughCurrency(args...);
    }
    template <class... Args>
    void AddCurrency(const Args&... args)
    {
        Existing().AddCurrency(args...);
    }
    template <class... Args>
    auto AddCurrencySilent(const Args&... args)
    {
        return Existing().AddCurrencySilent(args...);
    }
    template <class... Args>
    void SpendCurrency(const Args&... args)
    {
        Existing().SpendCurrency(args...);
    }
    template <class Currency>
    CurrencyPocketInt* GetIntCurrencyPocket(const Currency& currency) const
    {
        return Existing().GetIntCurrencyPocket(currency);
    }

private:
    Wallet& Existing() const;
};

/// What the currency file holds.
class CurrencySO : public AJsonSaveObjectDirty
{
public:
    BaseWalletData GlobalWalletData;
    /// Here and not in a file of their own: a reward is paid and no longer owed in one write.
    std::vector<RewardHandle> OwedRewards;

    static void Describe(engine::TypeDescription<CurrencySO>& type);
};

/// Loads the player's wallet and lets rewards be paid into it.
class CurrencyManager : public AServiceManager<ICurrencyManager>, public ICurrencyManager
{
public:
    std::string DataStorageSaveName = "_CRC";
    std::string GlobalWalletID = "Global";
    /// What the wallet holds. An empty list means all that a player can own.
    std::vector<engine::Ref<ABaseCurrencyDefinition>> CurrencyDefinitions;
    /// On a worker: the wallet comes some frames later.
    bool UseAsyncLoad = false;

    Wallet* GlobalWallet() const override { return _globalWallet.get(); }
    void Owe(RewardHandle reward, DirtyFlag flag) override;

    static void Describe(engine::TypeDescription<CurrencyManager>& type);

protected:
    using Storage = JsonDataStorageDirty<CurrencySO>;

    void RegisterOnCreate() override;
    virtual std::unique_ptr<Storage> MakeStorage() const;

private:
    /// When it is read, so that what is wrong with a currency keeps the scene from loading.
    void FillCurrencies() { CurrencyDefinitions = CurrencyHelper::ListedOrOwned(CurrencyDefinitions); }
    void OnStarted() override { StartRoutine(PayOwedRewards()); }
    void OnLoaded(CurrencySO& data);
    engine::Routine PayOwedRewards();
    /// Those that are still to be claimed.
    std::vector<RewardHandle>& OwedRewards();

    std::unique_ptr<Storage> _storage;
    std::unique_ptr<Wallet> _globalWallet;
};
using HexCurrencyManager = CurrencyManager;

} // namespace vexa
