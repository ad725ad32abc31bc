#pragma once

#include "economy/CurrencyManager.h"
#include "money/exchange/ClaimReward.h"

namespace skarn
{

/// Money that the player has already, and that is still to fly into the wallet.
using Payment = std::shared_ptr<vexa::IUpdateCurrencyDisplayValue>;

/// Null when there is no such currency.
Payment Pay(const vexa::ICurrencyAmount& amount, vexa::DirtyFlag flag);
/// A reward in one currency. Null when it is paid already.
Payment Pay(const vexa::RewardHandle& reward);

} // namespace skarn
