/*
 * Describes the fields of a scene entry and of the asset that holds the entries. Each name is a
 * string beside its member, so renaming the member alone leaves the described name as it was.
 */
#include "foundation/loading/SceneLoadList.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{

void SceneSetup::Describe(engine::TypeDescription<SceneSetup>& type)
{
    type.Field("SceneName", &SceneSetup::SceneName);
    type.Field("SetActiveOnLoad", &SceneSetup::SetActiveOnLoad);
    type.Field("UnloadAfterActivation", &SceneSetup::UnloadAfterActivation);
    type.Field("WaitForUnloadToComplete", &SceneSetup::WaitForUnloadToComplete);
    type.Field("Disabled", &SceneSetup::Disabled);
    type.Field("LoadPercentageWeight", &SceneSetup::LoadPercentageWeight);
    type.Field("RunLoadingRoutines", &SceneSetup::RunLoadingRoutines);
}

void SceneLoadList::Describe(engine::TypeDescription<SceneLoadList>& type)
{
    type.Field("ScenesToLoad", &SceneLoadList::ScenesToLoad);
}

} // namespace vexa
