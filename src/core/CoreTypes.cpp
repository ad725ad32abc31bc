#include "core/CoreTypes.h"

#include "core/DefaultGame.h"
#include "core/GameVersion.h"
#include "core/GameVersionTextController.h"
#include "engine/describe/TypeRegistry.h"

namespace vexa
{

void RegisterCoreTypes(engine::TypeRegistry& types)
{
    types.AddAbstract<AGame>("AGame");
    types.Add<DefaultGame>("DefaultGame");
    types.Add<GameVersion>("GameVersion");
    types.Add<GameVersionTextController>("GameVersionTextController");
}

} // namespace vexa
