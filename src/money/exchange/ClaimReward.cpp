#include "money/exchange/ClaimReward.h"

#include "economy/rewards/GlobalCurrencyClaimer.h"
#include "view/windows/WindowManager.h"

namespace skarn
{

bool ClaimReward(const vexa::RewardHandle& reward, const vexa::WindowDefinition* claimWindow)
{
    auto* claimer = vexa::AGame::Service<vexa::IGlobalCurrencyClaimer>();
    if (!claimer || !reward)
        return false;
    if (!claimWindow)
        return claimer->TryClaim(*reward);
    const auto updated = std::make_shared<vexa::UpdatedCurrencies>();
    const bool claimed = claimer->TryClaimSilently(*reward, false, *updated);
    auto* windows = vexa::AGame::Service<vexa::WindowManager>();
    if (!updated->Updates.empty() && (!windows || !windows->OpenWindowOnRoot(claimWindow, updated)))
        updated->ApplyToDisplayValue();
    return claimed;
}

} // namespace skarn
