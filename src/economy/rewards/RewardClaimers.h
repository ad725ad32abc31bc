#pragma once

#include "economy/rewards/IRewardInstance.h"

namespace vexa
{

/// Pays out rewards of one kind.
class IRewardClaimer
{
public:
    virtual ~IRewardClaimer() = default;
    virtual bool IsFullyClaimable(const IRewardInstance& reward) const = 0;
    /// Pays the reward and marks it. False, and not marked, when it cannot be paid or was claimed before.
    virtual bool TryClaim(IRewardInstance& reward) = 0;
};

/// Asks others to pay; what they don't take as a whole is paid part by part.
class MultiRewardClaimer : public IRewardClaimer
{
public:
    /// Not owned: whoever adds one here takes it away before it ends.
    std::vector<IRewardClaimer*> RewardClaimers;

    bool IsFullyClaimable(const IRewardInstance& reward) const override;
    /// True when nothing is left unpaid. Trying again pays only what is.
    bool TryClaim(IRewardInstance& reward) override;
};

} // namespace vexa
