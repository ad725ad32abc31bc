#pragma once

#include "economy/rewards/IRewardInstance.h"

namespace engine
{
class Component;
}
namespace vexa
{
class WindowDefinition;
}

namespace skarn
{

/// Pays the reward and opens the window that lets it fly into the wallet. Without a window it flies there from what
/// shows it, or is there at once. False when it could not be paid in full.
bool ClaimReward(const vexa::RewardHandle& reward, const vexa::WindowDefinition* claimWindow,
                 const engine::Component* shownBy = nullptr);

} // namespace skarn
