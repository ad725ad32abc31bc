#include "view/windows/BaseWindowController.h"

#include "core/AGame.h"
#include "engine/ui/CanvasGroup.h"
#include "view/windows/WindowBackgroundBlur.h"
#include "view/windows/WindowManager.h"

#include <typeinfo>

namespace vexa
{

using engine::Value;

void BaseWindowController::OnCreated()
{
    BaseParentViewBehaviour::OnCreated();
    Group().SetAlpha(1);
    if (!AnimationController)
        AnimationController = GetSceneObject().GetComponent<AWindowAnimationController>();
    if (AnimationController)
    {
        AnimationController->OnOpenAnimationFinishedSignal.Add(this, &BaseWindowController::OpeningFinished);
        AnimationController->OnCloseAnimationFinishedSignal.Add(this, &BaseWindowController::ClosingFinished);
    }
}

void BaseWindowController::OnDestroyed()
{
    BaseParentViewBehaviour::OnDestroyed();
    OpenFinishedCallback = nullptr;
    _openFinishedInternalCallback = nullptr;
    UniqueWindowID = -1;
    ReleaseBackground();
    OnCloseRequestSignal.Clear();
}

/// Made on first use: a window can be prepared before its object is active for the first time.
engine::CanvasGroup& BaseWindowController::Group()
{
    if (!_canvasGroup)
        _canvasGroup = &GetSceneObject().GetOrAddComponent<engine::CanvasGroup>();
    return *_canvasGroup;
}

// --- State, focus, occlusion ---

void BaseWindowController::SetState(WindowState state)
{
    _state = state;
    RunHook(&BaseWindowController::OnWindowStateChange);
}

void BaseWindowController::SetHasFocus(bool hasFocus)
{
    _hasFocus = hasFocus;
    RunHook(&BaseWindowController::OnWindowFocusChange, hasFocus);
    RunHook(&BaseWindowController::OnWindowStateChange);
    CheckReady();
}

void BaseWindowController::SetIsOccluded(bool occluded)
{
    if (_isOccluded == occluded)
        return;
    _isOccluded = occluded;
    RunHook(&BaseWindowController::OnWindowOccludedChange, occluded);
    // It may have closed its cover, and is seen again.
    if (_isOccluded != occluded)
        return;
    // One that closes goes anyway; without its object its animation would end here, in the middle of all this.
    const auto action = _state == WindowState::Closing ? WindowOccludedAction::None : ActionOnBeingOccluded;
    if (action == WindowOccludedAction::Hide)
        occluded ? HideWindowInternal() : ShowWindowInternal();
    else if (action == WindowOccludedAction::Deactivate)
        RunHook(occluded ? &BaseWindowController::DeactivateWindow : &BaseWindowController::ActivateWindow);
    RunHook(&BaseWindowController::OnWindowStateChange);
}

void BaseWindowController::SetInteractive(bool interactive)
{
    _explicitInteractive = interactive;
    UpdateInteractiveState();
}

void BaseWindowController::UpdateInteractiveState()
{
    const bool animating = AnimationController && AnimationController->IsAnimating();
    Group().SetInteractable(IsViewVisible() && _explicitInteractive && !animating);
}

void BaseWindowController::CheckReady()
{
    if (_windowReady || _state != WindowState::Opened || !_hasFocus)
        return;
    _windowReady = true;
    RunHook(&BaseWindowController::OnWindowReady);
}

WindowDetailHandle BaseWindowController::GetOpenedWindowDetail() const
{
    auto* manager = AGame::Service<WindowManager>();
    return manager ? manager->GetOpenedWindow(UniqueWindowID) : nullptr;
}

// --- Close requests ---

void BaseWindowController::CloseWindow(const Value& result, const WindowClosedCallback& onClosed)
{
    OnCloseRequestSignal.Dispatch(false, result, onClosed);
}

void BaseWindowController::CloseWindowImmediately(const Value& result, const WindowClosedCallback& onClosed)
{
    OnCloseRequestSignal.Dispatch(true, result, onClosed);
}

void BaseWindowController::HandleBackKeyPress()
{
    if (CloseWindowOnBackPress)
        CloseWindow(ReturnValue ? ReturnValue->GetValue() : Value());
}

void BaseWindowController::HandleGameEvent(const std::string& eventID, bool& stopPropagation, const Value& param)
{
    stopPropagation = eventID == CloseWindowEvent::EventName;
    if (!stopPropagation || param.IsNone())
        return;
    const auto* event = param.As<CloseWindowEvent>();
    if (!event)
        throw std::bad_cast();
    if (event->Immediately)
        CloseWindowImmediately(event->Result);
    else
        CloseWindow(event->Result);
}

// --- Opening and closing ---

void BaseWindowController::WindowWillOpen(WindowHidingBehaviour poolingBehaviour)
{
    _hasFocus = false;
    _windowReady = false;
    _isOccluded = false;
    // Closed while another window covered it, it may have been left inactive or invisible.
    if (poolingBehaviour == WindowHidingBehaviour::Hide)
        GetSceneObject().SetActive(true);
    else
        Group().SetAlpha(1);
    Group().SetBlocksTaps(true);

    const auto* manager = AGame::Service<WindowManager>();
    if (!BlurredBackground || (manager && manager->TurnOffBlurredBackgrounds()))
        return;
    // The window must not appear in its own backdrop.
    const float alpha = Group().Alpha();
    if (poolingBehaviour == WindowHidingBehaviour::Hide)
        Group().SetAlpha(0);
    BlurredBackground->SetEnabled(true);
    BlurredBackground->CreateBackground(manager ? ~manager->BlurredBackgroundIgnoreLayers : engine::LayerMask::All());
    Group().SetAlpha(alpha);
}

void BaseWindowController::WindowOpeningHandler(std::function<void()> finished)
{
    _openFinishedInternalCallback = std::move(finished);
    if (!AnimationController)
    {
        OpeningFinished();
        return;
    }
    AnimationController->StartOpenAnimation(nullptr);
    UpdateInteractiveState();
}

void BaseWindowController::OpeningFinished()
{
    UpdateInteractiveState();
    RunHook(&BaseWindowController::OnWindowOpened);
    if (const auto finished = std::exchange(_openFinishedInternalCallback, nullptr))
        finished();
    if (const auto finished = std::exchange(OpenFinishedCallback, nullptr))
        finished();
    CheckReady();
}

void BaseWindowController::WindowClosingHandler(std::function<void()> finished)
{
    if (!AnimationController)
    {
        ClosingFinished();
        finished();
        return;
    }
    Group().SetInteractable(false);
    AnimationController->StartCloseAnimation(std::move(finished));
}

void BaseWindowController::WindowClosingImmediatelyHandler(const std::function<void()>& finished)
{
    _openFinishedInternalCallback = nullptr;
    OpenFinishedCallback = nullptr;
    Group().SetInteractable(false);
    if (AnimationController)
        AnimationController->SetToClosedState();
    ClosingFinished();
    finished();
}

void BaseWindowController::EndClosingInProgress()
{
    // One that is closed while it opens still has the opening's animation, which would open it.
    if (AnimationController && !_openFinishedInternalCallback)
        AnimationController->FinishAnimation();
}

/// Before anybody hears that the window is closed: he may open it again.
void BaseWindowController::ClosingFinished()
{
    Group().SetBlocksTaps(false);
    ReleaseBackground();
}

void BaseWindowController::ReleaseBackground()
{
    if (BlurredBackground)
        BlurredBackground->ReleaseBackground();
}

void BaseWindowController::HideWindowInternal()
{
    RunHook(&BaseWindowController::HideWindow);
    if (BlurredBackground)
        BlurredBackground->SetEnabled(false);
    Group().SetAlpha(0);
    Group().SetBlocksTaps(false);
    OnHideView(this);
    UpdateInteractiveState();
}

void BaseWindowController::ShowWindowInternal()
{
    Group().SetAlpha(1);
    Group().SetBlocksTaps(true);
    RunHook(&BaseWindowController::ShowWindow);
    OnShowView(this);
    UpdateInteractiveState();
    if (BlurredBackground)
        BlurredBackground->SetEnabled(true);
}

void BaseWindowController::DeactivateWindow()
{
    OnHideView(this);
    GetSceneObject().SetActive(false);
}

void BaseWindowController::ActivateWindow()
{
    GetSceneObject().SetActive(true);
    OnShowView(this);
    UpdateInteractiveState();
}

} // namespace vexa
