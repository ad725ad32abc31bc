#pragma once

#include "economy/CurrencyAmount.h"
#include "economy/rewards/IRewardInstance.h"

namespace vexa
{

/// What rewards and their definitions share: the amount, and how it stands in saves.
template <class T, class Base>
class TCurrencyReward : public Base
{
public:
    TCurrencyReward() = default;
    explicit TCurrencyReward(const TCurrencyAmount<T>& amount) : CurrencyAmount(amount) {}

    TCurrencyAmount<T> CurrencyAmount;

    std::string CurrencyID() const { return CurrencyAmount.UniqueID(); }
    void SetCurrencyID(const std::string& id) { CurrencyAmount = {id, CurrencyAmount.Value}; }
    T Amount() const { return CurrencyAmount.Value; }
    void SetAmount(T amount) { CurrencyAmount.Value = amount; }
};

/// So much of a currency.
class ICurrencyRewardInstance : public ARewardInstance
{
public:
    virtual const ICurrencyAmount& GetCurrencyAmount() const = 0;
};

template <class T>
class TCurrencyRewardInstance : public TCurrencyReward<T, ICurrencyRewardInstance>
{
public:
    using TCurrencyReward<T, ICurrencyRewardInstance>::TCurrencyReward;
    const ICurrencyAmount& GetCurrencyAmount() const override { return this->CurrencyAmount; }

    static void Describe(engine::TypeDescription<TCurrencyRewardInstance>& type);
};
using CurrencyIntRewardInstance = TCurrencyRewardInstance<std::int32_t>;
using CurrencyDoubleRewardInstance = TCurrencyRewardInstance<double>;

/// Marks what a CurrencyMultiRewardDefinition may hold.
class ICurrencyRewardDefinition : public IRewardDefinition
{
};

template <class T>
class TCurrencyRewardDefinition : public TCurrencyReward<T, ICurrencyRewardDefinition>
{
public:
    RewardHandle CreateReward() const override
    {
        return std::make_shared<TCurrencyRewardInstance<T>>(this->CurrencyAmount);
    }

    static void Describe(engine::TypeDescription<TCurrencyRewardDefinition>& type);
};
using CurrencyIntRewardDefinition = TCurrencyRewardDefinition<std::int32_t>;
using CurrencyDoubleRewardDefinition = TCurrencyRewardDefinition<double>;

class CurrencyMultiRewardDefinition : public IRewardDefinition
{
public:
    std::vector<std::shared_ptr<ICurrencyRewardDefinition>> CurrencyRewards;

    RewardHandle CreateReward() const override;
    void AppendNewReward(MultiRewardInstance& rewards) const;

    static void Describe(engine::TypeDescription<CurrencyMultiRewardDefinition>& type);
};

inline RewardHandle ToRewardInstance(const CurrencyAmountInt& amount)
{
    return std::make_shared<CurrencyIntRewardInstance>(amount);
}
RewardHandle ToRewardInstance(const std::vector<CurrencyAmountInt>& amounts);

/// All currency rewards in a reward, however deep they lie, in their order.
std::vector<ICurrencyRewardInstance*> ExtractCurrencyRewards(const RewardHandle& reward);
std::vector<engine::Ref<const ABaseCurrencyDefinition>> ExtractCurrencyDefinitions(const RewardHandle& reward);
/// Those in one of these currencies.
std::vector<ICurrencyRewardInstance*>
ExtractSpecificCurrencyRewards(const RewardHandle& reward,
                               const std::vector<engine::Ref<CurrencyDefinitionInt>>& currencies);

/// Whole numbers are rounded, halves to even. Bundles within the bundle only with `includeNestedCurrencies`.
void MultiplyCurrencies(const RewardHandle& reward, float multiplier, bool includeNestedCurrencies);

} // namespace vexa
