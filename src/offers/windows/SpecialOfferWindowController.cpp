#include "offers/windows/SpecialOfferWindowController.h"

#include "engine/describe/TypeDescription.h"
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
    BuyButton->SetExchangeOfferID(pack->OfferID());
    const auto& offer = BuyButton->OfferDefinition();
    if (!offer)
        return;
    OverlayCurrencies = {offer->GetPrice().GetDefinition()};
    if (FullPriceText && pack->PercentDiscount() < 100)
        FullPriceText->SetText(
            std::to_string(std::lround(offer->GetPrice().Value * 100.0 / (100 - pack->PercentDiscount()))));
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
