#pragma once

#include "economy/IOfferManager.h"
#include "services/timers/TimerPreset.h"

namespace skarn
{

/// Gives less each time it is taken, and at last nothing, until its timer has run out. The timer begins with the first
/// time; its param counts the others.
class ADiminishingTimedOfferDefinition : public vexa::IOfferDefinition
{
public:
    engine::Ref<vexa::TimerPreset> TimerPreset;
    std::string OfferBaseID;

    std::string OfferID() const override;
    bool IsValid() const { return GetActiveRewardIndex() >= 0; }
    /// Empty while there is nothing to be had.
    vexa::OfferInstance CreateOfferInstance() const override;
    /// The player has taken the one with this id.
    void OfferConsumed(const std::string& offerID) const;

    static void Describe(engine::TypeDescription<ADiminishingTimedOfferDefinition>& type);

protected:
    virtual std::shared_ptr<vexa::IRewardInstance> GetRewardAt(int index) const = 0;
    virtual int GetRewardCount() const = 0;

private:
    /// -1 for none.
    int GetActiveRewardIndex() const;
};

class DiminishingTimedOfferDefinition : public ADiminishingTimedOfferDefinition
{
public:
    std::vector<vexa::CurrencyAmountInt> Rewards;

    static void Describe(engine::TypeDescription<DiminishingTimedOfferDefinition>& type);

private:
    std::shared_ptr<vexa::IRewardInstance> GetRewardAt(int index) const override;
    int GetRewardCount() const override { return static_cast<int>(Rewards.size()); }
};

/// Pieces of the hero who plays, as long as he needs some.
class DiminishingTimedFragmentOfferDefinition : public ADiminishingTimedOfferDefinition
{
public:
    std::vector<std::int32_t> RewardAmounts;

    static void Describe(engine::TypeDescription<DiminishingTimedFragmentOfferDefinition>& type);

private:
    std::shared_ptr<vexa::IRewardInstance> GetRewardAt(int index) const override;
    int GetRewardCount() const override { return static_cast<int>(RewardAmounts.size()); }
};

} // namespace skarn
