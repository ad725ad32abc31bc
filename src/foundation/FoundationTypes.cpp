#include "foundation/FoundationTypes.h"

#include "engine/describe/TypeRegistry.h"
#include "foundation/loading/HalvorneLoader.h"
#include "foundation/loading/LoaderDisplay.h"
#include "foundation/loading/LoadScene.h"
#include "foundation/loading/RegisterScreenAndWindowManagers.h"

namespace vexa
{

void RegisterFoundationTypes(engine::TypeRegistry& types)
{
    types.Add<GameLoader>("GameLoader");
    types.Add<HalvorneLoader>("HalvorneLoader");
    types.Add<LoadScene>("LoadScene");
    types.Add<LoaderDisplay>("LoaderDisplay");
    types.Add<RegisterScreenAndWindowManagers>("RegisterScreenAndWindowManagers");
    types.Add<SceneLoadList>("SceneLoadList");
    types.AddEnum<engine::LoadMode>("LoadMode",
                                    {{"Alone", engine::LoadMode::Alone}, {"Additive", engine::LoadMode::Additive}});
    types.AddEnum<engine::LoadPriority>("LoadPriority", {{"Low", engine::LoadPriority::Low},
                                                         {"BelowNormal", engine::LoadPriority::BelowNormal},
                                                         {"Normal", engine::LoadPriority::Normal},
                                                         {"High", engine::LoadPriority::High}});
}

} // namespace vexa
