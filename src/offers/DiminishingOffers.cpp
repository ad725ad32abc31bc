#include "offers/DiminishingOffers.h"

#include "economy/rewards/CurrencyRewards.h"
#include "engine/describe/TypeDescription.h"
#include "level/heroes/SkarnHeroManager.h"
#include "progress/GlobalData.h"
#include "services/timers/ITimerManager.h"

#include <charconv>
#include <cmath>

namespace skarn
{
namespace
{

constexpr const char* Coins = "coins";

vexa::ITimerManager* Timers()
{
    return vexa::AGame::Service<vexa::ITimerManager>();
}

/// Null when it does not run.
vexa::TimerHandle ActiveTimer(const std::string& timerID)
{
    const vexa::TimerHandle timer = Timers() ? Timers()->GetActiveTimerInfo(timerID) : nullptr;
    return timer && !timer->IsExpired() ? timer : nullptr;
}

/// How often the offer was taken since its timer began, but for the first time. None for a param that counts nothing.
std::optional<int> TimesTaken(const vexa::ITimerInfo& timer)
{
    const std::string& param = timer.Param();
    int count = 0;
    if (param.empty())
        return count;
    const auto [end, error] = std::from_chars(param.data(), param.data() + param.size(), count);
    return error == std::errc() && end == param.data() + param.size() && count >= 0 ? std::optional(count)
                                                                                    : std::nullopt;
}

std::int32_t Scaled(std::int32_t amount, float multiplier)
{
    const auto scaled = static_cast<std::int32_t>(std::nearbyint(static_cast<float>(amount) * multiplier));
    return scaled > 0 ? scaled : amount; // A video never pays nothing.
}

} // namespace

// --- ADiminishingTimedOfferDefinition ---

void ADiminishingTimedOfferDefinition::Describe(engine::TypeDescription<ADiminishingTimedOfferDefinition>& type)
{
    type.Field("TimerPreset", &ADiminishingTimedOfferDefinition::TimerPreset);
    type.Field("OfferBaseID", &ADiminishingTimedOfferDefinition::OfferBaseID);
}

int ADiminishingTimedOfferDefinition::GetActiveRewardIndex() const
{
    if (!TimerPreset || TimerPreset->TimerID.empty() || GetRewardCount() == 0)
        return -1;
    const vexa::TimerHandle timer = ActiveTimer(TimerPreset->TimerID);
    if (!timer)
        return 0;
    const auto taken = TimesTaken(*timer);
    return taken && *taken + 1 < GetRewardCount() ? *taken + 1 : -1;
}

std::string ADiminishingTimedOfferDefinition::OfferID() const
{
    return fmt::format("{}_{}", OfferBaseID, GetActiveRewardIndex());
}

vexa::OfferInstance ADiminishingTimedOfferDefinition::CreateOfferInstance() const
{
    const int index = GetActiveRewardIndex();
    return index < 0 ? vexa::OfferInstance() : vexa::OfferInstance{OfferID(), GetRewardAt(index)};
}

void ADiminishingTimedOfferDefinition::OfferConsumed(const std::string& offerID) const
{
    if (!Timers() || !TimerPreset)
        return;
    if (const vexa::TimerHandle timer = ActiveTimer(TimerPreset->TimerID))
        Timers()->ChangeActiveTimerParam(TimerPreset->TimerID, std::to_string(TimesTaken(*timer).value_or(0) + 1));
    else if (offerID == OfferBaseID + "_0")
        Timers()->CreateTimer(TimerPreset->TimerID, TimerPreset->Duration, TimerPreset->Param);
}

// --- Its kinds ---

void DiminishingTimedOfferDefinition::Describe(engine::TypeDescription<DiminishingTimedOfferDefinition>& type)
{
    type.Extends<ADiminishingTimedOfferDefinition>();
    type.Field("Rewards", &DiminishingTimedOfferDefinition::Rewards);
}

std::shared_ptr<vexa::IRewardInstance> DiminishingTimedOfferDefinition::GetRewardAt(int index) const
{
    const vexa::CurrencyAmountInt& reward = Rewards.at(static_cast<std::size_t>(index));
    const float multiplier = reward.UniqueID() == Coins ? GlobalData::ApplicationData().CoinRewardMultiplier : 1;
    return vexa::ToRewardInstance(reward.CopySet(Scaled(reward.Value, multiplier)));
}

void DiminishingTimedFragmentOfferDefinition::Describe(
    engine::TypeDescription<DiminishingTimedFragmentOfferDefinition>& type)
{
    type.Extends<ADiminishingTimedOfferDefinition>();
    type.Field("RewardAmounts", &DiminishingTimedFragmentOfferDefinition::RewardAmounts);
}

std::shared_ptr<vexa::IRewardInstance> DiminishingTimedFragmentOfferDefinition::GetRewardAt(int index) const
{
    const auto* heroes = vexa::AGame::Service<SkarnHeroManager>();
    const SkarnPlayerHeroPreset* hero = heroes ? heroes->GetCurrentHero() : nullptr;
    // Nobody watches a video for pieces that he can't use.
    if (!hero || !heroes->CanUse(*hero->FragmentCurrency))
        return nullptr;
    const std::int32_t amount = Scaled(RewardAmounts.at(static_cast<std::size_t>(index)),
                                       GlobalData::ApplicationData().FragmentRewardMultiplier);
    return vexa::ToRewardInstance(vexa::CurrencyAmountInt(hero->FragmentCurrency.Get(), amount));
}

} // namespace skarn
