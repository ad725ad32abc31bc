#pragma once

#include "view/screens/ParentViewBehaviour.h"

namespace vexa
{

/// What reaches a screen with the change to it.
using ScreenArguments = std::vector<engine::Value>;

/// Does a window that covers the whole screen hide what lies behind it?
enum class ScreenOcclusionMode
{
    NoAction,
    Hide
};

/// Root of a screen's view tree, on a root object of the screen's scene. The screen manager drives it; a screen of the
/// game overrides the hooks. In the order of a visit: InitializeScreen once after loading, PrepareScreen with the
/// arguments, OnScreenOpened, OnScreenReady when it first gets the focus, OnScreenClosing.
class BaseScreenController : public BaseParentViewBehaviour, public IRootParentBehaviour
{
public:
    /// Hidden from the moment it is loaded until a change to it.
    bool HideScreenOnLoad = true;
    ScreenOcclusionMode OcclusionMode = ScreenOcclusionMode::NoAction;

    /// Active: the screen that the player is on. Focused: no window is open above it. Occluded: a window covers it.
    bool IsActive() const { return _isActive; }
    bool HasFocus() const { return _hasFocus; }
    bool IsOccluded() const { return _isOccluded; }

    void SetActive(bool active);
    void SetFocus(bool focus);
    void SetOccluded(bool occluded);
    void HideScreenAfterLoad();
    /// The player leaves for another screen.
    void TellClosing();
    /// The change failed: as if nobody had asked.
    void TellClosingCancelled();
    /// Announces the end of the screen's scene, once.
    void TellWillDestroy();
    void ShowScreenInternal();
    void HideScreenInternal();

    virtual engine::Routine InitializeScreen();
    virtual void PrepareScreen(const ScreenArguments& arguments) {}
    virtual void OnScreenOpened() {}
    virtual void OnScreenReady() {}
    virtual void OnScreenClosing() {}
    /// The change away from this screen failed; the player is still here. Bring back what was put away for leaving.
    virtual void OnScreenClosingCancelled() {}
    /// The screen's scene is about to be unloaded.
    virtual void OnScreenWillDestroy() {}
    virtual void OnScreenOccludedChange(bool occluded) {}
    virtual void OnScreenActiveChange(bool active) {}
    virtual void OnScreenFocusChange(bool hasFocus) {}
    virtual void HandleBackKeyPress() {}
    virtual void ShowScreen() {}
    virtual void HideScreen() {}

    /// The first argument that is a T: an optional for a bool, a number or a text; of an object or a record that was
    /// handed over as shared, a share, since the arguments themselves end with the change of screens.
    template <class T>
    static auto GetParam(const ScreenArguments& arguments)
    {
        decltype(engine::Value().Read<T>()) found{};
        for (auto at = arguments.begin(); at != arguments.end() && !found; ++at)
            found = at->template Read<T>();
        return found;
    }

    static void Describe(engine::TypeDescription<BaseScreenController>& type);

protected:
    void OnStarted() override;

private:
    bool _isActive = false;
    bool _hasFocus = false;
    bool _isOccluded = false;
    bool _firstFocus = false;
    bool _wasReady = false;
    bool _toldWillDestroy = false;
};

} // namespace vexa
