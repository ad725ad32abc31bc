/*
 * Keeps the flags of one screen (active, focused, occluded, ready) and turns their changes into
 * hooks called through RunHook, so that a broken hook does not stop the change of state. Setting a
 * flag to the value it has does nothing. Whether the screen is shown depends on the active and the
 * occluded flag together.
 */
#include "view/screens/BaseScreenController.h"

#include "core/AGame.h"
#include "engine/base/Log.h"
#include "engine/object/Scene.h"
#include "view/screens/ScreenManager.h"

namespace vexa
{

void BaseScreenController::OnStarted()
{
    if (!AGame::Service<ScreenManager>())
        engine::LogWarning("Screen \"{}\": nobody shows it, since there is no ScreenManager. Start with \"Start\", or "
                           "with the scene of a gallery",
                           GetSceneObject().GetScene() ? GetSceneObject().GetScene()->Name() : "");
}

engine::Routine BaseScreenController::InitializeScreen()
{
    co_return;
}

void BaseScreenController::ShowScreenInternal()
{
    RunHook(&BaseScreenController::ShowScreen);
    OnShowView(this);
}

void BaseScreenController::HideScreenInternal()
{
    RunHook(&BaseScreenController::HideScreen);
    OnHideView(this);
}

void BaseScreenController::HideScreenAfterLoad()
{
    // SetActive(false) would return at once on a screen that has not been active yet, so the
    // hiding is done directly.
    HideScreenInternal();
    _isActive = false;
    RunHook(&BaseScreenController::OnScreenActiveChange, false);
}

void BaseScreenController::TellClosing()
{
    // Clearing the flag lets the next visit run OnScreenReady again; the old value is kept for a
    // cancelled change.
    _wasReady = std::exchange(_firstFocus, false);
    RunHook(&BaseScreenController::OnScreenClosing);
}

void BaseScreenController::TellClosingCancelled()
{
    // A screen that was ready before TellClosing gets its flag back and does not run OnScreenReady
    // a second time at its next focus.
    _firstFocus = _wasReady;
    _toldWillDestroy = false;
    RunHook(&BaseScreenController::OnScreenClosingCancelled);
}

void BaseScreenController::TellWillDestroy()
{
    if (!std::exchange(_toldWillDestroy, true))
        RunHook(&BaseScreenController::OnScreenWillDestroy);
}

void BaseScreenController::SetActive(bool active)
{
    if (active == _isActive)
        return;
    // In Hide mode a covered screen is hidden already, so leaving it finds IsViewVisible false and
    // runs no second HideScreen.
    if (active && !_isOccluded)
        ShowScreenInternal();
    else if (!active && IsViewVisible())
        HideScreenInternal();
    _isActive = active;
    RunHook(&BaseScreenController::OnScreenActiveChange, active);
    // Nobody tells a screen that was left when its cover goes; it must not come back hidden.
    if (!active)
        SetOccluded(false);
}

void BaseScreenController::SetFocus(bool focus)
{
    if (focus == _hasFocus)
        return;
    _hasFocus = focus;
    RunHook(&BaseScreenController::OnScreenFocusChange, focus);
    if (_hasFocus && !_firstFocus)
    {
        _firstFocus = true;
        RunHook(&BaseScreenController::OnScreenReady);
    }
}

void BaseScreenController::SetOccluded(bool occluded)
{
    if (occluded == _isOccluded)
        return;
    // Without the test of _isActive, the SetOccluded(false) at the end of SetActive(false) would
    // show the screen that was just left.
    if (OcclusionMode == ScreenOcclusionMode::Hide && _isActive)
    {
        if (occluded)
            HideScreenInternal();
        else
            ShowScreenInternal();
    }
    _isOccluded = occluded;
    RunHook(&BaseScreenController::OnScreenOccludedChange, occluded);
}

} // namespace vexa
