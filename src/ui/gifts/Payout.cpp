#include "ui/gifts/Payout.h"

#include "core/AGame.h"

namespace skarn
{

Payment Pay(const vexa::ICurrencyAmount& amount, vexa::DirtyFlag flag)
{
    auto* money = vexa::AGame::Service<vexa::ICurrencyManager>();
    return money && money->GlobalWallet() && amount.GetDefinition() ? money->AddCurrencySilent(amount, flag) : nullptr;
}

} // namespace skarn
