#include "foundation/pools/RegisterGlobalSceneObjectPools.h"

#include "core/AGame.h"
#include "engine/base/Context.h"
#include "foundation/pools/SceneObjectPools.h"

namespace vexa
{

void RegisterGlobalSceneObjectPools::OnStarted()
{
    if (!AGame::IsServiceRegistered<SceneObjectPools>())
        AGame::RegisterService<SceneObjectPools>(&engine::Context::Get<SceneObjectPools>());
    engine::Destroy(this);
}

} // namespace vexa
