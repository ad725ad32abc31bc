#pragma once

#include "core/AServiceManager.h"
#include "economy/rewards/RewardClaimers.h"
#include "economy/Wallet.h"

namespace vexa
{

/// Balances that have changed and are still to be shown. Whoever claims silently gets it, and a window that lets the
/// currencies fly in is opened with it. Each is shown once, and at the latest when it is dropped: no window that is
/// closed early leaves a wrong number behind.
struct UpdatedCurrencies : engine::Object
{
    std::vector<std::shared_ptr<IUpdateCurrencyDisplayValue>> Updates;

    void ApplyToDisplayValue() const;
};

/// Pays currency rewards into a wallet. Either the new balance is shown at once, or the changes are kept for whoever
/// shows them.
class WalletRewardClaimer : public IRewardClaimer
{
public:
    WalletRewardClaimer(Wallet& targetWallet, bool claimSilently)
        : _targetWallet(&targetWallet), _claimSilently(claimSilently)
    {
    }

    bool IsFullyClaimable(const IRewardInstance& reward) const override;
    bool TryClaim(IRewardInstance& reward) override;
    std::vector<std::shared_ptr<IUpdateCurrencyDisplayValue>> TakeUpdates() { return std::exchange(_updates, {}); }

private:
    engine::Ref<Wallet> _targetWallet;
    bool _claimSilently;
    std::vector<std::shared_ptr<IUpdateCurrencyDisplayValue>> _updates;
};

/// Through which the game pays rewards. They are saved at the end of the frame, before the player has seen them.
class IGlobalCurrencyClaimer
{
public:
    virtual ~IGlobalCurrencyClaimer() = default;
    virtual bool CanBeFullyClaimed(const IRewardInstance& reward) const = 0;
    /// True when all of it was paid. With `claimAllCondition` nothing is paid unless all of it can be.
    virtual bool TryClaimSilently(IRewardInstance& reward, bool claimAllCondition, UpdatedCurrencies& updated) = 0;
    /// The same, shown at once.
    virtual bool TryClaim(IRewardInstance& reward) = 0;
};

class GlobalCurrencyClaimer : public AService<IGlobalCurrencyClaimer>, public IGlobalCurrencyClaimer
{
public:
    /// Until then nothing is paid.
    void Initialize(Wallet& wallet);

    /// For rewards of other kinds: whoever pays them out adds a claimer to both.
    MultiRewardClaimer RewardClaimer;
    MultiRewardClaimer SilentRewardClaimer;

    bool CanBeFullyClaimed(const IRewardInstance& reward) const override;
    bool TryClaimSilently(IRewardInstance& reward, bool claimAllCondition, UpdatedCurrencies& updated) override;
    bool TryClaim(IRewardInstance& reward) override { return RewardClaimer.TryClaim(reward); }

private:
    std::unique_ptr<WalletRewardClaimer> _normal;
    std::unique_ptr<WalletRewardClaimer> _silent;
};

} // namespace vexa
