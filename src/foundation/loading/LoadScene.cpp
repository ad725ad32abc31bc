/*
 * Loads the scene called SceneName in the chosen LoadMode when the component starts; an empty name
 * loads nothing.
 */
#include "foundation/loading/LoadScene.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{

void LoadScene::OnStarted()
{
    if (!SceneName.empty())
        engine::Scenes::Get().LoadNow(SceneName, LoadMode);
}

void LoadScene::Describe(engine::TypeDescription<LoadScene>& type)
{
    type.Field("SceneName", &LoadScene::SceneName);
    type.Field("LoadMode", &LoadScene::LoadMode);
}

} // namespace vexa
