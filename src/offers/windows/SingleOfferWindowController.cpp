#include "offers/windows/SingleOfferWindowController.h"

#include "economy/rewards/CurrencyRewards.h"
#include "engine/describe/TypeDescription.h"
#include "offers/OfferManager.h"

namespace skarn
{

void SingleOfferWindowController::Describe(engine::TypeDescription<SingleOfferWindowController>& type)
{
    type.Extends<WindowControllerExtended>();
    type.Field("CurrencyExchangeButton", &SingleOfferWindowController::CurrencyExchangeButton);
    type.Field("MissingDisplay", &SingleOfferWindowController::MissingDisplay);
    type.Field("Text", &SingleOfferWindowController::Text);
    type.Field("SwapTerm", &SingleOfferWindowController::SwapTerm);
    type.Field("EarnTerm", &SingleOfferWindowController::EarnTerm);
}

void SingleOfferWindowController::OnCreated()
{
    WindowControllerExtended::OnCreated();
    if (CurrencyExchangeButton)
        CurrencyExchangeButton->OnOfferConsumedEvent.Add(this, &SingleOfferWindowController::OnOfferConsumed);
}

void SingleOfferWindowController::PrepareToOpenWindow(const engine::Value& context)
{
    WindowControllerExtended::PrepareToOpenWindow(context);
    const auto* list = context.As<OfferList>();
    if (!list || !CurrencyExchangeButton)
        return;
    const OfferHandle offer = list->Offers.empty() ? nullptr : list->Offers.front();
    CurrencyExchangeButton->GetSceneObject().SetActive(offer != nullptr);
    if (!offer)
        return;
    const vexa::RewardHandle reward = offer->CreateOfferInstance().RewardInstance;
    OverlayCurrencies = {offer->GetPrice().GetDefinition()};
    for (const auto& each : vexa::ExtractCurrencyDefinitions(reward))
        OverlayCurrencies.push_back(each);
    CurrencyExchangeButton->SetExchangeOfferID(offer->OfferID());
    if (MissingDisplay)
        MissingDisplay->SetReward(reward);
    const auto* offers = dynamic_cast<const OfferManager*>(vexa::AGame::Service<vexa::IOfferManager>());
    if (offers && Text)
        Text->SetTerm(offers->IsWithinReach(offers->GetOffer(offer->OfferID())->GetPrice()) ? SwapTerm : EarnTerm);
}

} // namespace skarn
