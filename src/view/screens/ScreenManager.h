#pragma once

#include "core/AServiceManager.h"
#include "foundation/loading/IScreens.h"
#include "view/screens/BaseScreenController.h"
#include "view/screens/ScreenDetail.h"
#include "view/windows/WindowManager.h"

namespace vexa
{

class AScreenChangeController;
class DefaultScreenChangeController;

/// When the screens that the designer marked are loaded.
enum class ScreensPreloadTime
{
    Disabled,
    OnAwake,
    OnStart,
    OnFirstScreenChange,
    Manual,
    InLoadingRoutine
};

struct ScreenPreloadSettings
{
    std::string ID;
    ScreenPreloadType PreloadType = ScreenPreloadType::UnloadOnExit;
    static void Describe(engine::TypeDescription<ScreenPreloadSettings>& type);
};

struct ScreenChangingData
{
    std::string NewScreenName;
    /// Empty when no screen was active.
    std::string OldScreenName;
};

/// A screen that wants to hear of every window event itself.
class IWindowManagerUpdateCallback
{
public:
    virtual ~IWindowManagerUpdateCallback() = default;
    virtual void OnWindowManagerUpdate(WindowEventType type, const WindowDetailHandle& detail) = 0;
};

/// Knows all screens, changes from one to the next, and passes focus, occlusion and the back key to the right one.
class ScreenManager : public AServiceManager<ScreenManager>, public IScreens
{
public:
    ScreenManager();
    ~ScreenManager() override;

    bool UseTransitionManager = true;
    engine::Ref<vexa::WindowManager> WindowManager;
    /// How fast a change loads its screen.
    engine::LoadPriority DefaultLoadThreadPriority = engine::LoadPriority::High;
    ScreensPreloadTime PreloadTime = ScreensPreloadTime::OnFirstScreenChange;
    std::vector<ScreenPreloadSettings> ScreenPreloadSetting;

    /// Changes to the screen whose scene has this name; a change to the active one starts it afresh. The arguments
    /// reach the new screen's PrepareScreen. False when a change is already running: from OnScreenClosing of the old
    /// screen to OnScreenReady of the new one. Listeners of OnScreenChangedSignal may ask for the next.
    bool ChangeScreen(const std::string& sceneName, ScreenArguments arguments = {});
    bool OpenScreen(const std::string& name) override { return ChangeScreen(name); }
    bool IsChanging() const override { return _changingState; }

    ScreenDetailHandle ActiveScreen() const { return _activeScreen; }
    void SetActiveScreen(ScreenDetailHandle screen) { _activeScreen = std::move(screen); }
    /// Empty when there is none.
    std::string CurrentScreenID() const override { return _activeScreen ? _activeScreen->ScreenName : ""; }
    BaseScreenController* ActiveSceneController() const;
    const std::string& NextScreenName() const { return _nextScreenName; }
    /// The record of a screen, made when it is first asked for.
    ScreenDetailHandle GetScreenDetail(const std::string& screenName);

    bool Preloaded() const override { return _preloaded; }
    void SetPreloaded(bool preloaded);
    /// Only when the time for it is Manual; `onPreloadResult` hears whether anything was done.
    void PreloadScreens(std::function<void(bool)> onPreloadResult);
    engine::Routine LoadingRoutine() override;
    float GetLoadingProgress() const override;
    /// Off for good once the phone ran low on memory.
    static bool PreloadUserTurnedOn();
    static void SetPreloadUserTurnedOn(bool on);

    /// Unloads every screen, kept ones too.
    void UnloadManager(std::function<void()> onComplete);
    /// The same for good: from now on nobody hears of screens, nor do they hear of windows.
    void DestroyManager(std::function<void()> onComplete);

    engine::Signal<const std::string&> OnScreenChangedSignal;
    engine::Signal<> OnPreloadCompleteSignal;
    engine::Signal<const ScreenChangingData&> OnScreenStartChangingSignal;
    engine::Signal<ScreenDetail&> OnNewScreenShownSignal;
    engine::Signal<ScreenDetail&> OnOldScreenHiddenSignal;

    static void Describe(engine::TypeDescription<ScreenManager>& type);

protected:
    void RegisterOnCreate() override;
    void UnregisterOnTeardown() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    engine::Routine ChangeRoutine(std::string sceneName, ScreenArguments arguments);
    engine::Routine PreloadScreensInternal(std::function<void(bool)> onPreloadResult);
    engine::Routine UnloadAllRoutine(std::function<void()> onComplete);
    AScreenChangeController& ChooseController(const std::string& nextScreen);
    void Dispose();
    void FollowWindows();
    void OnWindowEvent(WindowEventType type, const WindowDetailHandle& detail);
    void OnOcclusionChange(bool occluded);
    void HandleBackKey();

    std::vector<ScreenDetailHandle> _screenDetails;
    ScreenDetailHandle _activeScreen;
    std::string _nextScreenName;
    std::unique_ptr<DefaultScreenChangeController> _defaultScreenChangeController;
    float _preloadProgress = 0;
    bool _preloaded = false;
    bool _changingState = false;
    bool _occluded = false;
};

} // namespace vexa
