/*
 * Moves two managers under the game root on creation and registers them as services, then destroys
 * itself. The screen manager is registered a second time as IScreens if it implements that, and
 * HalvorneLoader looks it up under this type.
 */
#include "foundation/loading/RegisterScreenAndWindowManagers.h"

#include "core/AGame.h"
#include "engine/describe/TypeDescription.h"
#include "engine/object/SceneObject.h"
#include "foundation/loading/IScreens.h"

namespace vexa
{

void RegisterScreenAndWindowManagers::OnCreated()
{
    AGame* root = AGame::Instance();
    for (const engine::Ref<engine::Component>& manager : {ScreenManager, WindowManager})
    {
        if (!manager || !root)
        {
            engine::LogError("{}: needs a game root, a ScreenManager and a WindowManager", Name());
            continue;
        }
        manager->GetSceneObject().SetParent(&root->GetSceneObject());
        // The key comes from the object's runtime class, not from engine::Component, so the two
        // managers do not share one key.
        AGame::RegisterService(TypeKey(typeid(*manager)), manager.Get());
    }
    if (auto* screens = dynamic_cast<IScreens*>(ScreenManager.Get()))
        AGame::RegisterService<IScreens>(screens);
    engine::Destroy(this);
}

void RegisterScreenAndWindowManagers::Describe(engine::TypeDescription<RegisterScreenAndWindowManagers>& type)
{
    type.Field("ScreenManager", &RegisterScreenAndWindowManagers::ScreenManager);
    type.Field("WindowManager", &RegisterScreenAndWindowManagers::WindowManager);
}

} // namespace vexa
