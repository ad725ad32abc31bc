/*
 * Runs changes between screens, loads marked screens ahead of time and hands focus, occlusion and
 * the back key to the active screen or the focused window. ChangeScreen starts ChangeRoutine,
 * which may first preload, then lets a change controller do the work and finally announces the
 * result. While _changingState is set, further changes are refused and window events do not touch
 * the screen's focus; FollowWindows catches up at the end. The ScreenDetail records are made on
 * demand and shared with the routines that load and dispose of them.
 */
#include "view/screens/ScreenManager.h"

#include "core/AGame.h"
#include "engine/base/Log.h"
#include "engine/device/Preferences.h"
#include "engine/input/Input.h"
#include "view/screens/AScreenChangeController.h"
#include "view/windows/BaseWindowController.h"

#include <algorithm>

namespace vexa
{

using engine::Routine;

namespace
{

// Holds 1 for on and 0 for off. Under another key, a choice saved earlier would no longer be
// found.
constexpr const char* PreloadTurnedOnKey = "Vexa_Screen_PreloadTurnedOn";

} // namespace

// Constructor and destructor are defined here because the header only declares
// DefaultScreenChangeController, and the unique_ptr needs the full type to delete it.
ScreenManager::ScreenManager() = default;
ScreenManager::~ScreenManager() = default;

void ScreenManager::RegisterOnCreate()
{
    AServiceManager::RegisterOnCreate();
    if (WindowManager)
    {
        WindowManager->OnWindowEventSignal.Add(this, &ScreenManager::OnWindowEvent);
        WindowManager->OnViewOcclusionChangeSignal.Add(this, &ScreenManager::OnOcclusionChange);
    }
    if (PreloadTime == ScreensPreloadTime::OnAwake)
        StartRoutine(PreloadScreensInternal({}));
}

void ScreenManager::OnStarted()
{
    if (PreloadTime == ScreensPreloadTime::OnStart)
        StartRoutine(PreloadScreensInternal({}));
}

void ScreenManager::UnregisterOnTeardown()
{
    Dispose();
    AServiceManager::UnregisterOnTeardown();
}

// May run twice, from DestroyManager and again at teardown: the second time WindowManager is null
// and the rest is already empty.
void ScreenManager::Dispose()
{
    if (WindowManager)
    {
        WindowManager->OnWindowEventSignal.Remove(this, &ScreenManager::OnWindowEvent);
        WindowManager->OnViewOcclusionChangeSignal.Remove(this, &ScreenManager::OnOcclusionChange);
    }
    WindowManager = nullptr;
    _activeScreen = nullptr;
    _nextScreenName.clear();
    _preloaded = false;
    OnScreenChangedSignal.Clear();
    OnPreloadCompleteSignal.Clear();
    OnScreenStartChangingSignal.Clear();
}

BaseScreenController* ScreenManager::ActiveSceneController() const
{
    return _activeScreen ? _activeScreen->ScreenController() : nullptr;
}

// Does not return null, nor check that a scene of that name exists; that shows when it is loaded.
// A new record is unloaded on exit until PreloadScreensInternal gives it the designer's setting.
ScreenDetailHandle ScreenManager::GetScreenDetail(const std::string& screenName)
{
    const auto at =
        std::ranges::find(_screenDetails, screenName, [](const auto& detail) { return detail->ScreenName; });
    if (at != _screenDetails.end())
        return *at;
    _screenDetails.push_back(std::make_shared<ScreenDetail>(screenName, ScreenPreloadType::UnloadOnExit));
    return _screenDetails.back();
}

// --- Changing ---

bool ScreenManager::ChangeScreen(const std::string& sceneName, ScreenArguments arguments)
{
    if (sceneName.empty() || _changingState)
        return false;
    // Set before the routine starts, so a second request is refused from this moment on.
    _changingState = true;
    StartRoutine(ChangeRoutine(sceneName, std::move(arguments)));
    return true;
}

// Takes its arguments by value, since the routine outlives the call that started it.
Routine ScreenManager::ChangeRoutine(std::string sceneName, ScreenArguments arguments)
{
    _nextScreenName = sceneName;
    if (!_preloaded && PreloadTime == ScreensPreloadTime::OnFirstScreenChange)
        co_await PreloadScreensInternal({});

    AScreenChangeController& controller = ChooseController(sceneName);
    co_await controller.Run(sceneName, arguments);
    const bool changed = controller.LoadedOk;
    if (!changed)
        engine::LogError("The change to screen \"{}\" failed", sceneName);
    else if (BaseScreenController* screen = ActiveSceneController())
        screen->RunHook(&BaseScreenController::OnScreenOpened);
    // This pass runs with _changingState still set, so a window event caused by the focus change
    // does not call FollowWindows from within itself.
    FollowWindows();

    _nextScreenName.clear();
    _changingState = false;
    // The screen's own hooks may have opened windows while nobody listened.
    FollowWindows();
    // Comes after the flag is cleared; otherwise a listener that asks for the next screen would be
    // refused.
    if (changed)
        OnScreenChangedSignal.DispatchGuarded("A change of screens", sceneName);
}

// Picks a custom controller if the transition manager accepts the transition and provides one. In
// the other cases it is the default controller, made once and reused.
AScreenChangeController& ScreenManager::ChooseController(const std::string& nextScreen)
{
    auto* transitions = UseTransitionManager ? AGame::Service<IScreenTransitionManager>() : nullptr;
    bool waitForUnload = false;
    if (transitions && transitions->PrepareTransition(CurrentScreenID(), nextScreen))
    {
        waitForUnload = transitions->WaitForUnloadBeforeLoad();
        auto* provider = dynamic_cast<IScreenChangeControllerProvider*>(transitions);
        if (auto* custom = provider ? provider->GetCustomController(*this) : nullptr)
            return *custom;
    }
    if (!_defaultScreenChangeController)
        _defaultScreenChangeController = std::make_unique<DefaultScreenChangeController>(*this);
    // Written on each use, so the value of an earlier transition does not carry over.
    _defaultScreenChangeController->WaitForUnloadBeforeLoad = waitForUnload;
    return *_defaultScreenChangeController;
}

// --- Windows and keys ---

/// Gives the active screen the focus and the cover that the open windows leave it.
void ScreenManager::FollowWindows()
{
    BaseScreenController* screen = ActiveSceneController();
    if (!screen)
        return;
    screen->SetFocus(!WindowManager || WindowManager->OpenedWindows().empty());
    screen->SetOccluded(_occluded);
}

// A screen that implements the callback hears of events during a change too; only the focus update
// waits for its end.
void ScreenManager::OnWindowEvent(WindowEventType type, const WindowDetailHandle& detail)
{
    auto* controller = ActiveSceneController();
    if (!controller)
        return;
    if (auto* listener = dynamic_cast<IWindowManagerUpdateCallback*>(controller))
        engine::Guard("A window event", [&] { listener->OnWindowManagerUpdate(type, detail); });
    if (!_changingState && (type == WindowEventType::Opening || type == WindowEventType::AllClosed))
        FollowWindows();
}

void ScreenManager::OnOcclusionChange(bool occluded)
{
    if (_occluded == occluded)
        return;
    // Stored even with no screen or during a change, so that FollowWindows can apply it later.
    _occluded = occluded;
    if (auto* controller = ActiveSceneController(); controller && !_changingState)
        controller->SetOccluded(occluded);
}

void ScreenManager::OnFrame()
{
    if (engine::Input::Get().IsReleased(engine::Key::Back))
        HandleBackKey();
}

// The press goes to one receiver at most: the screen if it has the focus, otherwise the window in
// focus.
void ScreenManager::HandleBackKey()
{
    auto* controller = ActiveSceneController();
    if (!controller)
        return;
    if (controller->HasFocus())
    {
        // A screen that is being left would open its windows over the next one.
        if (!_changingState)
            controller->HandleBackKeyPress();
    }
    else if (const auto window = WindowManager ? WindowManager->WindowDetailInFocus() : nullptr)
        // While it comes and goes it is as deaf as its buttons.
        if (window->WindowController() && window->State() == WindowState::Opened)
            window->WindowController()->HandleBackKeyPress();
}

// --- Loading ahead of time ---

bool ScreenManager::PreloadUserTurnedOn()
{
    // With nothing stored yet, loading ahead counts as turned on.
    return engine::Preferences::Get().GetInt(PreloadTurnedOnKey, 1) == 1;
}

void ScreenManager::SetPreloadUserTurnedOn(bool on)
{
    // Does not save the preferences itself; LowMemoryDetectionForPreload::OnLowMemory does so
    // right after calling this.
    engine::Preferences::Get().SetInt(PreloadTurnedOnKey, on ? 1 : 0);
}

void ScreenManager::SetPreloaded(bool preloaded)
{
    // Set before the signal, so listeners already see it. Passing false clears the flag without a
    // signal and lets a later preload run again.
    _preloaded = preloaded;
    if (preloaded)
        OnPreloadCompleteSignal.DispatchGuarded("Screens loaded ahead");
}

// In any mode but Manual the callback gets false at once. In Manual it also gets false if loading
// ahead is turned off or was done before.
void ScreenManager::PreloadScreens(std::function<void(bool)> onPreloadResult)
{
    if (PreloadTime == ScreensPreloadTime::Manual)
        StartRoutine(PreloadScreensInternal(std::move(onPreloadResult)));
    else if (onPreloadResult)
        onPreloadResult(false);
}

Routine ScreenManager::LoadingRoutine()
{
    if (PreloadTime == ScreensPreloadTime::InLoadingRoutine)
        co_await PreloadScreensInternal({});
}

float ScreenManager::GetLoadingProgress() const
{
    // In the other modes the loading routine has nothing to wait for, so it reports itself
    // complete.
    return PreloadTime == ScreensPreloadTime::InLoadingRoutine ? _preloadProgress : 1.0f;
}

// Starts all wanted loads together, then waits for them in list order. If preloading is turned off
// or already done, it loads nothing and reports false.
Routine ScreenManager::PreloadScreensInternal(std::function<void(bool)> onPreloadResult)
{
    const bool wanted = PreloadUserTurnedOn() && !_preloaded;
    std::vector<ScreenDetailHandle> loading;
    if (wanted)
        for (const ScreenPreloadSettings& setting : ScreenPreloadSetting)
        {
            const ScreenDetailHandle detail = GetScreenDetail(setting.ID);
            // Recorded for screens that are not loaded now as well, because DisposeScreen later
            // decides by it whether to keep them.
            detail->PreloadSetting = setting.PreloadType;
            if (setting.PreloadType != ScreenPreloadType::Preload)
                continue;
            loading.push_back(detail);
            StartRoutine(detail->LoadScreen(true));
        }

    for (std::size_t done = 0; done < loading.size();)
    {
        // A screen that cannot be loaded counts as done: nobody may wait for it for ever.
        const ScreenDetail& next = *loading[done];
        if (next.IsLoaded() || next.LoadError())
        {
            ++done;
            continue;
        }
        // Of four screens with one done and the next at 0.5, this gives (1 + 0.5) / 4 = 0.375.
        // Later screens count once their turn comes, and an empty list never gets to the division.
        _preloadProgress = (static_cast<float>(done) + next.LoadProgress()) / static_cast<float>(loading.size());
        co_await engine::NextFrame();
    }
    _preloadProgress = 1;
    if (wanted)
        SetPreloaded(true);
    if (onPreloadResult)
        onPreloadResult(wanted);
}

void ScreenManager::UnloadManager(std::function<void()> onComplete)
{
    StartRoutine(UnloadAllRoutine(std::move(onComplete)));
}

void ScreenManager::DestroyManager(std::function<void()> onComplete)
{
    // Listeners are dropped first, so they hear nothing of the unloading.
    Dispose();
    UnloadManager(std::move(onComplete));
}

Routine ScreenManager::UnloadAllRoutine(std::function<void()> onComplete)
{
    std::vector<engine::RoutineHandle> disposals;
    // The list is emptied up front, so a screen asked for meanwhile gets a new record. All
    // disposals are started before the first is awaited, so they overlap.
    for (const ScreenDetailHandle& detail : std::exchange(_screenDetails, {}))
        disposals.push_back(StartRoutine(detail->DisposeScreen(*this, true)));
    _activeScreen = nullptr;
    for (const auto& disposal : disposals)
        co_await disposal;
    if (onComplete)
        onComplete();
}

} // namespace vexa
