#pragma once

#include "engine/content/Asset.h"

#include <vector>

namespace vexa
{

/// One scene that the loader brings up when the game starts.
struct SceneSetup
{
    /// Without a name the entry is skipped.
    std::string SceneName;
    bool SetActiveOnLoad = true;
    bool UnloadAfterActivation = false;
    bool WaitForUnloadToComplete = false;
    bool Disabled = false;
    /// The scene's share of the loading bar, relative to the others'.
    float LoadPercentageWeight = 1;
    /// Runs what IHasLoadingRoutine components on the scene's root objects have to do.
    bool RunLoadingRoutines = false;

    bool IsEnabled() const { return !SceneName.empty() && !Disabled; }

    static void Describe(engine::TypeDescription<SceneSetup>& type);
};

class SceneLoadList : public engine::Asset
{
public:
    std::vector<SceneSetup> ScenesToLoad;

    static void Describe(engine::TypeDescription<SceneLoadList>& type);
};

} // namespace vexa
