#pragma once

#include "economy/rewards/IRewardInstance.h"

namespace vexa
{
class WindowDefinition;
}

namespace skarn
{

/// Pays the reward and opens the window that lets it fly into the wallet. Without a window it is shown there at once.
/// False when it could not be paid.
bool ClaimReward(const vexa::RewardHandle& reward, const vexa::WindowDefinition* claimWindow);

} // namespace skarn
