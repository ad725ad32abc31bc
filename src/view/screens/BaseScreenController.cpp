#include "view/screens/BaseScreenController.h"

namespace vexa
{

engine::Routine BaseScreenController::InitializeScreen()
{
    co_return;
}

void BaseScreenController::ShowScreenInternal()
{
    ShowScreen();
    OnShowView(this);
}

void BaseScreenController::HideScreenInternal()
{
    HideScreen();
    OnHideView(this);
}

void BaseScreenController::HideScreenAfterLoad()
{
    HideScreenInternal();
    _isActive = false;
    OnScreenActiveChange(false);
}

void BaseScreenController::SetActive(bool active)
{
    if (active == _isActive)
        return;
    if (active && !_isOccluded)
        ShowScreenInternal();
    else if (!active && IsViewVisible())
        HideScreenInternal();
    _isActive = active;
    OnScreenActiveChange(active);
}

void BaseScreenController::SetFocus(bool focus)
{
    if (focus == _hasFocus)
        return;
    _hasFocus = focus;
    OnScreenFocusChange(focus);
    if (_hasFocus && !_firstFocus)
    {
        _firstFocus = true;
        OnScreenReady();
    }
}

void BaseScreenController::SetOccluded(bool occluded)
{
    if (occluded == _isOccluded)
        return;
    if (OcclusionMode == ScreenOcclusionMode::Hide && _isActive)
    {
        if (occluded)
            HideScreenInternal();
        else
            ShowScreenInternal();
    }
    _isOccluded = occluded;
    OnScreenOccludedChange(occluded);
}

} // namespace vexa
