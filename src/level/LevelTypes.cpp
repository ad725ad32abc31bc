#include "level/LevelTypes.h"

#include "engine/describe/TypeRegistry.h"
#include "level/SkarnGame.h"

namespace skarn
{

void RegisterLevelTypes(engine::TypeRegistry& types)
{
    types.Add<SkarnGame>("SkarnGame");
    types.Add<LevelPositionTranslator>("LevelPositionTranslator");
}

} // namespace skarn
