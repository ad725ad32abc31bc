#pragma once

#include "core/AServiceManager.h"
#include "offers/OfferGenerators.h"
#include "view/windows/WindowDefinition.h"

namespace engine
{
class Sprite;
}

namespace skarn
{

/// What the window for offers is opened with.
struct OfferList : engine::Object
{
    std::vector<OfferHandle> Offers;
};

/// All offers of the game. Whoever lacks something hears from it how to get it.
class OfferManager : public vexa::AServiceManager<vexa::IOfferManager>, public vexa::IOfferManager
{
public:
    engine::Ref<vexa::WindowDefinition> SingleOfferWindow;
    std::vector<engine::Ref<AOfferGenerator>> OfferGenerators;
    /// The note for a player to whom nothing can be offered.
    std::string NothingToOfferTitleTerm;
    std::string NothingToOfferTextTerm;
    engine::Color NothingToOfferColor;
    engine::Ref<engine::Sprite> NothingToOfferIcon;

    OfferHandle GetOffer(const std::string& offerID) const;
    std::shared_ptr<const vexa::IVirtualCurrencyOfferDefinition>
    GetVirtualCurrencyOffer(const std::string& offerID) const override;
    /// What fits best for somebody who lacks so much; null when nothing does.
    OfferHandle TryGetCurrencyOffer(const vexa::CurrencyAmountInt& needed) const;
    /// The player has as much, or can swap for what he lacks.
    bool IsWithinReach(const vexa::CurrencyAmountInt& price) const;
    bool DisplayOffer(const std::vector<std::shared_ptr<vexa::ICurrencyAmount>>& currenciesNeeded) override;

    static void Describe(engine::TypeDescription<OfferManager>& type);
};

} // namespace skarn
