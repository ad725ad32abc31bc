#include "offers/windows/SpecialOfferDisplay.h"

#include "economy/rewards/CurrencyRewards.h"
#include "engine/describe/TypeDescription.h"
#include "engine/text/Languages.h"
#include "level/heroes/SkarnHeroManager.h"
#include "offers/HexSpecialOfferManager.h"

namespace skarn
{

void HexSpecialOfferRewardsDisplay::Describe(engine::TypeDescription<HexSpecialOfferRewardsDisplay>& type)
{
    type.Extends<CurrencyRewardsDisplay>();
    type.Field("HeroImage", &HexSpecialOfferRewardsDisplay::HeroImage);
    type.Field("HeroName", &HexSpecialOfferRewardsDisplay::HeroName);
    type.Field("NoHeroTerm", &HexSpecialOfferRewardsDisplay::NoHeroTerm);
    type.Field("UnlockModeToggle", &HexSpecialOfferRewardsDisplay::UnlockModeToggle);
}

void HexSpecialOfferRewardsDisplay::SetRewardPack(const ISpecialOfferRewardPack& pack)
{
    const auto* offers = vexa::AGame::Service<HexSpecialOfferManager>();
    const auto fragments =
        offers ? vexa::ExtractSpecificCurrencyRewards(pack.RewardInstance(),
                                                      SkarnHeroManager::ListedOrAllPieces(offers->FragmentCurrencies))
               : std::vector<vexa::ICurrencyRewardInstance*>();
    if (!fragments.empty())
        SetReward(pack.RewardInstance());
    const auto* heroes = vexa::AGame::Service<SkarnHeroManager>();
    const SkarnPlayerHeroPreset* hero =
        heroes && !fragments.empty()
            ? heroes->GetHeroByFragments(fragments.front()->GetCurrencyAmount().GetDefinition())
            : nullptr;
    if (HeroImage)
        HeroImage->SetEnabled(hero != nullptr);
    if (HeroImage && hero)
        HeroImage->SetSprite(hero->HeroImageCheering);
    if (HeroName)
        HeroName->SetValue(engine::Languages::Get().Translate(hero ? hero->TitleTerm() : NoHeroTerm));
    if (UnlockModeToggle && hero)
        UnlockModeToggle->SetState(!heroes->IsHeroUnlocked(*hero));
}

void SpecialOfferDisplay::Describe(engine::TypeDescription<SpecialOfferDisplay>& type)
{
    type.Extends<AViewBehaviour>();
    type.Field("RewardsDisplay", &SpecialOfferDisplay::RewardsDisplay);
    type.Field("TimerView", &SpecialOfferDisplay::TimerView);
    type.Field("DiscountPercentageDisplay", &SpecialOfferDisplay::DiscountPercentageDisplay);
}

void SpecialOfferDisplay::OnShow()
{
    AViewBehaviour::OnShow();
    const auto* offers = vexa::AGame::Service<HexSpecialOfferManager>();
    if (offers && TimerView)
        TimerView->SetBaseTimerController(offers->SpecialOfferTimer);
}

void SpecialOfferDisplay::SetOffer(const std::shared_ptr<ISpecialOfferRewardPack>& pack)
{
    if (!pack)
        return;
    if (RewardsDisplay)
        RewardsDisplay->SetRewardPack(*pack);
    if (DiscountPercentageDisplay)
        DiscountPercentageDisplay->SetText(fmt::format("-{}%", pack->PercentDiscount()));
    if (auto* offers = vexa::AGame::Service<HexSpecialOfferManager>())
        offers->RegisterSpecialOfferShown(pack->OfferID());
}

} // namespace skarn
