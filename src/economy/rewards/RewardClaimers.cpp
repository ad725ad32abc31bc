/*
 * Offers a reward to the registered claimers in their order, and the first that takes it ends the
 * search. If none does, a bundle is opened and each part goes through the same search, so bundles
 * may be nested to any depth.
 */
#include "economy/rewards/RewardClaimers.h"

#include <algorithm>

namespace vexa
{

bool MultiRewardClaimer::IsFullyClaimable(const IRewardInstance& reward) const
{
    if (std::ranges::any_of(RewardClaimers, [&](const auto* each) { return each->IsFullyClaimable(reward); }))
        return true;
    const auto* several = dynamic_cast<const MultiRewardInstance*>(&reward);
    // A damaged save may name a reward that is none.
    return several && std::ranges::all_of(several->Rewards,
                                          [&](const auto& each) { return !each || IsFullyClaimable(*each); });
}

bool MultiRewardClaimer::TryClaim(IRewardInstance& reward)
{
    for (IRewardClaimer* each : RewardClaimers)
        if (each->TryClaim(reward))
            return true;
    auto* several = dynamic_cast<MultiRewardInstance*>(&reward);
    if (!several || several->IsClaimed())
        return false;
    // Stays true for a bundle that is empty or holds only nulls, which is thereby marked as
    // claimed.
    bool all = true;
    for (const RewardHandle& each : several->Rewards)
        if (each && !each->IsClaimed() && !TryClaim(*each))
            all = false;
    // Marked only when all is paid, since a marked bundle is turned away above and its remaining
    // parts could not be tried again.
    several->SetIsClaimed(all);
    return all;
}

} // namespace vexa
