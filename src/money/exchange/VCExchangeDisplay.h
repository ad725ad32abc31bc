#pragma once

#include "economy/IOfferManager.h"
#include "economy/rewards/ARewardDisplay.h"
#include "money/displays/CurrencyDisplay.h"
#include "view/screens/ParentViewBehaviour.h"

namespace skarn
{

/// Shows what is given for what.
class BaseVCExchangeDisplay : public vexa::ParentViewBehaviour
{
public:
    // Both are optional.
    engine::Ref<CurrencyDisplay> PriceCurrencyDisplay;
    engine::Ref<vexa::ARewardDisplay> RewardDisplay;

    const vexa::RewardHandle& RewardInstance() const { return _rewardInstance; }
    const std::shared_ptr<vexa::ICurrencyAmount>& Price() const { return _price; }
    void SetExchange(std::shared_ptr<vexa::ICurrencyAmount> price, vexa::RewardHandle reward);
    virtual void UpdateGraphic();

    static void Describe(engine::TypeDescription<BaseVCExchangeDisplay>& type);

private:
    vexa::RewardHandle _rewardInstance;
    std::shared_ptr<vexa::ICurrencyAmount> _price;
};

/// Shows an offer, as it is when this is shown.
class VCExchangeDisplay : public BaseVCExchangeDisplay
{
public:
    const std::string& ExchangeOfferID() const { return _exchangeOfferID; }
    void SetExchangeOfferID(const std::string& offerID) { SetOffer(offerID, nullptr); }
    /// One that the offer service does not know.
    void SetOffer(const std::string& offerID, std::shared_ptr<const vexa::IVirtualCurrencyOfferDefinition> offer);
    /// Null when nobody knows the offer.
    const std::shared_ptr<const vexa::IVirtualCurrencyOfferDefinition>& OfferDefinition() const { return _offer; }

    static void Describe(engine::TypeDescription<VCExchangeDisplay>& type);

protected:
    void OnShow() override;
    /// Reads the offer anew, with a reward that was not claimed yet.
    void OnStateChange();

private:
    std::string _exchangeOfferID;
    std::shared_ptr<const vexa::IVirtualCurrencyOfferDefinition> _ownOffer, _offer;
};

} // namespace skarn
