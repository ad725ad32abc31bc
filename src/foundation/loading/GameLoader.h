#pragma once

#include "engine/object/Component.h"
#include "engine/object/Scene.h"
#include "foundation/loading/SceneLoadList.h"

namespace vexa
{

class IHasLoadingRoutine;
class LoaderDisplay;

/// Brings the game from its start scene to its first screen: shows the loader scene with its bar, loads the listed
/// scenes one after another, opens the first screen, and takes the loader scene and its own scene away.
class GameLoader : public engine::Component
{
public:
    /// Applied once loading is over; until then frames always go on in the background.
    bool ApplicationRunInBackground = false;
    /// Unload the scene that the loader is in, too.
    bool UnloadSelf = true;
    /// How much of each frame goes into loading; the second one while a scene of the list is unloaded.
    engine::LoadPriority LoadThreadPriority = engine::LoadPriority::Low;
    engine::LoadPriority UnloadThreadPriority = engine::LoadPriority::Low;
    /// The share of InitializeGame in the loading bar.
    float InitializePercentageWeight = 1;
    /// The scene with the LoaderDisplay; none when empty.
    std::string LoaderScreenName;
    engine::Ref<SceneLoadList> SceneLoadListObject;
    /// Used without a SceneLoadListObject.
    std::vector<SceneSetup> LegacySceneLoadList;

    static void Describe(engine::TypeDescription<GameLoader>& type);

protected:
    /// The game's own preparations; brings InitializationProgress to 1.
    virtual engine::Routine InitializeGame();
    /// Ends when the player sees the first screen.
    virtual engine::Routine OpenFirstScreen();

    float InitializationProgress = 0;

private:
    void OnStarted() override;

    engine::Routine LoadScenes();
    engine::Routine LoadListedScene(const SceneSetup& setup);
    engine::Routine RunLoadingRoutines(const engine::Scene& scene, float percentageAfterScene);
    engine::Routine RunInitialization();
    /// The bar moves on by `weight` while the scene loads.
    engine::Routine LoadAsync(std::string sceneName, float weight, engine::Ref<engine::Scene>& loaded);
    engine::Routine UnloadAsync(engine::Ref<engine::Scene> scene);

    std::span<const SceneSetup> SceneSetups() const;
    float ShareOf(float weight) const { return _totalWeight > 0 ? weight / _totalWeight : 0; }
    void Show(float percentage);
    void MoveTo(float percentage);

    engine::Ref<LoaderDisplay> _loaderDisplay;
    float _totalWeight = 0;
    float _currentPercentage = 0;
};

} // namespace vexa
