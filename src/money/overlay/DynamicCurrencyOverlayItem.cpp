#include "money/overlay/DynamicCurrencyOverlayItem.h"

#include "engine/base/Clock.h"
#include "engine/describe/TypeDescription.h"
#include "engine/ui/CanvasGroup.h"
#include "money/displays/NotEnough.h"
#include "services/adverts/IAds.h"

namespace skarn
{

void DynamicCurrencyOverlayItem::Describe(engine::TypeDescription<DynamicCurrencyOverlayItem>& type)
{
    type.Extends<CurrencyOverlayItem>();
    type.Field("AnimationTarget", &DynamicCurrencyOverlayItem::AnimationTarget);
    type.Field("Layout", &DynamicCurrencyOverlayItem::Layout);
    type.Field("DelayAfterRequired", &DynamicCurrencyOverlayItem::DelayAfterRequired);
    type.Field("DelayAfterChunks", &DynamicCurrencyOverlayItem::DelayAfterChunks);
    type.Field("NotEnoughPunch", &DynamicCurrencyOverlayItem::NotEnoughPunch);
    type.Field("NotificationToggle", &DynamicCurrencyOverlayItem::NotificationToggle);
    type.Field("NotifyWhenTimerActive", &DynamicCurrencyOverlayItem::NotifyWhenTimerActive);
}

void DynamicCurrencyOverlayItem::OnCreated()
{
    CurrencyOverlayItem::OnCreated();
    _timer.SignalOnTimerStateChange.Add(this, [this](vexa::TimerState) { ShowNotification(); });
    if (auto* ads = vexa::AGame::Service<vexa::IAds>())
        ads->OnRewardedVideoAvailabilityChangeSignal.Add(this, [this](bool) { ShowNotification(); });
}

void DynamicCurrencyOverlayItem::OnEnabled()
{
    CurrencyOverlayItem::OnEnabled();
    ShowNotification();
    // Its wait ended when it was switched off.
    if (_currentState == State::HideTimeOut)
        _currentState = State::Visible;
    UpdateState();
}

void DynamicCurrencyOverlayItem::SetIsRequested(bool requested)
{
    _isRequested = requested;
    // Nobody who taps where it only comes by wants the shop.
    GetSceneObject().GetOrAddComponent<engine::CanvasGroup>().SetBlocksTaps(requested);
    UpdateState();
}

void DynamicCurrencyOverlayItem::HurryAway()
{
    _isHurried = true;
    if (_currentState == State::HideTimeOut)
    {
        _hiding->Stop();
        _currentState = State::Visible;
    }
    UpdateState();
}

void DynamicCurrencyOverlayItem::StartAnew()
{
    if (_currentState == State::Hidden)
        return;
    if (_hiding)
        _hiding->Stop();
    Layout->SetOut();
    SetState(State::Hidden);
    if (_isRequested || (IsAnimatingChunks() && !_isHurried))
        GetSceneObject().SetActive(true);
}

void DynamicCurrencyOverlayItem::SetChunksAnimationPromise(const AChunksManager::Completion& completion)
{
    _isHurried = false;
    ++_currentAnimations;
    UpdateState();
    completion->Then(this, &DynamicCurrencyOverlayItem::OnChunksArrived);
}

void DynamicCurrencyOverlayItem::OnChunksArrived(const vexa::ABaseCurrencyDefinition* const&)
{
    if (--_currentAnimations > 0)
        return;
    _chunksAnimationFinished = engine::Clock::Get().RealTime();
    UpdateState();
    OnStateUpdatedEvent.Dispatch(*this);
}

void DynamicCurrencyOverlayItem::UpdateState()
{
    // Asked again when it is switched on.
    if (!IsActiveAndEnabled())
        return;
    const bool wanted = _isRequested || IsAnimatingChunks();
    if (wanted && (_currentState == State::Hidden || _currentState == State::Hiding))
    {
        SetState(State::Showing);
        Layout->AnimateIn({this, &DynamicCurrencyOverlayItem::OnSlidIn});
    }
    else if (wanted && _currentState == State::HideTimeOut)
    {
        _hiding->Stop();
        SetState(State::Visible);
    }
    else if (!wanted && _currentState == State::Visible)
    {
        const double sinceChunks = engine::Clock::Get().RealTime() - _chunksAnimationFinished;
        const double rest = DelayAfterChunks - sinceChunks;
        SetState(State::HideTimeOut);
        _hiding = StartRoutine(HideLater(_isHurried ? 0 : rest > 0 ? rest : DelayAfterRequired));
    }
    else if (!wanted && _currentState == State::Showing && _isHurried)
        Hide();
}

void DynamicCurrencyOverlayItem::SetState(State state)
{
    _currentState = state;
    OnStateUpdatedEvent.Dispatch(*this);
}

void DynamicCurrencyOverlayItem::OnSlidIn()
{
    SetState(State::Visible);
    // Nobody may want it any more.
    UpdateState();
}

engine::Routine DynamicCurrencyOverlayItem::HideLater(double delay)
{
    co_await engine::RealSeconds(delay);
    Hide();
}

void DynamicCurrencyOverlayItem::Hide()
{
    SetState(State::Hiding);
    Layout->AnimateOut({this, &DynamicCurrencyOverlayItem::OnSlidOut});
}

// --- Something free to get ---

void DynamicCurrencyOverlayItem::SetTimerID(const std::string& timerID)
{
    if (timerID.empty())
        _timer.Disable();
    _timer.SetTimerID(timerID);
    ShowNotification();
}

void DynamicCurrencyOverlayItem::ShowNotification()
{
    if (!NotificationToggle)
        return;
    const auto* ads = vexa::AGame::Service<vexa::IAds>();
    NotificationToggle->SetState(!_timer.TimerID().empty() && _timer.IsActive() == NotifyWhenTimerActive && ads &&
                                 ads->IsRewardedVideoReady());
}

// --- Not enough ---

void DynamicCurrencyOverlayItem::AnimateNotEnoughCurrency()
{
    CancelAnimationNotEnoughCurrency();
    if (CurrencyController->CurrencyImage)
        ShakeNotEnough(*CurrencyController->CurrencyImage, NotEnoughPunch, this);
    // It turns back when the picture has.
    if (CurrencyController->TextField)
        ShakeNotEnough(*CurrencyController->TextField, NotEnoughPunch, this, 2);
}

void DynamicCurrencyOverlayItem::CancelAnimationNotEnoughCurrency()
{
    engine::Tweens::Get().Kill(this, true);
}

} // namespace skarn
