#pragma once

#include "money/displays/CurrencyRewardsDisplay.h"
#include "progress/SpecialOffersSO.h"
#include "services/timers/TimerView.h"
#include "view/controls/Toggles.h"
#include "view/texts/UniversalTranslation.h"

namespace skarn
{

/// The rewards of a bundle, and the hero for whom it is.
class HexSpecialOfferRewardsDisplay : public CurrencyRewardsDisplay
{
public:
    engine::Ref<engine::Image> HeroImage;
    /// The parameter of a text that names the hero.
    engine::Ref<vexa::SingleStringParam> HeroName;
    /// What it says when the bundle is for no hero.
    std::string NoHeroTerm;
    /// On while the player does not have the hero yet.
    engine::Ref<vexa::AToggleableBehaviour> UnlockModeToggle;

    /// Rewards without any hero's pieces are not shown.
    void SetRewardPack(const ISpecialOfferRewardPack& pack);

    static void Describe(engine::TypeDescription<HexSpecialOfferRewardsDisplay>& type);
};

/// A bundle with its discount and the time that is left for it. Whoever sees it has seen the offer.
class SpecialOfferDisplay : public vexa::AViewBehaviour
{
public:
    engine::Ref<HexSpecialOfferRewardsDisplay> RewardsDisplay;
    engine::Ref<vexa::TimerView> TimerView;
    engine::Ref<engine::Label> DiscountPercentageDisplay;

    void SetOffer(const std::shared_ptr<ISpecialOfferRewardPack>& pack);

    static void Describe(engine::TypeDescription<SpecialOfferDisplay>& type);

protected:
    void OnShow() override;
};

} // namespace skarn
