#pragma once

#include "economy/rewards/ARewardDisplay.h"
#include "money/displays/CurrencyDisplay.h"

namespace skarn
{

/// Shows the currencies of a reward, each in a display of its own. Those that are left over are hidden.
class CurrencyRewardsDisplay : public vexa::AListRewardsDisplay
{
public:
    std::vector<engine::Ref<CurrencyDisplay>> RewardDisplays;

    void SetReward(const vexa::RewardHandle& reward) override;

    static void Describe(engine::TypeDescription<CurrencyRewardsDisplay>& type);

protected:
    bool TryDisplayReward(const vexa::IRewardInstance& reward) override;
    /// False when there is no display left.
    virtual bool DisplayCurrencyReward(const vexa::ICurrencyAmount& amount);
    /// The next free display.
    std::size_t CurrencyDisplayIndex() const { return _next; }

private:
    std::size_t _next = 0;
};

} // namespace skarn
