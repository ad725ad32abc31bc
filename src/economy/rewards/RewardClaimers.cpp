#include "economy/rewards/RewardClaimers.h"

#include <algorithm>

namespace vexa
{

bool MultiRewardClaimer::IsFullyClaimable(const IRewardInstance& reward) const
{
    if (std::ranges::any_of(RewardClaimers, [&](const auto* each) { return each->IsFullyClaimable(reward); }))
        return true;
    const auto* several = dynamic_cast<const MultiRewardInstance*>(&reward);
    return several && std::ranges::all_of(several->Rewards, [&](const auto& each) { return IsFullyClaimable(*each); });
}

bool MultiRewardClaimer::TryClaim(IRewardInstance& reward)
{
    for (IRewardClaimer* each : RewardClaimers)
        if (each->TryClaim(reward))
            return true;
    auto* several = dynamic_cast<MultiRewardInstance*>(&reward);
    if (!several || several->IsClaimed())
        return false;
    bool all = true;
    for (const RewardHandle& each : several->Rewards)
        if (!each->IsClaimed() && !TryClaim(*each))
            all = false;
    several->SetIsClaimed(all);
    return all;
}

} // namespace vexa
