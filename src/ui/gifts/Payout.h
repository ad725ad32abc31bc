#pragma once

#include "economy/CurrencyManager.h"

namespace skarn
{

/// Money that the player has already, and that is still to fly into the wallet.
using Payment = std::shared_ptr<vexa::IUpdateCurrencyDisplayValue>;

/// Null when there is no such currency.
Payment Pay(const vexa::ICurrencyAmount& amount, vexa::DirtyFlag flag);
/// From the middle of what is shown there.
void FlyIn(const Payment& payment, const engine::Component* from);

} // namespace skarn
