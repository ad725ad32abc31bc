#pragma once

#include "engine/ui/widgets/Button.h"
#include "money/exchange/VCExchangeDisplay.h"
#include "view/windows/WindowDefinition.h"

namespace skarn
{

/// Tells when an offer is taken.
class IOfferConsumer
{
public:
    virtual ~IOfferConsumer() = default;
    /// Itself, and the offer's id.
    engine::Event<IOfferConsumer&, const std::string&> OnOfferConsumedEvent;
};

/// Takes the offer that it shows. A player who cannot pay hears how to get what is missing.
class VCExchangeButton : public VCExchangeDisplay, public IOfferConsumer
{
public:
    /// The one on this object when the designer names none.
    engine::Ref<engine::Button> Button;
    /// The reward flies in from this window, else from what shows it.
    bool OpenClaimWindow = true;
    engine::Ref<vexa::WindowDefinition> ClaimWindowDefinition;

    void UpdateGraphic() override;

    static void Describe(engine::TypeDescription<VCExchangeButton>& type);

protected:
    void OnCreated() override;
    void OnShow() override;
    void OnHide() override;

private:
    void OnClick();
    /// Pays and gives, or does neither.
    bool HandleExchange();
    void HandleNotEnoughCurrency();
};

} // namespace skarn
