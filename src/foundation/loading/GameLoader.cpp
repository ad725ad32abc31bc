/*
 * Runs the start of the game as a chain of routines: OnStarted launches LoadScenes, which awaits
 * the loader scene, the listed scenes in order, RunInitialization and OpenFirstScreen, then
 * unloads what has served its purpose. The steps share `_currentPercentage`, the base on which a
 * step adds its own progress, and `_totalWeight`, by which ShareOf divides. The total must
 * therefore be summed before the first listed scene loads. Derived loaders take part through
 * InitializeGame and OpenFirstScreen.
 */
#include "foundation/loading/GameLoader.h"

#include "engine/app/Application.h"
#include "engine/describe/TypeDescription.h"
#include "foundation/loading/IHasLoadingRoutine.h"
#include "foundation/loading/LoaderDisplay.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace vexa
{
namespace
{

// The tolerance is a millionth of the larger magnitude, about 0.0000005 near 0.5. The denormal
// floor is for zeros: with a strict `<`, 0 would otherwise not equal 0.
bool NearlyEqual(float a, float b)
{
    return std::abs(a - b) <
           std::max(0.000001f * std::max(std::abs(a), std::abs(b)), 8 * std::numeric_limits<float>::denorm_min());
}

struct LoadingWork
{
    // Progress tests this reference each time, so a component that is gone counts as done and
    // cannot hold up the bar.
    engine::Ref<IHasLoadingRoutine> Component;
    engine::RoutineHandle Run;

    /// Work that failed counts as done: the game goes on without it rather than not at all.
    float Progress() const { return Component && !Run->Failed() ? Component->GetLoadingProgress() : 1; }
};

} // namespace

void GameLoader::OnStarted()
{
    engine::Application& application = engine::Application::Get();
    application.SetRunInBackground(true);
    application.SetNeverSleep(true);
    StartRoutine(LoadScenes());
}

std::span<const SceneSetup> GameLoader::SceneSetups() const
{
    // A list object wins even when its own list is empty. The span only views the chosen vector.
    return SceneLoadListObject ? SceneLoadListObject->ScenesToLoad : LegacySceneLoadList;
}

void GameLoader::Show(float percentage)
{
    if (_loaderDisplay)
        _loaderDisplay->SetPercentage(percentage);
}

void GameLoader::MoveTo(float percentage)
{
    if (NearlyEqual(percentage, _currentPercentage))
        return;
    _currentPercentage = percentage;
    Show(percentage);
}

engine::Routine GameLoader::LoadScenes()
{
    engine::Scenes& scenes = engine::Scenes::Get();
    engine::Ref<engine::Scene> loaderScene;
    if (!LoaderScreenName.empty())
    {
        engine::LogInfo("GameLoader ...Loading loader scene \"{}\"", LoaderScreenName);
        // Weight 0 keeps the bar still. The routine writes to `loaderScene` by reference, which is
        // sound because this routine waits for it.
        co_await LoadAsync(LoaderScreenName, 0, loaderScene);
    }
    if (loaderScene)
    {
        engine::LogInfo("GameLoader ...Setting scene \"{}\" as Active", LoaderScreenName);
        scenes.SetActive(*loaderScene);
        // The first root with a display wins; later ones are not asked.
        for (const auto& root : loaderScene->RootObjects())
            if (!_loaderDisplay)
                _loaderDisplay = root->GetComponent<LoaderDisplay>();
    }

    _currentPercentage = 0;
    // Only enabled entries count, by the same test as the loop that loads them, so the shares add
    // up to 1. Two scenes of weight 1 and an initialization of weight 1 get a third each.
    _totalWeight = InitializePercentageWeight;
    for (const SceneSetup& setup : SceneSetups())
        if (setup.IsEnabled())
            _totalWeight += setup.LoadPercentageWeight;

    // `setup` refers into the list across many frames, so the list must not change while scenes
    // load.
    for (const SceneSetup& setup : SceneSetups())
        if (setup.IsEnabled())
            co_await LoadListedScene(setup);

    co_await RunInitialization();

    engine::LogInfo("GameLoader ...Setting \"runInBackground\" to {}", ApplicationRunInBackground ? "True" : "False");
    engine::Application::Get().SetRunInBackground(ApplicationRunInBackground);

    // Awaited before the loader scene goes, so the loading screen stays until this routine ends.
    co_await OpenFirstScreen();

    if (loaderScene)
    {
        engine::LogInfo("GameLoader ...Unloading loader scene \"{}\"", LoaderScreenName);
        scenes.Unload(loaderScene.Get());
    }
    // Comes last because that scene holds the component whose routine this is.
    if (UnloadSelf)
    {
        engine::LogInfo("GameLoader ...Self unloading");
        scenes.Unload(GetSceneObject().GetScene());
    }
}

engine::Routine GameLoader::LoadListedScene(const SceneSetup& setup)
{
    // Fixed before anything loads, since LoadAsync moves `_currentPercentage` on.
    const float percentageAfterScene = _currentPercentage + ShareOf(setup.LoadPercentageWeight);
    engine::Ref<engine::Scene> scene;
    engine::LogInfo("GameLoader ...Loading scene \"{}\"", setup.SceneName);
    // With loading routines, half of the share goes to the load and the rest to them. At weight 2
    // of a total of 4, the scene moves the bar by 0.25 and its routines by another 0.25.
    co_await LoadAsync(setup.SceneName, setup.LoadPercentageWeight * (setup.RunLoadingRoutines ? 0.5f : 1), scene);
    if (scene)
    {
        engine::LogInfo("GameLoader ...Scene \"{}\" loaded", setup.SceneName);
        if (setup.RunLoadingRoutines)
            co_await RunLoadingRoutines(*scene, percentageAfterScene);
    }
    // Sets the exact end of the share, also when no scene came back or no routine had anything to
    // do.
    _currentPercentage = percentageAfterScene;
    Show(percentageAfterScene);
    co_await engine::NextFrame();

    if (scene && setup.SetActiveOnLoad)
    {
        engine::LogInfo("GameLoader ...Setting scene \"{}\" as Active", setup.SceneName);
        engine::Scenes::Get().SetActive(*scene);
    }
    if (scene && setup.UnloadAfterActivation)
    {
        engine::LogInfo("GameLoader ...Unloading scene \"{}\"", setup.SceneName);
        // Runs as a routine of its own, so without WaitForUnloadToComplete the next scene can load
        // meanwhile. UnloadAsync takes the reference by value and does not depend on this frame.
        const engine::RoutineHandle unload = StartRoutine(UnloadAsync(scene));
        if (setup.WaitForUnloadToComplete)
        {
            co_await unload;
            engine::LogInfo("GameLoader ...Scene \"{}\" unloaded", setup.SceneName);
        }
    }
}

engine::Routine GameLoader::RunLoadingRoutines(const engine::Scene& scene, float percentageAfterScene)
{
    // Gathered in full before the first routine starts, so nothing a routine does to the root
    // objects can disturb the search. Inactive roots are left out.
    std::vector<IHasLoadingRoutine*> found;
    for (const auto& root : scene.RootObjects())
        if (auto* component = root->GetComponent<IHasLoadingRoutine>(); component && root->ActiveInHierarchy())
            found.push_back(component);
    std::vector<LoadingWork> works;
    for (IHasLoadingRoutine* work : found)
    {
        // The component's own, not the loader's: its scene may be gone before its work ends.
        auto& component = dynamic_cast<engine::Component&>(*work);
        works.push_back({work, component.StartRoutine(work->LoadingRoutine())});
    }

    // Kept apart because MoveTo changes `_currentPercentage`; interpolating from the moving value
    // would run ahead.
    const float percentageAfterLoad = _currentPercentage;
    const auto count = static_cast<float>(works.size());
    // Ends when the sum of all progress reaches the number of works: 1, 1 and 0.5 give 2.5 of 3,
    // so it goes on at 83% of the way. Without works the body is never entered, which also avoids
    // dividing by 0.
    for (float progress = 0; progress < count;)
    {
        progress = 0;
        for (const LoadingWork& work : works)
            progress += work.Progress();
        MoveTo(std::lerp(percentageAfterLoad, percentageAfterScene, std::clamp(progress / count, 0.0f, 1.0f)));
        co_await engine::NextFrame();
    }
}

engine::Routine GameLoader::RunInitialization()
{
    const float previousPercentage = _currentPercentage;
    // Reset before the routine starts, or an early report from it would be lost.
    InitializationProgress = 0;
    const engine::RoutineHandle run = StartRoutine(InitializeGame());
    // An override of InitializeGame has to bring the progress to 1 or fail, because its mere
    // return does not end this loop.
    do
    {
        MoveTo(previousPercentage + InitializationProgress * ShareOf(InitializePercentageWeight));
        co_await engine::NextFrame();
    } while (InitializationProgress < 1 && !run->Failed());
}

engine::Routine GameLoader::InitializeGame()
{
    InitializationProgress = 1;
    co_return;
}

engine::Routine GameLoader::OpenFirstScreen()
{
    co_await engine::NextFrame();
}

engine::Routine GameLoader::LoadAsync(std::string sceneName, float weight, engine::Ref<engine::Scene>& loaded)
{
    co_await engine::NextFrame();
    engine::Scenes& scenes = engine::Scenes::Get();
    // Set anew for each load, since UnloadAsync sets the same priority and may have run in
    // between.
    scenes.SetLoadPriority(LoadThreadPriority);
    const engine::SceneOperationHandle operation = scenes.Load(sceneName);
    float lastProgress = 0;
    while (!operation->Done())
    {
        co_await engine::NextFrame();
        // Shown without being stored: `_currentPercentage` stays the base until the load is done,
        // otherwise each frame would add the progress on top of the last.
        const float progress = _currentPercentage + operation->Progress() * ShareOf(weight);
        if (!NearlyEqual(progress, lastProgress))
            Show(lastProgress = progress);
    }
    _currentPercentage += ShareOf(weight);
    // Both callers test this for null before they use the scene.
    loaded = operation->LoadedScene();
}

engine::Routine GameLoader::UnloadAsync(engine::Ref<engine::Scene> scene)
{
    co_await engine::NextFrame();
    engine::Scenes& scenes = engine::Scenes::Get();
    scenes.SetLoadPriority(UnloadThreadPriority);
    const engine::SceneOperationHandle operation = scenes.Unload(scene.Get());
    while (!operation->Done())
        co_await engine::NextFrame();
}

void GameLoader::Describe(engine::TypeDescription<GameLoader>& type)
{
    type.Field("ApplicationRunInBackground", &GameLoader::ApplicationRunInBackground);
    type.Field("UnloadSelf", &GameLoader::UnloadSelf);
    type.Field("LoadThreadPriority", &GameLoader::LoadThreadPriority);
    type.Field("UnloadThreadPriority", &GameLoader::UnloadThreadPriority);
    type.Field("InitializePercentageWeight", &GameLoader::InitializePercentageWeight);
    type.Field("LoaderScreenName", &GameLoader::LoaderScreenName);
    type.Field("SceneLoadListObject", &GameLoader::SceneLoadListObject);
    type.Field("LegacySceneLoadList", &GameLoader::LegacySceneLoadList);
}

} // namespace vexa
