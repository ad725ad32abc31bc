/*
 * Turns currency definitions into rewards, finds the currency rewards inside a bundle and scales
 * their amounts. The searches go through Collect and give out bare pointers into the reward, so
 * the caller's handle must outlive them. MultiplyCurrencies changes amounts in place, either
 * through such a search or on the direct parts alone.
 */
#include "economy/rewards/CurrencyRewards.h"

#include "engine/describe/TypeDescription.h"

#include <algorithm>
#include <cmath>

namespace vexa
{
namespace
{

// Depth first, in the order of the bundle. Null fails both casts and adds nothing, so empty places
// in a bundle need no check of their own.
void Collect(IRewardInstance* reward, std::vector<ICurrencyRewardInstance*>& found)
{
    if (auto* currency = dynamic_cast<ICurrencyRewardInstance*>(reward))
        found.push_back(currency);
    else if (auto* several = dynamic_cast<MultiRewardInstance*>(reward))
        for (const RewardHandle& each : several->Rewards)
            Collect(each.get(), found);
}

// Doubles are neither rounded nor limited. Null, a bundle or a reward of another kind stays as it
// is.
void Multiply(IRewardInstance* reward, float multiplier)
{
    if (auto* whole = dynamic_cast<CurrencyIntRewardInstance*>(reward))
    {
        // 5 times 1.5 is 7.5 and becomes 8, while 5 times 0.5 is 2.5 and becomes 2. A float holds
        // whole numbers exactly only up to 16777216, so larger amounts may already be rounded
        // before they are scaled.
        const float scaled = std::nearbyint(static_cast<float>(whole->CurrencyAmount.Value) * multiplier);
        constexpr float most = 2147483520; // The last one below 2^31.
        // Clamped before the cast, because converting a float that doesn't fit into the integer is
        // undefined. 2000000000 times 2 ends at 2147483520.
        whole->CurrencyAmount.Value = static_cast<std::int32_t>(std::clamp(scaled, -most, most));
    }
    else if (auto* real = dynamic_cast<CurrencyDoubleRewardInstance*>(reward))
        real->CurrencyAmount.Value *= multiplier;
}

} // namespace

// --- How they are saved, and how content says it ---

template <class C>
static void DescribeAmount(engine::TypeDescription<C>& type)
{
    // These two can be set in either order: setting the id keeps the value, and setting the value
    // keeps the currency.
    type.Property("UID", &C::CurrencyID, &C::SetCurrencyID);
    type.Property("V", &C::Amount, &C::SetAmount);
    // Last: copies of what content says keep its assets, also while nobody knows currencies by their id.
    type.Field("CurrencyAmount", &C::CurrencyAmount).ContentOnly();
}

template <class T>
void TCurrencyRewardInstance<T>::Describe(engine::TypeDescription<TCurrencyRewardInstance>& type)
{
    type.Tag(std::is_same_v<T, double> ? "crcDRew" : "crcIRew");
    // Brings in the claimed flag. Definitions have none, so theirs leaves this out.
    type.template Extends<ARewardInstance>();
    DescribeAmount(type);
}

template <class T>
void TCurrencyRewardDefinition<T>::Describe(engine::TypeDescription<TCurrencyRewardDefinition>& type)
{
    type.Tag(std::is_same_v<T, double> ? "crcDRewDef" : "crcIRewDef");
    DescribeAmount(type);
}

// The bodies of Describe are visible only in this file, so other files link against these
// instantiations. A further amount type needs its own lines here.
template class TCurrencyRewardInstance<std::int32_t>;
template class TCurrencyRewardInstance<double>;
template class TCurrencyRewardDefinition<std::int32_t>;
template class TCurrencyRewardDefinition<double>;

void CurrencyMultiRewardDefinition::Describe(engine::TypeDescription<CurrencyMultiRewardDefinition>& type)
{
    type.Field("CurrencyRewards", &CurrencyMultiRewardDefinition::CurrencyRewards).ContentOnly();
    type.Field("Rews", &CurrencyMultiRewardDefinition::CurrencyRewards);
}

RewardHandle CurrencyMultiRewardDefinition::CreateReward() const
{
    std::vector<RewardHandle> rewards;
    // An empty place is passed on as null, not skipped, since ToRewardInstance looks at the length
    // of the list before it drops nulls.
    for (const auto& each : CurrencyRewards)
        rewards.push_back(each ? each->CreateReward() : nullptr);
    return ToRewardInstance(std::move(rewards));
}

// Puts the parts straight into the given bundle. Adding the result of CreateReward instead would
// nest a second bundle as soon as there are several.
void CurrencyMultiRewardDefinition::AppendNewReward(MultiRewardInstance& rewards) const
{
    for (const auto& each : CurrencyRewards)
        if (each)
            rewards.AddReward(each->CreateReward());
}

// Amounts of the same currency are not merged, and an amount of zero still gets its reward. An
// empty list gives null.
RewardHandle ToRewardInstance(const std::vector<CurrencyAmountInt>& amounts)
{
    std::vector<RewardHandle> rewards;
    for (const CurrencyAmountInt& each : amounts)
        rewards.push_back(ToRewardInstance(each));
    return ToRewardInstance(std::move(rewards));
}

// --- Looking into them ---

std::vector<ICurrencyRewardInstance*> ExtractCurrencyRewards(const RewardHandle& reward)
{
    std::vector<ICurrencyRewardInstance*> found;
    Collect(reward.get(), found);
    return found;
}

std::vector<engine::Ref<const ABaseCurrencyDefinition>> ExtractCurrencyDefinitions(const RewardHandle& reward)
{
    std::vector<engine::Ref<const ABaseCurrencyDefinition>> found;
    // One entry for each reward, in the same order, so a currency that is paid twice is listed
    // twice.
    for (const ICurrencyRewardInstance* each : ExtractCurrencyRewards(reward))
        found.emplace_back(each->GetCurrencyAmount().GetDefinition());
    return found;
}

std::vector<ICurrencyRewardInstance*>
ExtractSpecificCurrencyRewards(const RewardHandle& reward,
                               const std::vector<engine::Ref<CurrencyDefinitionInt>>& currencies)
{
    std::vector<ICurrencyRewardInstance*> found = ExtractCurrencyRewards(reward);
    std::erase_if(found,
                  [&](const ICurrencyRewardInstance* each)
                  {
                      const ABaseCurrencyDefinition* currency = each->GetCurrencyAmount().GetDefinition();
                      // Definitions are compared by address, not by id. With an empty list of
                      // currencies nothing matches, and the result is empty.
                      return std::ranges::none_of(currencies,
                                                  [&](const auto& other) { return other.Get() == currency; });
                  });
    return found;
}

void MultiplyCurrencies(const RewardHandle& reward, float multiplier, bool includeNestedCurrencies)
{
    const auto* several = dynamic_cast<const MultiRewardInstance*>(reward.get());
    // The first branch also serves a lone reward, and null, for which nothing is found. In the
    // other, Multiply passes over inner bundles: 10 beside a bundle with 4, doubled, gives 20 and
    // 4, but 20 and 8 with nested ones included. A reward that is held twice is scaled twice.
    if (!several || includeNestedCurrencies)
        for (ICurrencyRewardInstance* each : ExtractCurrencyRewards(reward))
            Multiply(each, multiplier);
    else
        for (const RewardHandle& each : several->Rewards)
            Multiply(each.get(), multiplier);
}

} // namespace vexa
