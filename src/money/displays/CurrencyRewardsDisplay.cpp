#include "money/displays/CurrencyRewardsDisplay.h"

#include "economy/rewards/CurrencyRewards.h"
#include "engine/describe/TypeDescription.h"

namespace skarn
{

void CurrencyRewardsDisplay::Describe(engine::TypeDescription<CurrencyRewardsDisplay>& type)
{
    type.Field("RewardDisplays", &CurrencyRewardsDisplay::RewardDisplays);
}

void CurrencyRewardsDisplay::SetReward(const vexa::RewardHandle& reward)
{
    _next = 0;
    AListRewardsDisplay::SetReward(reward);
    for (std::size_t i = _next; i < RewardDisplays.size(); ++i)
        RewardDisplays[i]->GetSceneObject().SetActive(false);
}

bool CurrencyRewardsDisplay::TryDisplayReward(const vexa::IRewardInstance& reward)
{
    if (const auto* currency = dynamic_cast<const vexa::ICurrencyRewardInstance*>(&reward))
        return DisplayCurrencyReward(currency->GetCurrencyAmount());
    return AListRewardsDisplay::TryDisplayReward(reward);
}

bool CurrencyRewardsDisplay::DisplayCurrencyReward(const vexa::ICurrencyAmount& amount)
{
    if (_next >= RewardDisplays.size())
        return false;
    CurrencyDisplay& display = *RewardDisplays[_next++];
    display.SetAmount(amount);
    display.GetSceneObject().SetActive(true);
    return true;
}

} // namespace skarn
