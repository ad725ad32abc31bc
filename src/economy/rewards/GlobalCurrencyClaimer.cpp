/*
 * Pays currency rewards into a wallet through two claimers, one that books openly and one that
 * keeps the display changes for the caller. Initialize adds each to its own list, and the lists
 * break bundles up until a single currency reward reaches WalletRewardClaimer. The silent one
 * gathers changes during a claim, and TryClaimSilently takes them out at its end.
 */
#include "economy/rewards/GlobalCurrencyClaimer.h"

#include "economy/rewards/CurrencyRewards.h"
#include "engine/base/Log.h"

namespace vexa
{

void UpdatedCurrencies::ApplyToDisplayValue() const
{
    for (const auto& each : Updates)
        each->ApplyToDisplayValue();
}

bool WalletRewardClaimer::IsFullyClaimable(const IRewardInstance& reward) const
{
    // A bundle fails this cast as well; MultiRewardClaimer then asks again for each part.
    const auto* currency = dynamic_cast<const ICurrencyRewardInstance*>(&reward);
    if (!currency || !_targetWallet)
        return false;
    const ICurrencyAmount& amount = currency->GetCurrencyAmount();
    const bool canHold = _targetWallet->CanHoldCurrency(amount.GetDefinition());
    if (!canHold)
        engine::LogError("A reward can't be paid: the wallet has no place for the currency \"{}\"", amount.GetID());
    return canHold;
}

bool WalletRewardClaimer::TryClaim(IRewardInstance& reward)
{
    if (reward.IsClaimed() || !IsFullyClaimable(reward))
        return false;
    // The cast to a reference can't throw here, as IsFullyClaimable has already found this kind.
    const ICurrencyAmount& amount = dynamic_cast<ICurrencyRewardInstance&>(reward).GetCurrencyAmount();
    // First, so that nobody who hears of the new balance can claim it again.
    reward.SetIsClaimed(true);
    if (_claimSilently)
        _updates.push_back(_targetWallet->AddCurrencySilent(amount, DirtyFlag::OnEndOfFrame));
    else
        _targetWallet->AddCurrency(amount, DirtyFlag::OnEndOfFrame);
    return true;
}

void GlobalCurrencyClaimer::Initialize(Wallet& wallet)
{
    _normal = std::make_unique<WalletRewardClaimer>(wallet, false);
    _silent = std::make_unique<WalletRewardClaimer>(wallet, true);
    // The lists don't own the claimers, so this is to be called once: a second call would destroy
    // those they still point to.
    RewardClaimer.RewardClaimers.push_back(_normal.get());
    SilentRewardClaimer.RewardClaimers.push_back(_silent.get());
}

bool GlobalCurrencyClaimer::CanBeFullyClaimed(const IRewardInstance& reward) const
{
    return RewardClaimer.IsFullyClaimable(reward);
}

bool GlobalCurrencyClaimer::TryClaimSilently(IRewardInstance& reward, bool claimAllCondition,
                                             UpdatedCurrencies& updated)
{
    if (!_silent || (claimAllCondition && !SilentRewardClaimer.IsFullyClaimable(reward)))
        return false;
    const bool all = SilentRewardClaimer.TryClaim(reward);
    // Taken even when only a part was paid, since that part still has to be shown. This replaces
    // what `updated` held before.
    updated.Updates = _silent->TakeUpdates();
    return all;
}

} // namespace vexa
