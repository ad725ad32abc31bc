#pragma once

#include "economy/rewards/IRewardInstance.h"

namespace engine
{
class Component;
}
namespace vexa
{
class IUpdateCurrencyDisplayValue;
class WindowDefinition;
} // namespace vexa

namespace skarn
{

/// Pays the reward and opens the window that lets it fly into the wallet. Without a window it flies there from what
/// shows it, or is there at once. False when it could not be paid in full.
bool ClaimReward(const vexa::RewardHandle& reward, const vexa::WindowDefinition* claimWindow,
                 const engine::Component* shownBy = nullptr);

/// Lets money that is booked fly into the wallet, from the middle of what shows it and from whatever canvas. It is
/// there at once when nothing does.
void FlyIn(const std::shared_ptr<vexa::IUpdateCurrencyDisplayValue>& payment, const engine::Component* shownBy);

} // namespace skarn
