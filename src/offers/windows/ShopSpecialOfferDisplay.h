#pragma once

#include "engine/ui/widgets/Button.h"
#include "offers/windows/SpecialOfferDisplay.h"
#include "view/screens/ParentViewBehaviour.h"

namespace skarn
{

/// The bundle's place in the shop: the one that is on offer, or how long it takes until the next.
class ShopSpecialOfferDisplay : public vexa::AViewBehaviour
{
public:
    engine::Ref<engine::SceneObject> InactiveOfferObject;
    engine::Ref<engine::SceneObject> CooldownObject;
    engine::Ref<engine::SceneObject> ActiveOfferObject;
    engine::Ref<skarn::SpecialOfferDisplay> SpecialOfferDisplay;
    engine::Ref<vexa::TimerView> CooldownTimerView;

    static void Describe(engine::TypeDescription<ShopSpecialOfferDisplay>& type);

protected:
    void OnShow() override;
    void OnHide() override;

private:
    void UpdateState();
    void OnOfferTimer(vexa::TimerState state);
    void OnCooldownTimer(vexa::TimerState state);

    engine::Connections _timers;
};

/// Leads back to the bundle that is on offer.
class SpecialOfferButton : public vexa::ParentViewBehaviour
{
public:
    engine::Ref<engine::Button> OfferButton;
    engine::Ref<vexa::TimerView> TimerView;
    engine::Ref<HexSpecialOfferRewardsDisplay> RewardDisplay;

    static void Describe(engine::TypeDescription<SpecialOfferButton>& type);

protected:
    void OnShow() override;
    void OnHide() override;

private:
    void OnTimerStateChange(vexa::TimerState state);
    void OnOfferClick();

    engine::Connections _shown;
};

} // namespace skarn
