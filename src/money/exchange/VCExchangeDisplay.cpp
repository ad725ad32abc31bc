#include "money/exchange/VCExchangeDisplay.h"

#include "core/AGame.h"
#include "engine/base/Log.h"
#include "engine/describe/TypeDescription.h"

namespace skarn
{

void BaseVCExchangeDisplay::Describe(engine::TypeDescription<BaseVCExchangeDisplay>& type)
{
    type.Extends<ParentViewBehaviour>();
    type.Field("PriceCurrencyDisplay", &BaseVCExchangeDisplay::PriceCurrencyDisplay);
    type.Field("RewardDisplay", &BaseVCExchangeDisplay::RewardDisplay);
}

void BaseVCExchangeDisplay::SetExchange(std::shared_ptr<vexa::ICurrencyAmount> price, vexa::RewardHandle reward)
{
    _price = std::move(price);
    _rewardInstance = std::move(reward);
    UpdateGraphic();
}

void BaseVCExchangeDisplay::UpdateGraphic()
{
    if (PriceCurrencyDisplay && _price)
        PriceCurrencyDisplay->SetAmount(*_price);
    if (RewardDisplay)
        RewardDisplay->SetReward(_rewardInstance);
}

void VCExchangeDisplay::Describe(engine::TypeDescription<VCExchangeDisplay>& type)
{
    type.Extends<BaseVCExchangeDisplay>();
    type.Field("ExchangeOfferID", &VCExchangeDisplay::_exchangeOfferID);
}

void VCExchangeDisplay::SetOffer(const std::string& offerID,
                                 std::shared_ptr<const vexa::IVirtualCurrencyOfferDefinition> offer)
{
    _exchangeOfferID = offerID;
    _ownOffer = std::move(offer);
    if (GetSceneObject().ActiveInHierarchy())
        OnStateChange();
}

void VCExchangeDisplay::OnShow()
{
    BaseVCExchangeDisplay::OnShow();
    OnStateChange();
}

void VCExchangeDisplay::OnStateChange()
{
    const auto* offers = vexa::AGame::Service<vexa::IOfferManager>();
    if (!offers && !_ownOffer)
        return;
    _offer = _ownOffer ? _ownOffer : offers->GetVirtualCurrencyOffer(_exchangeOfferID);
    if (!_offer && !_exchangeOfferID.empty())
        engine::LogError("There is no offer called \"{}\"", _exchangeOfferID);
    const auto* definition = dynamic_cast<const vexa::IOfferDefinition*>(_offer.get());
    SetExchange(_offer ? std::make_shared<vexa::CurrencyAmountInt>(_offer->GetPrice()) : Price(),
                definition ? definition->CreateOfferInstance().RewardInstance : nullptr);
}

} // namespace skarn
