#pragma once

#include "economy/Wallet.h"

namespace vexa
{

/// The player's own wallet, as a service. What is not here is offered by the wallet itself.
class ICurrencyManager
{
public:
    virtual ~ICurrencyManager() = default;

    /// Null until the player's currencies have been read.
    virtual Wallet* GlobalWallet() const = 0;

    auto* SignalOnCurrencyChange() const { return GlobalWallet() ? &GlobalWallet()->SignalOnCurrencyChange : nullptr; }
    CurrencyPocketInt* GetIntCurrencyPocket(const ABaseCurrencyDefinition& definition) const
    {
        return GlobalWallet()->GetIntCurrencyPocket(definition);
    }
    /// 0 for a currency that the wallet does not hold.
    std::int32_t GetAmount(const ABaseCurrencyDefinition& definition) const
    {
        const auto* pocket = GetIntCurrencyPocket(definition);
        return pocket ? static_cast<std::int32_t>(pocket->Value()) : 0;
    }
    template <class Amount>
    bool HasEnoughCurrency(const Amount& amount) const
    {
        return GlobalWallet()->HasEnoughCurrency(amount);
    }
    bool HasEnoughCurrency(const std::string& id, std::int32_t minimum) const
    {
        return GlobalWallet()->HasEnoughCurrency<std::int32_t>(id, minimum);
    }
    void AddCurrency(const std::string& id, std::int32_t value, DirtyFlag flag)
    {
        GlobalWallet()->AddCurrency<std::int32_t>(id, value, flag);
    }
    /// Booked now, to be shown when it arrives.
    Wallet::Entry<std::int32_t> AddCurrencySilent(const CurrencyAmountInt& amount, DirtyFlag flag)
    {
        return GlobalWallet()->AddCurrencySilent(amount, flag);
    }
    void AddToCurrencyDisplayValue(const CurrencyDefinitionInt& definition, std::int32_t value)
    {
        GlobalWallet()->AddToCurrencyDisplayValue(definition, value);
    }
    void SpendCurrency(const CurrencyDefinitionInt& definition, std::int32_t value, DirtyFlag flag)
    {
        GlobalWallet()->SpendCurrency(definition, value, flag);
    }
    void SpendCurrency(const ICurrencyAmount& amount, DirtyFlag flag) { GlobalWallet()->SpendCurrency(amount, flag); }
};

} // namespace vexa
