#pragma once

#include "engine/text/Localize.h"
#include "money/exchange/VCExchangeButton.h"
#include "money/windows/ExtendedControllers.h"

namespace skarn
{

/// Proposes one swap to a player who lacks something. Opened with an OfferList, it shows the first.
class SingleOfferWindowController : public WindowControllerExtended
{
public:
    engine::Ref<VCExchangeButton> CurrencyExchangeButton;
    /// What is missing, once more and larger.
    engine::Ref<vexa::ARewardDisplay> MissingDisplay;
    engine::Ref<engine::Localize> Text;
    std::string SwapTerm;
    /// For who has nothing to swap: where it comes from.
    std::string EarnTerm;

    void PrepareToOpenWindow(const engine::Value& context) override;

    static void Describe(engine::TypeDescription<SingleOfferWindowController>& type);

protected:
    void OnCreated() override;

private:
    void OnOfferConsumed(IOfferConsumer&, const std::string&) { CloseWindow(); }
};

} // namespace skarn
