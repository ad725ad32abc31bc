/*
 * Lets a caller ask whether a reward can be paid, and pay it either plainly or with the pending
 * display updates handed back through a vector; rewards are passed as pointers.
 */
#pragma once

#include "economy/CurrencyPocket.h"
#include "economy/rewards/IRewardInstance.h"

namespace vexa
{

class IGlobalCurrencyClaimer
{
public:
    using Updates = std::vector<std::shared_ptr<IUpdateCurrencyDisplayValue>>;
    virtual ~IGlobalCurrencyClaimer() = default;
    virtual bool CanBeFullyClaimed(const IRewardInstance* reward) const = 0;
    virtual bool TryClaimSilently(IRewardInstance* reward, bool claimAllCondition,
                                  std::vector<std::shared_ptr<IUpdateCurrencyDisplayValue>>& updated) = 0;
    virtual bool TryClaim(IRewardInstance* reward) = 0;
};

} // namespace vexa
