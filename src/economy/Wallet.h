#pragma once

#include "economy/CurrencyAmount.h"
#include "economy/CurrencyPocket.h"
#include "foundation/saving/ISaveObjectDirty.h"

#include "engine/base/Value.h"

#include <functional>
#include <map>
#include <span>

namespace vexa
{

/// The saved side of a wallet.
class IWalletData
{
public:
    virtual ~IWalletData() = default;
    virtual const std::vector<std::shared_ptr<ACurrencyPocketSO>>& CurrencyPocketSOs() const = 0;
    virtual void AddCurrencyPocketSO(std::shared_ptr<ACurrencyPocketSO> record) = 0;
};

class BaseWalletData : public IWalletData
{
public:
    const std::vector<std::shared_ptr<ACurrencyPocketSO>>& CurrencyPocketSOs() const override { return _items; }
    void AddCurrencyPocketSO(std::shared_ptr<ACurrencyPocketSO> record) override;
    virtual void WriteDefaults() { _items.clear(); }

    /// Takes over balances: those of known currencies are copied, new ones added.
    void OverrideCurrencyPockets(const BaseWalletData& other);

    static void Describe(engine::TypeDescription<BaseWalletData>& type);

private:
    void DropMissing();

    std::vector<std::shared_ptr<ACurrencyPocketSO>> _items;
};

/// The one place through which balances change. Every change exists silently, giving back an entry that is shown later,
/// and plainly, shown at once. A currency that the wallet does not hold, or an amount of the other kind, changes
/// nothing. Spending is never refused: ask HasEnoughCurrency first.
///
/// The value signal speaks twice of each change: with the previous balance as a number, then with the whole change as
/// `ChangeRecord`. Who counts changes listens for the record.
class Wallet : public engine::Object
{
public:
    template <class T>
    using Entry = typename TCurrencyPocket<T>::CurrencyPocketChangeEntry;
    /// A change of a balance as an object that signals carry.
    template <class T>
    struct ChangeRecord : engine::Object
    {
        explicit ChangeRecord(const typename TCurrencyPocket<T>::CurrencyChange& change) : Change(change) {}
        typename TCurrencyPocket<T>::CurrencyChange Change;
    };

    /// Gives each definition a pocket: over its saved record, or a new one with the initial amount.
    Wallet(std::string walletID, IWalletData& walletData, ISaveObjectDirty* saveObjectDirty,
           std::span<const engine::Ref<ABaseCurrencyDefinition>> currencyDefinitions);
    /// Its pockets report to it where it is.
    Wallet(const Wallet&) = delete;

    const std::string WalletID;

    ACurrencyPocket* InitCurrencyPocket(const ABaseCurrencyDefinition& definition,
                                        const std::function<void(ACurrencyPocket&)>& onNewPocket = {});

    ACurrencyPocket* GetCurrencyPocket(const std::string& id) const;
    ACurrencyPocket* GetCurrencyPocket(const ABaseCurrencyDefinition* definition) const;
    CurrencyPocketInt* GetIntCurrencyPocket(const std::string& id) const { return GetPocket<std::int32_t>(id); }
    CurrencyPocketInt* GetIntCurrencyPocket(const ABaseCurrencyDefinition& definition) const
    {
        return GetIntCurrencyPocket(definition.UniqueID);
    }
    CurrencyPocketDouble* GetDoubleCurrencyPocket(const std::string& id) const { return GetPocket<double>(id); }
    CurrencyPocketDouble* GetDoubleCurrencyPocket(const ABaseCurrencyDefinition& definition) const
    {
        return GetDoubleCurrencyPocket(definition.UniqueID);
    }
    bool CanHoldCurrency(const ABaseCurrencyDefinition* definition) const { return GetCurrencyPocket(definition); }

    template <class T>
    bool HasEnoughCurrency(const std::string& id, T minimum) const
    {
        const auto* pocket = GetPocket<T>(id);
        return pocket && pocket->Value() >= minimum;
    }
    template <class T>
    bool HasEnoughCurrency(const TCurrencyAmount<T>& amount) const
    {
        return HasEnoughCurrency(amount.UniqueID(), amount.Value);
    }
    template <class T>
    bool HasEnoughCurrency(const std::vector<TCurrencyAmount<T>>& amounts) const
    {
        for (const auto& amount : amounts)
            if (!HasEnoughCurrency(amount))
                return false;
        return true;
    }
    bool HasEnoughCurrency(const ICurrencyAmount* amount) const;

    // --- Changes. T is std::int32_t or double. `flag` says how soon the change must be saved. ---

    template <class T>
    Entry<T> SetCurrencySilent(const std::string& id, T value, DirtyFlag flag)
    {
        return Change<T>(id, value, &TCurrencyPocket<T>::Set, flag);
    }
    template <class T>
    Entry<T> AddCurrencySilent(const std::string& id, T value, DirtyFlag flag)
    {
        return Change<T>(id, value, &TCurrencyPocket<T>::Add, flag);
    }
    template <class T>
    Entry<T> SpendCurrencySilent(const std::string& id, T value, DirtyFlag flag)
    {
        return Change<T>(id, value, &TCurrencyPocket<T>::Subtract, flag);
    }
    template <class T>
    Entry<T> SetCurrencySilent(const ACurrencyDefinition<T>& definition, std::type_identity_t<T> value, DirtyFlag flag)
    {
        return SetCurrencySilent<T>(definition.UniqueID, value, flag);
    }
    template <class T>
    Entry<T> AddCurrencySilent(const ACurrencyDefinition<T>& definition, std::type_identity_t<T> value, DirtyFlag flag)
    {
        return AddCurrencySilent<T>(definition.UniqueID, value, flag);
    }
    template <class T>
    Entry<T> SpendCurrencySilent(const ACurrencyDefinition<T>& definition, std::type_identity_t<T> value,
                                 DirtyFlag flag)
    {
        return SpendCurrencySilent<T>(definition.UniqueID, value, flag);
    }
    template <class T>
    Entry<T> SetCurrencySilent(const TCurrencyAmount<T>& amount, DirtyFlag flag)
    {
        return SetCurrencySilent(amount.UniqueID(), amount.Value, flag);
    }
    template <class T>
    Entry<T> AddCurrencySilent(const TCurrencyAmount<T>& amount, DirtyFlag flag)
    {
        return AddCurrencySilent(amount.UniqueID(), amount.Value, flag);
    }
    template <class T>
    Entry<T> SpendCurrencySilent(const TCurrencyAmount<T>& amount, DirtyFlag flag)
    {
        return SpendCurrencySilent(amount.UniqueID(), amount.Value, flag);
    }
    /// Every entry goes to `onChange`.
    template <class T>
    void AddCurrencySilent(const std::vector<TCurrencyAmount<T>>& amounts,
                           const std::function<void(const Entry<T>&)>& onChange, DirtyFlag flag)
    {
        for (const auto& amount : amounts)
        {
            const Entry<T> entry = AddCurrencySilent(amount, flag);
            if (onChange)
                onChange(entry);
        }
    }
    /// Adds every entry to `entries`, and saves at the end of the frame.
    template <class T>
    void AddCurrencySilent(const std::vector<TCurrencyAmount<T>>& amounts,
                           std::vector<std::shared_ptr<IUpdateCurrencyDisplayValue>>& entries)
    {
        for (const auto& amount : amounts)
            entries.push_back(std::make_shared<Entry<T>>(AddCurrencySilent(amount, DirtyFlag::OnEndOfFrame)));
    }

    // With an amount of either kind; null when the wallet does not hold the currency. An amount of the other kind than
    // its currency is an error.

    // What these give back is shown once, and at the latest when it is dropped.
    std::shared_ptr<IUpdateCurrencyDisplayValue> SetCurrencySilent(const ICurrencyAmount& amount, DirtyFlag flag);
    std::shared_ptr<IUpdateCurrencyDisplayValue> AddCurrencySilent(const ICurrencyAmount& amount, DirtyFlag flag);
    std::shared_ptr<IUpdateCurrencyDisplayValue> SpendCurrencySilent(const ICurrencyAmount& amount, DirtyFlag flag);

    // The same, shown at once: an id or a definition with a value, or an amount of any kind.

    template <class T>
    void SetCurrency(const std::string& id, T value, DirtyFlag flag)
    {
        SetCurrencySilent(id, value, flag).ApplyToDisplayValue();
    }
    template <class T>
    void AddCurrency(const std::string& id, T value, DirtyFlag flag)
    {
        AddCurrencySilent(id, value, flag).ApplyToDisplayValue();
    }
    template <class T>
    void SpendCurrency(const std::string& id, T value, DirtyFlag flag)
    {
        SpendCurrencySilent(id, value, flag).ApplyToDisplayValue();
    }
    template <class T>
    void SetCurrency(const ACurrencyDefinition<T>& definition, std::type_identity_t<T> value, DirtyFlag flag)
    {
        SetCurrency<T>(definition.UniqueID, value, flag);
    }
    template <class T>
    void AddCurrency(const ACurrencyDefinition<T>& definition, std::type_identity_t<T> value, DirtyFlag flag)
    {
        AddCurrency<T>(definition.UniqueID, value, flag);
    }
    template <class T>
    void SpendCurrency(const ACurrencyDefinition<T>& definition, std::type_identity_t<T> value, DirtyFlag flag)
    {
        SpendCurrency<T>(definition.UniqueID, value, flag);
    }
    void SetCurrency(const ICurrencyAmount& amount, DirtyFlag flag);
    void AddCurrency(const ICurrencyAmount& amount, DirtyFlag flag);
    void SpendCurrency(const ICurrencyAmount& amount, DirtyFlag flag);
    template <class T>
    void SetCurrency(const std::vector<TCurrencyAmount<T>>& amounts, DirtyFlag flag)
    {
        for (const auto& amount : amounts)
            SetCurrency(amount, flag);
    }
    template <class T>
    void AddCurrency(const std::vector<TCurrencyAmount<T>>& amounts, DirtyFlag flag)
    {
        for (const auto& amount : amounts)
            AddCurrency(amount, flag);
    }
    template <class T>
    void SpendCurrency(const std::vector<TCurrencyAmount<T>>& amounts, DirtyFlag flag)
    {
        for (const auto& amount : amounts)
            SpendCurrency(amount, flag);
    }

    // Only what is shown; the balance stays.

    template <class T>
    void SetCurrencyDisplayValue(const ACurrencyDefinition<T>& definition, std::type_identity_t<T> value)
    {
        if (auto* pocket = GetPocket<T>(definition.UniqueID))
            pocket->SetDisplayValue(value);
    }
    template <class T>
    void AddToCurrencyDisplayValue(const ACurrencyDefinition<T>& definition, std::type_identity_t<T> value)
    {
        if (auto* pocket = GetPocket<T>(definition.UniqueID))
            pocket->AddDisplayValue(value);
    }
    template <class T>
    void SubtractFromCurrencyDisplayValue(const ACurrencyDefinition<T>& definition, std::type_identity_t<T> value)
    {
        if (auto* pocket = GetPocket<T>(definition.UniqueID))
            pocket->SubtractDisplayValue(value);
    }

    /// The pocket, and the previous balance or a ChangeRecord.
    engine::Signal<ACurrencyPocket&, const engine::Value&> SignalOnCurrencyChange;
    /// The pocket and the number shown before.
    engine::Signal<ACurrencyPocket&, const engine::Value&> SignalOnCurrencyDisplayValueChange;
    /// The pocket, the difference, and where it comes from.
    engine::Signal<ACurrencyPocket&, const engine::Value&, const std::optional<glm::vec3>&> SignalOnAnimatedValueChange;

    void Dispose();

private:
    template <class T>
    TCurrencyPocket<T>* GetPocket(const std::string& id) const
    {
        return dynamic_cast<TCurrencyPocket<T>*>(GetCurrencyPocket(id));
    }
    template <class T>
    Entry<T> Change(const std::string& id, T value,
                    Entry<T> (TCurrencyPocket<T>::*change)(const typename TCurrencyPocket<T>::Masked&), DirtyFlag flag);
    template <class Call>
    std::shared_ptr<IUpdateCurrencyDisplayValue> ByKind(const ICurrencyAmount& amount, Call call);
    template <class T>
    void ListenTo(TCurrencyPocket<T>& pocket);
    std::unique_ptr<ACurrencyPocket> TryLoadCurrencyPocket(const ABaseCurrencyDefinition& definition) const;

    template <class T>
    void OnChange(TCurrencyPocket<T>& pocket, const typename TCurrencyPocket<T>::CurrencyChange& change);
    template <class T>
    void OnDisplayChange(TCurrencyPocket<T>& pocket, const typename TCurrencyPocket<T>::CurrencyChange& change);
    template <class T>
    void OnAnimate(TCurrencyPocket<T>& pocket, const typename TCurrencyPocket<T>::CurrencyAnimatedChange& change);

    IWalletData* _walletData;
    ISaveObjectDirty* _saveObjectDirty;
    std::map<std::string, std::unique_ptr<ACurrencyPocket>> _pockets;
};

} // namespace vexa
