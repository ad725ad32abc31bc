#include "offers/windows/ShopSpecialOfferDisplay.h"

#include "engine/describe/TypeDescription.h"
#include "offers/HexSpecialOfferManager.h"

namespace skarn
{
namespace
{

HexSpecialOfferManager* Offers()
{
    return vexa::AGame::Service<HexSpecialOfferManager>();
}

void Switch(const engine::Ref<engine::SceneObject>& object, bool on)
{
    if (object)
        object->SetActive(on);
}

} // namespace

// --- ShopSpecialOfferDisplay ---

void ShopSpecialOfferDisplay::Describe(engine::TypeDescription<ShopSpecialOfferDisplay>& type)
{
    type.Extends<AViewBehaviour>();
    type.Field("InactiveOfferObject", &ShopSpecialOfferDisplay::InactiveOfferObject);
    type.Field("CooldownObject", &ShopSpecialOfferDisplay::CooldownObject);
    type.Field("ActiveOfferObject", &ShopSpecialOfferDisplay::ActiveOfferObject);
    type.Field("SpecialOfferDisplay", &ShopSpecialOfferDisplay::SpecialOfferDisplay);
    type.Field("CooldownTimerView", &ShopSpecialOfferDisplay::CooldownTimerView);
}

void ShopSpecialOfferDisplay::OnShow()
{
    AViewBehaviour::OnShow();
    if (Offers() && Offers()->SpecialOfferTimer)
        _timers.Add(Offers()->SpecialOfferTimer->SignalOnTimerStateChange(), this,
                    &ShopSpecialOfferDisplay::OnOfferTimer);
    if (Offers() && Offers()->SpecialOfferCooldownTimer)
    {
        auto& cooldown = *Offers()->SpecialOfferCooldownTimer;
        _timers.Add(cooldown.SignalOnTimerStateChange(), this, &ShopSpecialOfferDisplay::OnCooldownTimer);
        OnCooldownTimer(cooldown.State());
    }
    UpdateState();
}

void ShopSpecialOfferDisplay::OnHide()
{
    _timers.Clear();
    AViewBehaviour::OnHide();
}

void ShopSpecialOfferDisplay::UpdateState()
{
    const bool isOn = Offers() && Offers()->IsOfferTimerRunning() && Offers()->GetActiveOffer();
    Switch(ActiveOfferObject, isOn);
    Switch(InactiveOfferObject, !isOn);
    if (isOn && SpecialOfferDisplay)
        SpecialOfferDisplay->SetOffer(Offers()->GetActiveOffer());
}

void ShopSpecialOfferDisplay::OnOfferTimer(vexa::TimerState state)
{
    if (state == vexa::TimerState::Running || state == vexa::TimerState::Expired)
        UpdateState();
}

void ShopSpecialOfferDisplay::OnCooldownTimer(vexa::TimerState state)
{
    const bool isRunning = state == vexa::TimerState::Running;
    Switch(CooldownObject, isRunning);
    if (CooldownTimerView)
        CooldownTimerView->SetBaseTimerController(isRunning ? Offers()->SpecialOfferCooldownTimer : nullptr);
    if (state == vexa::TimerState::Expired)
        Offers()->TryStartOffer();
}

// --- SpecialOfferButton ---

void SpecialOfferButton::Describe(engine::TypeDescription<SpecialOfferButton>& type)
{
    type.Extends<ParentViewBehaviour>();
    type.Field("OfferButton", &SpecialOfferButton::OfferButton);
    type.Field("TimerView", &SpecialOfferButton::TimerView);
    type.Field("RewardDisplay", &SpecialOfferButton::RewardDisplay);
}

void SpecialOfferButton::OnShow()
{
    ParentViewBehaviour::OnShow();
    if (OfferButton)
        _shown.Add(OfferButton->OnClick, this, &SpecialOfferButton::OnOfferClick);
    if (!Offers() || !Offers()->SpecialOfferTimer)
        return;
    if (TimerView)
        TimerView->SetBaseTimerController(Offers()->SpecialOfferTimer);
    _shown.Add(Offers()->SpecialOfferTimer->SignalOnTimerStateChange(), this, &SpecialOfferButton::OnTimerStateChange);
    OnTimerStateChange(Offers()->SpecialOfferTimer->State());
}

void SpecialOfferButton::OnHide()
{
    _shown.Clear();
    ParentViewBehaviour::OnHide();
}

void SpecialOfferButton::OnTimerStateChange(vexa::TimerState state)
{
    const bool isOn = state == vexa::TimerState::Running || state == vexa::TimerState::Paused;
    if (isOn && RewardDisplay && Offers()->GetActiveOffer())
        RewardDisplay->SetRewardPack(*Offers()->GetActiveOffer());
}

void SpecialOfferButton::OnOfferClick()
{
    if (Offers())
        Offers()->ShowActiveOffer();
}

} // namespace skarn
