#include "ui/windows/SparePiecesOffer.h"

#include "engine/describe/TypeDescription.h"

namespace skarn
{

void SparePiecesOffer::OnShow()
{
    AViewBehaviour::OnShow();
    _listening.Add(Card->OnOfferConsumedEvent, this, &SparePiecesOffer::OnTaken);
    Update();
}

void SparePiecesOffer::OnHide()
{
    _listening.Clear();
    AViewBehaviour::OnHide();
}

void SparePiecesOffer::Update()
{
    const OfferHandle offer = Offers->GetOfferForSpare();
    if (offer)
        Card->SetExchangeOfferID(offer->ID);
    Card->GetSceneObject().SetActive(offer != nullptr);
}

void SparePiecesOffer::Describe(engine::TypeDescription<SparePiecesOffer>& type)
{
    type.Extends<AViewBehaviour>();
    type.Field("Card", &SparePiecesOffer::Card);
    type.Field("Offers", &SparePiecesOffer::Offers);
}

} // namespace skarn
