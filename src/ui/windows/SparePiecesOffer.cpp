#include "ui/windows/SparePiecesOffer.h"

#include "economy/CurrencyManager.h"
#include "engine/describe/TypeDescription.h"
#include "level/heroes/SkarnHeroManager.h"

#include <algorithm>

using vexa::AGame;

namespace skarn
{
namespace
{

/// Has its hero learned everything, and left enough?
bool CanSpare(const vexa::CurrencyAmountInt& pieces)
{
    const auto* heroes = AGame::Service<SkarnHeroManager>();
    const auto* currencies = AGame::Service<vexa::ICurrencyManager>();
    const auto* hero = heroes ? heroes->GetHeroByFragments(pieces.CurrencyDefinition.Get()) : nullptr;
    const auto data = hero ? heroes->HeroesData().TryGetHeroData(hero->HeroId) : std::nullopt;
    return data && static_cast<int>(data->HeroLevel) >= SkarnHeroManager::HeroMaxLevelDefault && currencies &&
           currencies->HasEnoughCurrency(&pieces);
}

} // namespace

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
    const auto* offers = AGame::Service<vexa::IOfferManager>();
    const auto found = std::ranges::find_if(OfferIDs,
                                            [offers](const std::string& id)
                                            {
                                                const auto offer =
                                                    offers ? offers->GetVirtualCurrencyOffer(id) : nullptr;
                                                return offer && CanSpare(offer->GetPrice());
                                            });
    if (found != OfferIDs.end())
        Card->SetExchangeOfferID(*found);
    Card->GetSceneObject().SetActive(found != OfferIDs.end());
}

void SparePiecesOffer::Describe(engine::TypeDescription<SparePiecesOffer>& type)
{
    type.Extends<AViewBehaviour>();
    type.Field("Card", &SparePiecesOffer::Card);
    type.Field("OfferIDs", &SparePiecesOffer::OfferIDs);
}

} // namespace skarn
