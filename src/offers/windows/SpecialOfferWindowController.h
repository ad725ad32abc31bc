#pragma once

#include "money/exchange/VCExchangeButton.h"
#include "money/windows/ExtendedControllers.h"
#include "offers/windows/SpecialOfferDisplay.h"

namespace skarn
{

/// The bundle that is on offer, with a button that sells it. Closes when its time is over, or when the player has it.
class SpecialOfferWindowController : public WindowControllerExtended
{
public:
    engine::Ref<skarn::SpecialOfferDisplay> SpecialOfferDisplay;
    engine::Ref<VCExchangeButton> BuyButton;
    /// What it costs without the discount.
    engine::Ref<engine::Label> FullPriceText;

    void PrepareToOpenWindow(const engine::Value& context) override;

    static void Describe(engine::TypeDescription<SpecialOfferWindowController>& type);

protected:
    void OnCreated() override;
    void OnShow() override;
    void OnHide() override;

private:
    void OnOfferConsumed(IOfferConsumer& sender, const std::string& offerID);
    void OnTimerStateChange(vexa::TimerState state);

    engine::Connections _timer;
};

} // namespace skarn
