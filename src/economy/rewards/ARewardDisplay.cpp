/*
 * Hands the parts of a bundle one by one to the virtual TryDisplayReward, so that derived displays
 * and nested bundles are served too; a part that fails doesn't stop the later ones, and null parts
 * count as shown.
 */
#include "economy/rewards/ARewardDisplay.h"

namespace vexa
{

void AListRewardsDisplay::SetReward(const RewardHandle& reward)
{
    if (reward)
        TryDisplayReward(*reward);
}

bool AListRewardsDisplay::TryDisplayReward(const IRewardInstance& reward)
{
    const auto* several = dynamic_cast<const MultiRewardInstance*>(&reward);
    bool all = several;
    if (several)
        for (const RewardHandle& each : several->Rewards)
            all = (!each || TryDisplayReward(*each)) && all;
    return all;
}

} // namespace vexa
