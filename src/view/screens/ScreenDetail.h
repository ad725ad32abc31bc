#pragma once

#include "engine/base/Signal.h"
#include "engine/object/Scene.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace vexa
{

class BaseScreenController;
class ScreenDetail;
class ScreenManager;

using ScreenDetailHandle = std::shared_ptr<ScreenDetail>;

enum class ScreenPreloadType
{
    UnloadOnExit,    ///< Unloaded when the player leaves it.
    Preload,         ///< Loaded ahead of time and kept.
    StoreOnFirstLoad ///< Kept once it was loaded.
};

/// One screen: a scene, whether it is loaded, and the controller in it. The screen manager owns the record; a routine
/// of the manager runs every load, unload and reload.
class ScreenDetail : public engine::Object, public std::enable_shared_from_this<ScreenDetail>
{
public:
    /// Made in a scene that has no controller of its own.
    static constexpr const char* ScreenControllerGameObjName = "ScreenController";

    ScreenDetail(std::string screenName, ScreenPreloadType preloadSetting)
        : ScreenName(std::move(screenName)), PreloadSetting(preloadSetting)
    {
    }

    const std::string ScreenName;
    ScreenPreloadType PreloadSetting;
    /// How fast a change to this screen loads it, when not as fast as the manager says.
    std::optional<engine::LoadPriority> LoadThreadPriority;

    bool IsLoaded() const { return _isLoaded; }
    bool IsLoading() const { return _isLoading; }
    bool LoadError() const { return _loadError; }
    engine::Scene* LoadedScene() const { return _loadedScene.Get(); }
    BaseScreenController* ScreenController() const { return _screenController.Get(); }
    /// 0 to 1: half for the scene, half for its set-up.
    float LoadProgress() const;

    /// Will the screen's scene go when the player leaves it?
    bool IsGoingToBeUnloaded(const ScreenManager& manager) const;
    /// Makes the screen's scene the one where new objects appear; false when it is not loaded.
    bool SetAsActiveScreen();

    /// Ends when the screen is loaded and set up, or has a load error. Waits for an unload that is under way, and joins
    /// a load that is. A screen that breaks while it is set up goes again, unless `evenBroken`.
    engine::Routine LoadScreen(bool hideLoadedScreen, bool evenBroken = false);
    /// Destroys the scene and loads it afresh, in one frame. A broken one stays: the player has no other.
    engine::Routine ReloadScene();
    /// Hides the screen and, unless it is kept, unloads it.
    engine::Routine DisposeScreen(const ScreenManager& manager, bool forceUnload = false);

    /// Dispatched when a load or reload ends, well or not.
    engine::Signal<ScreenDetail&> OnScreenLoadResultSignal;

private:
    engine::Routine SetUp(engine::Scene& scene, bool hideLoadedScreen);
    engine::Routine FinishLoad(bool hideLoadedScreen, bool evenBroken);
    engine::SceneOperationHandle StartUnload();

    engine::Ref<engine::Scene> _loadedScene;
    engine::Ref<BaseScreenController> _screenController;
    engine::SceneOperationHandle _loadOperation;
    float _sceneSetupProgress = 0;
    bool _isLoaded = false;
    bool _isLoading = false;
    bool _isUnloading = false;
    bool _loadError = false;
};

} // namespace vexa
