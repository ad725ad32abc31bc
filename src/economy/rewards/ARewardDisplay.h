#pragma once

#include "economy/rewards/IRewardInstance.h"
#include "engine/object/Component.h"

namespace vexa
{

/// Shows a reward.
class ARewardDisplay : public engine::Component
{
public:
    /// None shows nothing.
    virtual void SetReward(const RewardHandle& reward) = 0;
};

/// Shows rewards that consist of several, one after the other.
class AListRewardsDisplay : public ARewardDisplay
{
public:
    void SetReward(const RewardHandle& reward) override;

protected:
    /// False when there is no room or it does not know this kind. Derived displays try their own kinds first.
    virtual bool TryDisplayReward(const IRewardInstance& reward);
};

} // namespace vexa
