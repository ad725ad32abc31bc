#include "ui/level/LevelUITypes.h"

#include "engine/describe/TypeRegistry.h"
#include "ui/level/ActorButtons.h"
#include "ui/level/BoosterButtonController.h"
#include "ui/level/HeightLevelsView.h"
#include "ui/level/HexChunksManager.h"
#include "ui/level/SkarnGameUIController.h"
#include "ui/level/SkarnIngameTopUI.h"
#include "ui/level/SkarnLevelScreenController.h"
#include "ui/level/SkarnMapUI.h"
#include "ui/level/SkarnNavigationUIController.h"
#include "ui/level/SpeedButtons.h"

namespace skarn
{

void RegisterLevelUITypes(engine::TypeRegistry& types)
{
    types.Add<BoosterButtonController>("BoosterButtonController");
    types.Add<CharacterMapUIController>("CharacterMapUIController");
    types.Add<EndTurnButtonActorController>("EndTurnButtonActorController");
    types.Add<HexChunksManager>("HexChunksManager");
    types.Add<HeightLevelsView>("HeightLevelsView");
    types.Add<NextActorButtonController>("NextActorButtonController");
    types.Add<SkarnAutoCameraButtonControler>("SkarnAutoCameraButtonControler");
    types.Add<SkarnChangeColorButton>("SkarnChangeColorButton");
    types.Add<SkarnChangeHeightButton>("SkarnChangeHeightButton");
    types.Add<SkarnGameController>("SkarnGameController");
    types.Add<SkarnGameUIController>("SkarnGameUIController");
    types.Add<SkarnIngameTopUI>("SkarnIngameTopUI");
    types.Add<SkarnLevelScreenController>("SkarnLevelScreenController");
    types.Add<SkarnMapUI>("SkarnMapUI");
    types.Add<SkarnNavigationUIController>("SkarnNavigationUIController");
    types.Add<SkarnProgressController>("SkarnProgressController");
    types.Add<SpeedUpButtonController>("SpeedUpButtonController");
}

} // namespace skarn
