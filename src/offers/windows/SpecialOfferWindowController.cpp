#include "offers/windows/SpecialOfferWindowController.h"

#include "engine/describe/TypeDescription.h"
#include "foundation/helpers/TextHelpers.h"
#include "offers/HexSpecialOfferManager.h"

#include <cmath>

namespace skarn
{
namespace
{

HexSpecialOfferManager* Offers()
{
    return vexa::AGame::Service<HexSpecialOfferManager>();
}

/// Sells what the window shows, and only once.
class BundleOffer : public vexa::IOfferDefinition, public vexa::IVirtualCurrencyOfferDefinition
{
public:
    explicit BundleOffer(std::shared_ptr<ISpecialOfferRewardPack> pack) : _pack(std::move(pack)) {}
    std::string OfferID() const override { return _pack->OfferID(); }
    vexa::OfferInstance CreateOfferInstance() const override { return {OfferID(), _pack->RewardInstance()}; }
    vexa::CurrencyAmountInt GetPrice() const override { return _pack->Price(); }

private:
    std::shared_ptr<ISpecialOfferRewardPack> _pack;
};

} // namespace

void SpecialOfferWindowController::Describe(engine::TypeDescription<SpecialOfferWindowController>& type)
{
    type.Extends<WindowControllerExtended>();
    type.Field("SpecialOfferDisplay", &SpecialOfferWindowController::SpecialOfferDisplay);
    type.Field("BuyButton", &SpecialOfferWindowController::BuyButton);
    type.Field("FullPriceText", &SpecialOfferWindowController::FullPriceText);
}

void SpecialOfferWindowController::OnCreated()
{
    WindowControllerExtended::OnCreated();
    if (BuyButton)
        BuyButton->OnOfferConsumedEvent.Add(this, &SpecialOfferWindowController::OnOfferConsumed);
}

void SpecialOfferWindowController::PrepareToOpenWindow(const engine::Value& context)
{
    WindowControllerExtended::PrepareToOpenWindow(context);
    const auto pack = Offers() ? Offers()->GetActiveOffer() : nullptr;
    if (!pack)
        return;
    if (SpecialOfferDisplay)
        SpecialOfferDisplay->SetOffer(pack);
    if (!BuyButton)
        return;
    BuyButton->SetOffer(pack->OfferID(), std::make_shared<BundleOffer>(pack));
    OverlayCurrencies = {pack->Price().GetDefinition()};
    if (FullPriceText && pack->PercentDiscount() < 100)
        FullPriceText->SetText(vexa::FormatHelper::FormatLargeNumber(
            std::int64_t{std::lround(pack->Price().Value * 100.0 / (100 - pack->PercentDiscount()))}));
}

void SpecialOfferWindowController::OnShow()
{
    WindowControllerExtended::OnShow();
    if (Offers() && Offers()->SpecialOfferTimer)
        _timer.Add(Offers()->SpecialOfferTimer->SignalOnTimerStateChange(), this,
                   &SpecialOfferWindowController::OnTimerStateChange);
}

void SpecialOfferWindowController::OnHide()
{
    _timer.Clear();
    WindowControllerExtended::OnHide();
}

void SpecialOfferWindowController::OnOfferConsumed(IOfferConsumer&, const std::string&)
{
    if (Offers())
        Offers()->EndOffer();
}

void SpecialOfferWindowController::OnTimerStateChange(vexa::TimerState state)
{
    if (state == vexa::TimerState::Expired)
        CloseWindow();
}

} // namespace skarn
