#pragma once

#include "economy/IOfferManager.h"
#include "engine/content/Asset.h"

#include <optional>

namespace skarn
{

/// So much of one currency for some of others.
class VirtualCurrencyOfferDefinition : public vexa::IOfferDefinition, public vexa::IVirtualCurrencyOfferDefinition
{
public:
    std::string ID;
    vexa::CurrencyAmountInt Price;
    std::vector<vexa::CurrencyAmountInt> Rewards;

    std::string OfferID() const override { return ID; }
    vexa::OfferInstance CreateOfferInstance() const override;
    vexa::CurrencyAmountInt GetPrice() const override { return Price; }
    /// How much of this currency the player gets; none when the offer has nothing of it.
    std::optional<std::int32_t> RewardIn(const vexa::ABaseCurrencyDefinition* currency) const;

    static void Describe(engine::TypeDescription<VirtualCurrencyOfferDefinition>& type);
};
using OfferHandle = std::shared_ptr<const VirtualCurrencyOfferDefinition>;

/// Chooses among offers for somebody who lacks something: the smallest that is enough, else the largest. Of equal ones
/// the first that he can pay, or the first of all.
class ClosestOffer
{
public:
    explicit ClosestOffer(const vexa::CurrencyAmountInt& needed) : _needed(needed) {}
    void Consider(const OfferHandle& offer);
    const OfferHandle& Best() const { return _best; }

private:
    const vexa::CurrencyAmountInt& _needed;
    OfferHandle _best;
    std::int32_t _bestReward = 0;
};

/// A list of offers, written down or made up when somebody asks.
class AOfferGenerator : public engine::Asset
{
public:
    // Null when there is none.

    virtual OfferHandle GetOffer(const std::string& offerID) const = 0;
    virtual OfferHandle GetClosestOfferForCurrency(const vexa::CurrencyAmountInt& needed) const = 0;
};

class BasicOfferGenerator : public AOfferGenerator
{
public:
    std::vector<std::shared_ptr<VirtualCurrencyOfferDefinition>> VirtualCurrencyOffers;

    OfferHandle GetOffer(const std::string& offerID) const override;
    /// All that give at least so much.
    std::vector<OfferHandle> GetOffersForCurrency(const vexa::CurrencyAmountInt& needed) const;
    OfferHandle GetClosestOfferForCurrency(const vexa::CurrencyAmountInt& needed) const override;

    static void Describe(engine::TypeDescription<BasicOfferGenerator>& type);
};

struct FragmentOfferDefinition
{
    /// For a hero of rarity 1; others cost less.
    vexa::CurrencyAmountInt Price;
    std::int32_t Amount = 0;

    static void Describe(engine::TypeDescription<FragmentOfferDefinition>& type);
};

/// The same offers for the pieces of every hero.
class FragmentOfferGenerator : public AOfferGenerator
{
public:
    /// An empty list means the pieces of all heroes.
    std::vector<engine::Ref<vexa::CurrencyDefinitionInt>> AvailableFragments;
    std::vector<FragmentOfferDefinition> FragmentOffers;

    OfferHandle GetOffer(const std::string& offerID) const override;
    OfferHandle GetClosestOfferForCurrency(const vexa::CurrencyAmountInt& needed) const override;

    static void Describe(engine::TypeDescription<FragmentOfferGenerator>& type);

private:
    static OfferHandle MakeOffer(const FragmentOfferDefinition& row, const vexa::CurrencyDefinitionInt& fragments);
};

} // namespace skarn
