#pragma once

#include "core/AServiceManager.h"
#include "engine/graphics/LayerMask.h"
#include "view/screens/ParentViewBehaviour.h"
#include "view/windows/WindowDetail.h"

#include <exception>

namespace engine
{
class Camera;
class Canvas;
} // namespace engine

namespace vexa
{

enum class WindowEventType
{
    Opening,
    Open,
    Closing,
    Closed,
    AllClosed
};

class IWindowManager
{
public:
    virtual ~IWindowManager() = default;
    virtual WindowDetailHandle OpenWindowOnRoot(const WindowDefinition* definition, const engine::Value& context = {},
                                                WindowClosedCallback onClosed = {},
                                                WindowOpenedCallback onOpened = {}) = 0;
};

/// Opens, closes and keeps windows, and knows which one has the focus and which are covered. Windows lie in the middle
/// one of three layers. Every opening gives the window's record, or null when it did not open.
class WindowManager : public AServiceManager<WindowManager>, public IWindowManager
{
public:
    // --- The designer's ---

    bool PreloadEnabled = true;
    bool PreloadWindowsOnStart = true;
    bool PreloadInRoutine = false;
    engine::Ref<engine::SceneObject> TopUI;
    engine::Ref<engine::SceneObject> MainUI;
    engine::Ref<engine::SceneObject> BottomUI;
    /// Every window that is opened by its ID or loaded ahead of time.
    std::vector<engine::Ref<WindowDefinition>> WindowDefinitions;
    bool HideBottomUIWhenOccluded = true;
    /// Left out of blurred backgrounds.
    engine::LayerMask BlurredBackgroundIgnoreLayers = engine::LayerMask::None();

    // --- Opening ---

    WindowDetailHandle OpenWindowOnRoot(const WindowDefinition* definition, const engine::Value& context = {},
                                        WindowClosedCallback onClosed = {},
                                        WindowOpenedCallback onOpened = {}) override;
    WindowDetailHandle OpenWindowOnRoot(const std::string& windowID, const engine::Value& context = {},
                                        WindowClosedCallback onClosed = {}, WindowOpenedCallback onOpened = {});
    /// Opens directly above another window, or on the root when `parent` is not open.
    WindowDetailHandle OpenWindow(const WindowDefinition* definition, const WindowDetailHandle& parent,
                                  const engine::Value& context = {}, WindowClosedCallback onClosed = {},
                                  WindowOpenedCallback onOpened = {});
    /// From inside a window: `windows->OpenWindow(definition, *this)`.
    WindowDetailHandle OpenWindow(const WindowDefinition* definition, const BaseWindowController& parent,
                                  const engine::Value& context = {}, WindowClosedCallback onClosed = {},
                                  WindowOpenedCallback onOpened = {});
    WindowDetailHandle OpenWindow(const std::string& windowID, const WindowDetailHandle& parent,
                                  const engine::Value& context = {}, WindowClosedCallback onClosed = {},
                                  WindowOpenedCallback onOpened = {});
    WindowDetailHandle OpenWindow(const std::string& windowID, const BaseWindowController& parent,
                                  const engine::Value& context = {}, WindowClosedCallback onClosed = {},
                                  WindowOpenedCallback onOpened = {});

    // --- Closing: false when there is no such open window, or when it is opening or closing ---

    bool CloseWindow(const WindowDetailHandle& detail, const engine::Value& result = {});
    bool CloseWindow(const std::string& windowID, const engine::Value& result = {});
    bool CloseWindow(const WindowDefinition* definition, const engine::Value& result = {});
    /// Without animation, in any state, its child windows first.
    bool CloseWindowImmediately(const WindowDetailHandle& detail);
    bool CloseWindowImmediately(const std::string& windowID);
    bool CloseWindowImmediately(const WindowDefinition* definition);
    void CloseAllWindows();
    void CloseAllWindowsImmediately();

    // --- Questions ---

    const WindowDefinition* GetWindowDefinitionFromID(const std::string& windowID) const;
    WindowDetailHandle GetOpenedWindow(std::int32_t uniqueID) const;
    WindowDetailHandle GetOpenedWindow(const std::string& windowID) const;
    WindowDetailHandle GetOpenedWindow(const WindowDefinition* definition) const;
    bool IsWindowOpened(const WindowDetailHandle& detail) const;
    bool IsWindowOpened(const WindowDefinition* definition) const { return GetOpenedWindow(definition) != nullptr; }
    /// In the order of opening.
    const std::vector<WindowDetailHandle>& OpenedWindows() const { return _openedWindows; }
    /// The window drawn on top, leaving out some by their IDs.
    WindowDetailHandle GetTopWindow(const std::vector<std::string>& windowsToIgnore = {}) const;
    /// The open window that an object is in.
    static WindowDetailHandle GetParentWindowDetail(const engine::SceneObject& object);
    WindowDetailHandle WindowDetailInFocus() const { return _windowDetailInFocus; }
    bool ViewOccluded() const { return _viewOccluded; }
    void SetViewOccluded(bool occluded);
    bool TurnOffBlurredBackgrounds() const { return _turnOffBlurredBackgrounds; }
    void SetTurnOffBlurredBackgrounds(bool off) { _turnOffBlurredBackgrounds = off; }
    engine::Camera* RootCamera() const;
    /// Where the game events of all windows arrive.
    EventBehaviour* RootViewEventBehaviour() const { return _rootLayerViewEvents.Get(); }

    // --- Overlays above the windows ---

    void AddViewToTopUI(engine::SceneObject* root, EventBehaviour* rootBehaviour);
    void RemoveViewFromTopUI(EventBehaviour* rootBehaviour);

    // --- Loading ahead of time ---

    /// Off for good once the phone ran low on memory.
    static bool PreloadUserTurnedOn();
    static void SetPreloadUserTurnedOn(bool on);
    bool WindowsPreloadDone() const { return _windowsPreloadDone; }
    void SetWindowsPreloadDone(bool done) { _windowsPreloadDone = done; }
    void PreloadWindows();
    /// The same over several frames; `onProgress` hears how much is done.
    void PreloadWindowsAsync(std::function<void()> onFinished = {}, std::function<void(float)> onProgress = {});
    WindowDetailHandle PreloadWindow(const WindowDefinition* definition);
    WindowDetailHandle PreloadWindowOnce(const WindowDefinition* definition);
    WindowDetailHandle GetPreloadedWindow(const WindowDefinition* definition) const;
    bool IsWindowPreloaded(const WindowDefinition* definition) const
    {
        return GetPreloadedWindow(definition) != nullptr;
    }

    /// The record is null with AllClosed.
    engine::Signal<WindowEventType, const WindowDetailHandle&> OnWindowEventSignal;
    engine::Signal<bool> OnViewOcclusionChangeSignal;
    engine::Signal<> OnManagerInitializedSignal;
    engine::Signal<> OnWindowsPreloadedSignal;

    /// Hears every exception out of a hook of a window or another view. They are logged in any case.
    static engine::Signal<std::exception_ptr>& OnWindowError();
    /// For a debugger: an exception that nobody hears leaves the call that led to it, and whatever that was doing.
    static bool& RethrowErrorInWindows();
    /// True when somebody heard it. `where` is for the log.
    static bool DispatchException(std::exception_ptr exception, std::string_view where);

    /// Closes and destroys all windows.
    void DestroyManager();

    static void Describe(engine::TypeDescription<WindowManager>& type);

protected:
    void UnregisterOnTeardown() override;
    void OnStarted() override;

private:
    WindowDetailHandle Load(const WindowDefinition& definition);
    WindowDetailHandle Open(const WindowDefinition& definition, const WindowDetailHandle& parent,
                            const engine::Value& context, WindowClosedCallback onClosed, WindowOpenedCallback onOpened);
    void Place(WindowDetail& detail, const WindowDetailHandle& parent);
    void OpeningFinished(const WindowDetailHandle& detail);
    void BeginClosing(const WindowDetailHandle& detail);
    void FinishClosing(const WindowDetailHandle& detail);
    void LetGoOfChildren(BaseWindowController& parent);
    void DestroyInstance(const WindowDetailHandle& detail);
    void OnCloseRequest(WindowDetail& detail, bool immediately);
    std::vector<WindowDetailHandle> OpenedFromTheTop() const;
    void UpdateFocus();
    void UpdateOcclusionStates();
    void KeepPreloaded(const WindowDetailHandle& detail);
    engine::Routine PreloadRoutine(std::function<void()> onFinished, std::function<void(float)> onProgress);
    template <class Test>
    WindowDetailHandle FindOpened(Test test) const;

    std::vector<WindowDetailHandle> _openedWindows;
    WindowsStorage _allWindows;
    WindowDetailHandle _windowDetailInFocus;
    engine::Ref<engine::Canvas> _bottomCanvas;
    engine::Ref<BaseParentViewBehaviour> _topLayerParentView;
    engine::Ref<EventBehaviour> _mainLayerViewEvents;
    engine::Ref<EventBehaviour> _rootLayerViewEvents;
    bool _viewOccluded = false;
    int _occlusionUpdate = 0;
    bool _turnOffBlurredBackgrounds = false;
    bool _windowsPreloadDone = false;
};

} // namespace vexa
