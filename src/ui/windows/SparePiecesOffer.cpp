#include "ui/windows/SparePiecesOffer.h"

#include "economy/CurrencyManager.h"
#include "engine/describe/TypeDescription.h"
#include "level/heroes/SkarnHeroManager.h"
#include "offers/OfferGenerators.h"

using vexa::AGame;

namespace skarn
{
namespace
{

/// The offer for this hero's pieces, when he has learned everything and left enough; else an empty id.
std::string OfferFor(const SkarnPlayerHeroPreset& hero)
{
    const auto data = AGame::Service<SkarnHeroManager>()->HeroesData().TryGetHeroData(hero.HeroId);
    if (!data || static_cast<int>(data->HeroLevel) < SkarnHeroManager::HeroMaxLevelDefault || !hero.FragmentCurrency)
        return "";
    const auto* offers = AGame::Service<vexa::IOfferManager>();
    const auto* currencies = AGame::Service<vexa::ICurrencyManager>();
    const std::string id = SparePiecesOfferGenerator::OfferIDFor(*hero.FragmentCurrency);
    const auto offer = offers ? offers->GetVirtualCurrencyOffer(id) : nullptr;
    return offer && currencies && currencies->HasEnoughCurrency(offer->GetPrice()) ? id : "";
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
    std::string offer;
    if (const auto* heroes = AGame::Service<SkarnHeroManager>())
        for (const auto& hero : heroes->Heroes)
            if (offer.empty())
                offer = OfferFor(*hero);
    if (!offer.empty())
        Card->SetExchangeOfferID(offer);
    Card->GetSceneObject().SetActive(!offer.empty());
}

void SparePiecesOffer::Describe(engine::TypeDescription<SparePiecesOffer>& type)
{
    type.Extends<AViewBehaviour>();
    type.Field("Card", &SparePiecesOffer::Card);
}

} // namespace skarn
