#include "level/LevelTypes.h"

#include "engine/describe/TypeRegistry.h"
#include "level/objects/SkarnForest.h"
#include "level/SkarnGame.h"
#include "level/world/HeadlessWorldGraphics.h"
#include "level/world/SkarnGameWorld.h"

namespace skarn
{

void RegisterLevelTypes(engine::TypeRegistry& types)
{
    types.Add<SkarnGame>("SkarnGame");
    types.Add<LevelPositionTranslator>("LevelPositionTranslator");
    types.Add<SkarnGameWorld>("SkarnGameWorld");
    types.Add<HeadlessWorldGraphics>("HeadlessWorldGraphics");
    types.Add<SkarnCellPersistentData>("SkarnCellPersistentData");
    types.Add<SkarnPlayerPersistentData>("SkarnPlayerPersistentData");
    types.Add<SkarnMapPersistentData>("SkarnMapPersistentData");
    types.Add<SkarnForestPreset>("SkarnForestPreset");
}

} // namespace skarn
