#include "offers/OfferGenerators.h"

#include "economy/CurrencyManager.h"
#include "economy/rewards/CurrencyRewards.h"
#include "engine/describe/TypeDescription.h"
#include "level/heroes/SkarnHeroManager.h"

#include <algorithm>
#include <cmath>

using vexa::ICurrencyManager;

namespace skarn
{

// --- VirtualCurrencyOfferDefinition ---

void VirtualCurrencyOfferDefinition::Describe(engine::TypeDescription<VirtualCurrencyOfferDefinition>& type)
{
    type.Field("OfferID", &VirtualCurrencyOfferDefinition::ID);
    type.Field("Price", &VirtualCurrencyOfferDefinition::Price);
    type.Field("Rewards", &VirtualCurrencyOfferDefinition::Rewards);
}

vexa::OfferInstance VirtualCurrencyOfferDefinition::CreateOfferInstance() const
{
    return {ID, vexa::ToRewardInstance(Rewards)};
}

std::optional<std::int32_t>
VirtualCurrencyOfferDefinition::RewardIn(const vexa::ABaseCurrencyDefinition* currency) const
{
    for (const vexa::CurrencyAmountInt& each : Rewards)
        if (currency && each.GetDefinition() == currency)
            return each.Value;
    return std::nullopt;
}

// --- ClosestOffer ---

void ClosestOffer::Consider(const OfferHandle& offer)
{
    const auto reward = offer ? offer->RewardIn(_needed.GetDefinition()) : std::nullopt;
    if (!reward)
        return;
    const bool isEnough = *reward >= _needed.Value;
    const bool bestIsEnough = _bestReward >= _needed.Value;
    const bool isCloser = isEnough ? !bestIsEnough || *reward < _bestReward : !bestIsEnough && *reward > _bestReward;
    const bool isEasier = _best && *reward == _bestReward && !ICurrencyManager::CanPay(_best->Price) &&
                          ICurrencyManager::CanPay(offer->Price);
    if (_best && !isCloser && !isEasier)
        return;
    _best = offer;
    _bestReward = *reward;
}

// --- BasicOfferGenerator ---

void BasicOfferGenerator::Describe(engine::TypeDescription<BasicOfferGenerator>& type)
{
    type.Field("VirtualCurrencyOffers", &BasicOfferGenerator::VirtualCurrencyOffers);
}

OfferHandle BasicOfferGenerator::GetOffer(const std::string& offerID) const
{
    for (const auto& each : VirtualCurrencyOffers)
        if (each && each->ID == offerID)
            return each;
    return nullptr;
}

std::vector<OfferHandle> BasicOfferGenerator::GetOffersForCurrency(const vexa::CurrencyAmountInt& needed) const
{
    std::vector<OfferHandle> offers;
    for (const auto& each : VirtualCurrencyOffers)
        if (const auto reward = each ? each->RewardIn(needed.GetDefinition()) : std::nullopt;
            reward && *reward >= needed.Value)
            offers.push_back(each);
    return offers;
}

OfferHandle BasicOfferGenerator::GetClosestOfferForCurrency(const vexa::CurrencyAmountInt& needed) const
{
    ClosestOffer closest(needed);
    for (const auto& each : VirtualCurrencyOffers)
        closest.Consider(each);
    return closest.Best();
}

// --- FragmentOfferGenerator ---

void FragmentOfferDefinition::Describe(engine::TypeDescription<FragmentOfferDefinition>& type)
{
    type.Field("Price", &FragmentOfferDefinition::Price);
    type.Field("Amount", &FragmentOfferDefinition::Amount);
}

void FragmentOfferGenerator::Describe(engine::TypeDescription<FragmentOfferGenerator>& type)
{
    type.Field("AvailableFragments", &FragmentOfferGenerator::AvailableFragments);
    type.Field("FragmentOffers", &FragmentOfferGenerator::FragmentOffers);
}

OfferHandle FragmentOfferGenerator::MakeOffer(const FragmentOfferDefinition& row,
                                              const vexa::CurrencyDefinitionInt& fragments)
{
    const auto* heroes = vexa::AGame::Service<SkarnHeroManager>();
    const float rarity = heroes ? heroes->GetHeroRarityMultiplier(fragments) : 1;
    // A rarity that makes no sense must not give the pieces away.
    const float share = rarity > 0 ? 1 / rarity : 1;
    const float price = std::nearbyint(share * static_cast<float>(row.Price.Value));

    auto offer = std::make_shared<VirtualCurrencyOfferDefinition>();
    offer->ID = fmt::format("gems_to_{}_{}", fragments.UniqueID, row.Amount);
    offer->Price = row.Price.CopySet(price < 1e9f ? static_cast<std::int32_t>(price) : row.Price.Value);
    offer->Rewards = {{&fragments, row.Amount}};
    return offer;
}

OfferHandle FragmentOfferGenerator::GetOffer(const std::string& offerID) const
{
    for (const auto& fragments : SkarnHeroManager::ListedOrAllPieces(AvailableFragments))
        for (const FragmentOfferDefinition& row : FragmentOffers)
            if (const OfferHandle offer = MakeOffer(row, *fragments); offer->ID == offerID)
                return offer;
    return nullptr;
}

OfferHandle FragmentOfferGenerator::GetClosestOfferForCurrency(const vexa::CurrencyAmountInt& needed) const
{
    ClosestOffer closest(needed);
    const auto available = SkarnHeroManager::ListedOrAllPieces(AvailableFragments);
    if (std::ranges::find(available, needed.CurrencyDefinition) != available.end())
        for (const FragmentOfferDefinition& row : FragmentOffers)
            closest.Consider(MakeOffer(row, *needed.CurrencyDefinition));
    return closest.Best();
}

} // namespace skarn
