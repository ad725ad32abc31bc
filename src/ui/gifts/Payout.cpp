/*
 * Books an amount or a reward to the player without showing it yet, and returns the update that a
 * display can still play, or null when nothing was booked.
 */
#include "ui/gifts/Payout.h"

#include "core/AGame.h"
#include "economy/rewards/GlobalCurrencyClaimer.h"

namespace skarn
{

Payment Pay(const vexa::ICurrencyAmount& amount, vexa::DirtyFlag flag)
{
    auto* money = vexa::AGame::Service<vexa::ICurrencyManager>();
    return money && money->GlobalWallet() && amount.GetDefinition() ? money->AddCurrencySilent(amount, flag) : nullptr;
}

Payment Pay(const vexa::RewardHandle& reward)
{
    auto* claimer = vexa::AGame::Service<vexa::IGlobalCurrencyClaimer>();
    vexa::UpdatedCurrencies updated;
    if (claimer && reward)
        claimer->TryClaimSilently(*reward, false, updated);
    // The reward is taken to hold one currency, so the first update stands for it.
    return updated.Updates.empty() ? nullptr : updated.Updates.front();
}

} // namespace skarn
