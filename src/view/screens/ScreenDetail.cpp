/*
 * Loads, sets up, reloads and unloads the scene of one screen, with the flags _isLoading,
 * _isUnloading and _isLoaded keeping these routines apart. LoadScreen and ReloadScene both start a
 * load operation and leave the rest to FinishLoad, which runs SetUp and settles the result.
 * DisposeScreen hides the screen and may unload it through StartUnload, which also drops the
 * references to scene and controller.
 */
#include "view/screens/ScreenDetail.h"

#include "engine/base/Log.h"
#include "view/screens/BaseScreenController.h"
#include "view/screens/ScreenManager.h"

namespace vexa
{

using engine::Routine;
using engine::Scenes;

float ScreenDetail::LoadProgress() const
{
    if (_isLoaded)
        return 1;
    // A finished scene whose set-up stands at 0.4 gives (1 + 0.4) * 0.5 = 0.7.
    const float operation = _loadOperation ? _loadOperation->Progress() : 0.0f;
    return (operation + _sceneSetupProgress) * 0.5f;
}

bool ScreenDetail::IsGoingToBeUnloaded(const ScreenManager& manager) const
{
    return PreloadSetting == ScreenPreloadType::UnloadOnExit || manager.PreloadTime == ScreensPreloadTime::Disabled ||
           !ScreenManager::PreloadUserTurnedOn();
}

bool ScreenDetail::SetAsActiveScreen()
{
    if (!_loadedScene)
        return false;
    Scenes::Get().SetActive(*_loadedScene);
    return true;
}

Routine ScreenDetail::LoadScreen(bool hideLoadedScreen, bool evenBroken)
{
    // Holds the record while the routine waits, even if the manager drops it from its list
    // meanwhile.
    const ScreenDetailHandle self = shared_from_this();
    while (_isUnloading)
        co_await engine::NextFrame();
    if (_isLoaded)
        co_return;
    if (_isLoading)
    {
        // The joined load keeps its own arguments, and it may fail; the caller has to look at
        // IsLoaded or LoadError afterwards.
        co_await engine::Until([this] { return !_isLoading; });
        co_return;
    }
    _isLoading = true;
    _loadOperation = Scenes::Get().Load(ScreenName);
    co_await FinishLoad(hideLoadedScreen, evenBroken);
}

/// Waits for the running load operation and sets up what came of it.
Routine ScreenDetail::FinishLoad(bool hideLoadedScreen, bool evenBroken)
{
    _loadError = false;
    _sceneSetupProgress = 0;
    co_await engine::Until([this] { return _loadOperation->Done(); });
    _loadedScene = _loadOperation->LoadedScene();

    bool ready = false;
    if (_loadedScene)
    {
        try
        {
            co_await SetUp(*_loadedScene, hideLoadedScreen);
            ready = true;
        }
        catch (...)
        {
            engine::LogCurrentException("Setting up screen " + ScreenName);
        }
    }
    // A screen whose set-up threw stays only if the caller accepts broken ones and a controller
    // was found. It then counts as loaded and has a load error at once.
    const bool stays = ready || (evenBroken && _screenController);
    if (!stays && _loadedScene)
        StartUnload();
    _loadOperation = nullptr;
    _isLoading = false;
    _isLoaded = stays;
    _loadError = !ready;
    // Dispatched last, so listeners see the final flags.
    OnScreenLoadResultSignal.DispatchGuarded("A loaded screen", *this);
}

Routine ScreenDetail::SetUp(engine::Scene& scene, bool hideLoadedScreen)
{
    for (const auto& root : scene.RootObjects())
        if (auto* controller = root->GetComponent<BaseScreenController>())
        {
            _screenController = controller;
            break;
        }
    // Stays at 0.4 until InitializeScreen ends. An exception from there reaches the catch in
    // FinishLoad.
    _sceneSetupProgress = 0.4f;
    if (!_screenController)
    {
        engine::SceneObject& made = engine::SceneObject::Create(ScreenControllerGameObjName);
        Scenes::Get().MoveToScene(made, scene);
        _screenController = &made.AddComponent<BaseScreenController>();
        co_await engine::NextFrame();
    }
    if (hideLoadedScreen || _screenController->HideScreenOnLoad)
        _screenController->HideScreenAfterLoad();
    co_await _screenController->InitializeScreen();
    _sceneSetupProgress = 1;
}

engine::SceneOperationHandle ScreenDetail::StartUnload()
{
    // The controller must hear of it before the unload is requested, as its reference is dropped
    // right after.
    if (_screenController)
        _screenController->TellWillDestroy();
    auto operation = Scenes::Get().Unload(_loadedScene.Get());
    _loadedScene = nullptr;
    _screenController = nullptr;
    _isLoaded = false;
    return operation;
}

Routine ScreenDetail::ReloadScene()
{
    const ScreenDetailHandle self = shared_from_this();
    if (_isLoading || _isUnloading || !_loadedScene)
        co_return;
    // Asked for together, done in this order: the old copy is gone before the new one is made.
    _isLoading = true;
    StartUnload();
    _loadOperation = Scenes::Get().Load(ScreenName);
    co_await FinishLoad(false, true);
}

Routine ScreenDetail::DisposeScreen(const ScreenManager& manager, bool forceUnload)
{
    const ScreenDetailHandle self = shared_from_this();
    if (!_isLoaded)
        co_return;
    // The manager is read before the wait below and not after it.
    const bool unload = forceUnload || IsGoingToBeUnloaded(manager);
    if (_screenController)
    {
        if (unload)
            _screenController->TellWillDestroy();
        _screenController->SetActive(false);
    }
    if (!unload || _isLoading || _isUnloading || !_loadedScene)
        co_return;
    // LoadScreen waits on this flag, so a new load of the same screen starts only after the old
    // scene is gone.
    _isUnloading = true;
    const auto operation = StartUnload();
    const auto isGone = [operation] { return operation->Done(); };
    co_await engine::Until(isGone);
    _isUnloading = false;
}

} // namespace vexa
