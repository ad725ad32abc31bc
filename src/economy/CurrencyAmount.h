#pragma once

#include "economy/CurrencyDefinition.h"

namespace vexa
{

class ICurrencyAmount
{
public:
    virtual ~ICurrencyAmount() = default;
    virtual const ABaseCurrencyDefinition* GetDefinition() const = 0;
    virtual std::string GetID() const = 0;
    virtual bool IsFree() const = 0;
};

/// So much of one currency: a price, a cost, a reward.
template <class T>
class TCurrencyAmount : public ICurrencyAmount
{
public:
    engine::Ref<const ACurrencyDefinition<T>> CurrencyDefinition;
    T Value = 0;

    TCurrencyAmount() = default;
    TCurrencyAmount(const ACurrencyDefinition<T>* definition, T value) : CurrencyDefinition(definition), Value(value) {}
    TCurrencyAmount(const std::string& uniqueID, T value)
        : TCurrencyAmount(CurrencyHelper::GetDefinition<ACurrencyDefinition<T>>(uniqueID), value)
    {
    }

    /// The currency's id, or a fixed text that no currency has.
    std::string UniqueID() const;
    const ABaseCurrencyDefinition* GetDefinition() const override { return CurrencyDefinition.Get(); }
    std::string GetID() const override { return UniqueID(); }
    bool IsFree() const override { return Value == 0; }

    /// Below 0 when this is less than the other amount of the same currency. Equal amounts give 1: callers ask for
    /// "cheaper than" and nothing else.
    int CompareTo(const TCurrencyAmount& other) const
    {
        if (!CurrencyDefinition || !other.CurrencyDefinition || !(CurrencyDefinition == other.CurrencyDefinition))
            return 0;
        return Value < other.Value ? -1 : 1;
    }

    // The same currency with another value. Whole numbers wrap around.

    TCurrencyAmount CopySet(T newValue) const { return {CurrencyDefinition.Get(), newValue}; }
    TCurrencyAmount CopyAdd(T addValue) const;
    TCurrencyAmount CopyMultiply(T multiplyBy) const;

    static void Describe(engine::TypeDescription<TCurrencyAmount>& type);

private:
    // How it stands in saves: by the currency's id.
    void SetUniqueID(const std::string& uniqueID)
    {
        CurrencyDefinition = CurrencyHelper::GetDefinition<ACurrencyDefinition<T>>(uniqueID);
    }
};
using CurrencyAmountInt = TCurrencyAmount<std::int32_t>;
using CurrencyAmountDouble = TCurrencyAmount<double>;

/// As TCurrencyAmount::CompareTo; 0 for two kinds of amounts.
int CompareTo(const ICurrencyAmount* currencyAmount, const ICurrencyAmount* other);

/// Adds `b` when it is of the same currency.
CurrencyAmountInt operator+(const CurrencyAmountInt& a, const CurrencyAmountInt& b);

} // namespace vexa
