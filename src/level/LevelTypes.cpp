#include "level/LevelTypes.h"

#include "engine/describe/TypeRegistry.h"
#include "level/boosters/BoosterManager.h"
#include "level/heroes/HeroDefinitions.h"
#include "level/heroes/SkarnHeroManager.h"
#include "level/heroes/SkarnHeroNotificationManager.h"
#include "level/HexGame.h"
#include "level/objects/SkarnBaseBuildable.h"
#include "level/objects/SkarnForest.h"
#include "level/objects/SpecialMapObjectPresets.h"
#include "level/SkarnGame.h"
#include "level/spells/HeroSpellPresets.h"
#include "level/turns/SkarnGameStateController.h"
#include "level/world/HeadlessWorldGraphics.h"
#include "level/world/SkarnGameWorld.h"

namespace skarn
{

void RegisterLevelTypes(engine::TypeRegistry& types)
{
    types.Add<AdditionalConvertedAreaLevelUp>("AdditionalConvertedAreaLevelUp");
    types.Add<AdditionalFireballProjectileLevelUp>("AdditionalFireballProjectileLevelUp");
    types.Add<AdditionalGeyserRangeLevelUp>("AdditionalGeyserRangeLevelUp");
    types.Add<AdditionalObjectsSpawnedLevelUp>("AdditionalObjectsSpawnedLevelUp");
    types.Add<AdditionalProjectilesLevelUp>("AdditionalProjectilesLevelUp");
    types.Add<AutomaticallyTriggerAfterSpawnLevelUp>("AutomaticallyTriggerAfterSpawnLevelUp");
    types.Add<BoosterManager>("BoosterManager");
    types.Add<HeroDefinitions>("HeroDefinitions");
    types.Add<HeroUnlockRewardDefinition>("HeroUnlockRewardDefinition");
    types.Add<HeroUnlockRewardInstance>("HeroUnlockRewardInstance");
    types.Add<LevelPositionTranslator>("LevelPositionTranslator");
    types.Add<ManaPotionBoosterPreset>("ManaPotionBoosterPreset");
    types.Add<SkarnGame>("SkarnGame");
    types.Add<vexa::HexGame>("HexGame");
    types.Add<SkarnGameStateController>("SkarnGameStateController");
    types.Add<SkarnGameWorld>("SkarnGameWorld");
    types.Add<SkarnHeroManager>("SkarnHeroManager");
    types.Add<SkarnHeroNotificationManager>("SkarnHeroNotificationManager");
    types.Add<SkarnPlayerHeroPreset>("SkarnPlayerHeroPreset");
    types.Add<HeadlessWorldGraphics>("HeadlessWorldGraphics");
    types.Add<SkarnCellPersistentData>("SkarnCellPersistentData");
    types.Add<SkarnPlayerPersistentData>("SkarnPlayerPersistentData");
    types.Add<SkarnMapPersistentData>("SkarnMapPersistentData");
    types.Add<SkarnForestPreset>("SkarnForestPreset");
    types.AddEnum<RunestoneTypeEnum>("RunestoneTypeEnum", {{"AllDirections", RunestoneTypeEnum::AllDirections},
                                                           {"Triangle", RunestoneTypeEnum::Triangle},
                                                           {"OneRandom", RunestoneTypeEnum::OneRandom}});
    types.Add<SkarnBaseBuildableMOPersistentData>("SkarnBaseBuildableMOPersistentData");
    types.Add<SkarnBaseBuildableMapObjectPreset>("SkarnBaseBuildableMapObjectPreset");
    types.Add<SkarnGeyserMapObjectPreset>("SkarnGeyserMapObjectPreset");
    types.Add<SkarnHeroSpellFireballPreset>("SkarnHeroSpellFireballPreset");
    types.Add<SkarnHeroSpellProjectileShotPreset>("SkarnHeroSpellProjectileShotPreset");
    types.Add<SkarnHeroSpellSpawnGeyserPreset>("SkarnHeroSpellSpawnGeyserPreset");
    types.Add<SkarnHeroSpellSpawnObjectPreset>("SkarnHeroSpellSpawnObjectPreset");
    types.Add<SkarnHeroSpellSpawnRunestonePreset>("SkarnHeroSpellSpawnRunestonePreset");
    types.Add<SkarnHeroSpellSpawnVolcanoPreset>("SkarnHeroSpellSpawnVolcanoPreset");
    types.Add<SkarnOracleMapObjectPreset>("SkarnOracleMapObjectPreset");
    types.Add<SkarnRunestoneMapObjectPreset>("SkarnRunestoneMapObjectPreset");
    types.Add<SkarnVolcanoMapObjectPreset>("SkarnVolcanoMapObjectPreset");
}

} // namespace skarn
