#pragma once

#include "view/screens/ParentViewBehaviour.h"
#include "view/windows/animation/AWindowAnimationController.h"
#include "view/windows/WindowDetail.h"

namespace engine
{
class CanvasGroup;
}

namespace vexa
{

class WindowBackgroundBlur;

/// From when on a window covers those that were opened before it.
enum class WindowOccludingView
{
    Never,
    SinceOpening,
    SinceOpened
};

/// What a window does while a later one covers it.
enum class WindowOccludedAction
{
    None,
    Hide,
    Deactivate
};

/// Travels up from a widget to the window that it wants closed.
struct CloseWindowEvent : engine::Object
{
    static constexpr const char* EventName = "__WndClose__";
    CloseWindowEvent(bool immediately, engine::Value result) : Immediately(immediately), Result(std::move(result)) {}

    bool Immediately;
    engine::Value Result;
};

/// On the root of every window template. Hooks in the order of an opening: PrepareToOpenWindow, OnWindowOpening,
/// ShowWindow, OnWindowOpened, and OnWindowReady once the window is open and has the focus. Of a closing:
/// OnWindowClosing, HideWindow, OnWindowClosed, and OnWindowWillBeDestroyed unless the window is kept.
class BaseWindowController : public BaseParentViewBehaviour, public IRootParentBehaviour
{
public:
    bool CloseWindowOnBackPress = false;
    /// The result when the back key closes the window.
    engine::Ref<ACustomReturnValue> ReturnValue;
    /// The one on this object when the designer names none.
    engine::Ref<AWindowAnimationController> AnimationController;
    engine::Ref<WindowBackgroundBlur> BlurredBackground;
    WindowOccludingView WindowOccludesView = WindowOccludingView::Never;
    WindowOccludedAction ActionOnBeingOccluded = WindowOccludedAction::None;

    /// -1 once the window is gone.
    std::int32_t UniqueWindowID = 0;
    /// Called once when the next opening has finished.
    std::function<void()> OpenFinishedCallback;
    /// At once?, result, callback.
    engine::Signal<bool, const engine::Value&, const WindowClosedCallback&> OnCloseRequestSignal;

    bool IsOccluded() const { return _isOccluded; }
    void SetIsOccluded(bool occluded);
    bool HasFocus() const { return _hasFocus; }
    void SetHasFocus(bool hasFocus);
    WindowState State() const { return _state; }
    void SetState(WindowState state);
    /// Do the window's widgets react? They never do while it is animated.
    bool Interactive() const { return _explicitInteractive; }
    void SetInteractive(bool interactive);
    /// Null when the window is not open.
    WindowDetailHandle GetOpenedWindowDetail() const;

    // Asks to be closed: while the window opens, as soon as it is open; refused while it closes.

    void CloseWindow(const engine::Value& result = {}, const WindowClosedCallback& onClosed = {});
    void CloseWindowImmediately(const engine::Value& result = {}, const WindowClosedCallback& onClosed = {});

    // For windows to fill in.

    virtual void PrepareToOpenWindow(const engine::Value& context) {}
    virtual void OnWindowFocusChange(bool hasFocus) {}
    virtual void OnWindowOccludedChange(bool isOccluded) {}
    virtual void OnWindowStateChange() {}
    virtual void OnWindowOpening() {}
    virtual void OnWindowOpened() {}
    virtual void OnWindowReady() {}
    virtual void OnWindowClosed(bool onPreload) {}
    virtual void OnWindowClosing() {}
    virtual void OnWindowWillBeDestroyed() {}
    virtual void HandleBackKeyPress();
    virtual void DeactivateWindow();
    virtual void ActivateWindow();
    virtual void HideWindow() {}
    virtual void ShowWindow() {}

    // For the window manager.

    void WindowWillOpen(WindowHidingBehaviour poolingBehaviour);
    /// Plays the opening; `finished` is called when it is done, which may be at once.
    void WindowOpeningHandler(std::function<void()> finished);
    void WindowClosingHandler(std::function<void()> finished);
    void WindowClosingImmediatelyHandler(const std::function<void()>& finished);
    void EndClosingInProgress();
    void HideWindowInternal();
    void ShowWindowInternal();
    void ReleaseBackground();

    static void Describe(engine::TypeDescription<BaseWindowController>& type);

protected:
    void HandleGameEvent(const std::string& eventID, bool& stopPropagation, const engine::Value& param) override;
    void OnCreated() override;
    void OnDestroyed() override;

private:
    engine::CanvasGroup& Group();
    void OpeningFinished();
    void ClosingFinished();
    void CheckReady();
    void UpdateInteractiveState();

    engine::Ref<engine::CanvasGroup> _canvasGroup;
    std::function<void()> _openFinishedInternalCallback;
    WindowState _state = WindowState::Undefined;
    bool _isOccluded = false;
    bool _hasFocus = false;
    bool _explicitInteractive = true;
    bool _windowReady = false;
};

} // namespace vexa
