#pragma once

#include "economy/rewards/CurrencyRewards.h"
#include "progress/SpecialOffersSO.h"

namespace skarn
{

/// A bundle that is on offer for some hours: always the same rewards, with so much of one currency drawn at random.
class SpecialOfferDefinition
{
public:
    std::string OfferID;
    /// From its last showing until it may come again.
    float HourDelayIfExpired = 12;
    float HourDuration = 1;
    std::int32_t PercentDiscount = 75;
    /// With the discount.
    vexa::CurrencyAmountInt Price;
    vexa::CurrencyMultiRewardDefinition CurrencyRewardDefinition;
    std::vector<engine::Ref<vexa::CurrencyDefinitionInt>> RandomCurrency;
    std::int32_t RandomCurrencyAmount = 0;

    virtual ~SpecialOfferDefinition() = default;
    /// Nobody is offered pieces only for heroes who can't use them.
    bool IsAvailable() const;
    std::shared_ptr<SpecialOfferRewardPack> CreateSpecialOfferPack() const;
    bool IsSane() const;
    bool HasPrice() const { return Price.CurrencyDefinition && Price.Value > 0; }

    static void Describe(engine::TypeDescription<SpecialOfferDefinition>& type);
};

/// What special offers there are. The remote value "special_offers" has the same form, in short names.
struct SpecialOffersConfig
{
    struct SharedParams
    {
        /// Between any two offers.
        float MinDelayHours = 0.08f;
        /// Between two showings of the same one while it runs.
        float MinShowDelayHours = 6;
        static void Describe(engine::TypeDescription<SharedParams>& type);
    };

    SharedParams SharedParameters;
    /// The first that may come is taken.
    std::vector<std::shared_ptr<SpecialOfferDefinition>> SpecialOffersGenerators;

    /// Could a designer have meant this?
    bool IsSane() const;

    static void Describe(engine::TypeDescription<SpecialOffersConfig>& type);
};

} // namespace skarn
