#include "offers/SpecialOffersConfig.h"

#include "engine/base/Random.h"
#include "engine/describe/TypeDescription.h"
#include "level/heroes/SkarnHeroManager.h"

#include <algorithm>

namespace skarn
{
namespace
{

bool IsBetween(double value, double least, double most)
{
    return value >= least && value <= most; // Not so for what is no number.
}

constexpr double HoursOfAYear = 365 * 24;

} // namespace

void SpecialOfferDefinition::Describe(engine::TypeDescription<SpecialOfferDefinition>& type)
{
    type.Alias("Monetization.SpecialOffers.SpecialOfferDefinition");
    type.Field("OfferID", &SpecialOfferDefinition::OfferID).ContentOnly();
    type.Field("HourDelayIfExpired", &SpecialOfferDefinition::HourDelayIfExpired).ContentOnly();
    type.Field("HourDuration", &SpecialOfferDefinition::HourDuration).ContentOnly();
    type.Field("PercentDiscount", &SpecialOfferDefinition::PercentDiscount).ContentOnly();
    type.Field("ID", &SpecialOfferDefinition::OfferID);
    type.Field("delayExpired", &SpecialOfferDefinition::HourDelayIfExpired);
    type.Field("duration", &SpecialOfferDefinition::HourDuration);
    type.Field("discount", &SpecialOfferDefinition::PercentDiscount);
    type.Field("Price", &SpecialOfferDefinition::Price);
    type.Field("CurrencyRewardDefinition", &SpecialOfferDefinition::CurrencyRewardDefinition);
    type.Field("RandomCurrency", &SpecialOfferDefinition::RandomCurrency);
    type.Field("RandomCurrencyAmount", &SpecialOfferDefinition::RandomCurrencyAmount);
}

bool SpecialOfferDefinition::IsAvailable() const
{
    const auto* heroes = vexa::AGame::Service<SkarnHeroManager>();
    return !heroes || RandomCurrency.empty() ||
           std::ranges::any_of(RandomCurrency, [heroes](const auto& each) { return heroes->CanUse(*each); });
}

std::shared_ptr<SpecialOfferRewardPack> SpecialOfferDefinition::CreateSpecialOfferPack() const
{
    auto rewards = std::make_shared<vexa::MultiRewardInstance>();
    if (!RandomCurrency.empty())
    {
        const std::int32_t drawn = engine::Random::Shared().Next(static_cast<std::int32_t>(RandomCurrency.size()));
        const auto& currency = RandomCurrency[static_cast<std::size_t>(drawn)];
        rewards->AddReward(vexa::ToRewardInstance(vexa::CurrencyAmountInt(currency.Get(), RandomCurrencyAmount)));
    }
    CurrencyRewardDefinition.AppendNewReward(*rewards);
    return std::make_shared<SpecialOfferRewardPack>(OfferID, HourDelayIfExpired, HourDuration, PercentDiscount, Price,
                                                    rewards);
}

bool SpecialOfferDefinition::IsSane() const
{
    return !OfferID.empty() && IsBetween(HourDelayIfExpired, 0, HoursOfAYear) &&
           IsBetween(HourDuration, 1.0 / 60, HoursOfAYear) && IsBetween(PercentDiscount, 0, 100) &&
           RandomCurrencyAmount >= 0 &&
           std::ranges::all_of(RandomCurrency, [](const auto& each) { return each != nullptr; });
}

void SpecialOffersConfig::SharedParams::Describe(engine::TypeDescription<SharedParams>& type)
{
    type.Field("MinDelayHours", &SharedParams::MinDelayHours).ContentOnly();
    type.Field("MinShowDelayHours", &SharedParams::MinShowDelayHours).ContentOnly();
    type.Field("min_delay_hrs", &SharedParams::MinDelayHours);
    type.Field("min_show_delay_hrs", &SharedParams::MinShowDelayHours);
}

void SpecialOffersConfig::Describe(engine::TypeDescription<SpecialOffersConfig>& type)
{
    type.Field("SharedParameters", &SpecialOffersConfig::SharedParameters).ContentOnly();
    type.Field("SpecialOffersGenerators", &SpecialOffersConfig::SpecialOffersGenerators).ContentOnly();
    type.Field("shared", &SpecialOffersConfig::SharedParameters);
    type.Field("offerGens", &SpecialOffersConfig::SpecialOffersGenerators);
}

bool SpecialOffersConfig::IsSane() const
{
    return IsBetween(SharedParameters.MinDelayHours, 0, HoursOfAYear) &&
           IsBetween(SharedParameters.MinShowDelayHours, 0, HoursOfAYear) &&
           std::ranges::all_of(SpecialOffersGenerators, [](const auto& each) { return each && each->IsSane(); });
}

} // namespace skarn
