#include "hexmap/HexmapTypes.h"

#include "engine/describe/TypeRegistry.h"
#include "hexmap/brains/AIPlayerBrains.h"
#include "hexmap/camera/CameraController.h"
#include "hexmap/camera/CameraShake.h"
#include "hexmap/camera/LevelControls.h"
#include "hexmap/coordinates/CubeCoordinates.h"
#include "hexmap/coordinates/HexSize.h"
#include "hexmap/entities/Buildables.h"
#include "hexmap/players/ABasePlayer.h"
#include "hexmap/presets/BaseUnitPreset.h"
#include "hexmap/presets/BiomeTextureSettings.h"
#include "hexmap/presets/CityPreset.h"
#include "hexmap/presets/SpawnRestrictions.h"
#include "hexmap/research/AvailableResearchManager.h"
#include "hexmap/research/TechnologyPresets.h"
#include "hexmap/turns/ActorManager.h"
#include "hexmap/turns/GameMode.h"
#include "hexmap/units/HexUnitPreset.h"

namespace vexa
{

void HexSize::Describe(engine::TypeDescription<HexSize>& type)
{
    type.Field("InnerRadius", &HexSize::InnerRadius);
    type.Field("OuterRadius", &HexSize::OuterRadius);
}

void RegisterHexmapTypes(engine::TypeRegistry& types)
{
    types.AddEnum<HexGridType>("HexGridType", {{"even_q", HexGridType::even_q},
                                               {"odd_q", HexGridType::odd_q},
                                               {"even_r", HexGridType::even_r},
                                               {"odd_r", HexGridType::odd_r}});
    types.AddEnum<Direction>("Direction", {{"Undefined", Direction::Undefined},
                                           {"N", Direction::N},
                                           {"NE", Direction::NE},
                                           {"SE", Direction::SE},
                                           {"S", Direction::S},
                                           {"SW", Direction::SW},
                                           {"NW", Direction::NW}});
    types.AddFlags<TerrainTag>("TerrainTag", {{"Land", TerrainTag::Land},
                                              {"Water", TerrainTag::Water},
                                              {"StructureAllowed", TerrainTag::StructureAllowed},
                                              {"Impassable", TerrainTag::Impassable},
                                              {"Hills", TerrainTag::Hills},
                                              {"Mountains", TerrainTag::Mountains}});

    types.AddAbstract<AMapObjectPreset>("AMapObjectPreset");
    types.Add<MapObjectPreset>("MapObjectPreset");
    types.Add<HiddenResourcePreset>("HiddenResourcePreset");
    types.Add<TerrainTilePreset>("TerrainTilePreset");
    types.Add<BiomeTilePreset>("BiomeTilePreset");
    types.Add<BiomeTextureSettings>("BiomeTextureSettings");
    types.Add<BaseUnitPreset>("BaseUnitPreset");
    types.Add<BaseUnitPresetStats>("BaseUnitPresetStats");
    types.Add<CityPreset>("CityPreset");
    types.Add<PlayerPreset>("PlayerPreset");

    types.Add<SpawnRestrictionGateNode>("SpawnRestrictionGateNode");
    types.Add<CellTagsRestrictionNode>("CellTagsRestrictionNode");
    types.Add<MapObjectAddedNode>("MapObjectAddedNode");
    types.Add<MapObjectRestrictionPreset>("MapObjectRestrictionPreset");

    types.Add<BaseBuildableMapObjectPreset>("BaseBuildableMapObjectPreset");
    types.Add<ForestPreset>("ForestPreset");
    types.AddAbstract<ABuildablePreset>("ABuildablePreset");

    types.Add<MapObjectPersistentData>("MapObjectPersistentData");
    types.Add<HiddenResourcePersistentData>("HiddenResourcePersistentData");
    types.Add<BaseBuildableMOPersistentData>("BaseBuildableMOPersistentData");
    types.Add<ForestPersistentData>("ForestPersistentData");
    types.Add<BaseCellPersistentData>("BaseCellPersistentData");
    types.Add<RevealedAreaPersistentData>("RevealedAreaPersistentData");
    types.Add<PlayerPersistentData>("PlayerPersistentData");
    types.Add<PlayerWalletData>("PlayerWalletData");
    types.Add<TeamRelationsManager>("TeamRelationsManager");

    types.Add<BaseUnitPersistentData>("BaseUnitPersistentData");
    types.Add<TransportUnitPersistentData>("TransportUnitPersistentData");
    types.Add<CityPersistentData>("CityPersistentData");
    types.Add<OwnedLandPersistentData>("OwnedLandPersistentData");
    types.Add<HexUnitPreset>("HexUnitPreset");
    types.Add<LandHexUnitPreset>("LandHexUnitPreset");
    types.Add<HexUnitPresetStats>("HexUnitPresetStats");
    types.Add<UnitBonusStats>("UnitBonusStats");
    types.Add<BasicUnitHealing>("BasicUnitHealing");
    types.Add<ActorManager>("ActorManager");

    types.Add<ResearchTree>("ResearchTree");
    types.Add<ResearchPreset>("ResearchPreset");
    types.Add<ResearchPersistentData>("ResearchPersistentData");
    types.Add<TechnologyPersistentData>("TechnologyPersistentData");
    types.Add<AvailableResearchManager>("AvailableResearchManager");
    types.AddAbstract<TechnologyPreset>("TechnologyPreset");
    types.Add<TechnologyLockedInfoPreset>("TechnologyLockedInfoPreset");
    types.Add<BuildStructureTechnologyPreset>("BuildStructureTechnologyPreset");
    types.Add<BuildUnitTechnologyPreset>("BuildUnitTechnologyPreset");
    types.Add<RemoveMapObjectTechnologyPreset>("RemoveMapObjectTechnologyPreset");
    types.Add<RemoveMapObjectsTechnologyPreset>("RemoveMapObjectsTechnologyPreset");
    types.Add<GatherResourceTechnologyPreset>("GatherResourceTechnologyPreset");
    types.Add<GatherResourceWithUnitTechnologyPreset>("GatherResourceWithUnitTechnologyPreset");
    types.Add<GatherCityResourceTechnologyPreset>("GatherCityResourceTechnologyPreset");
    types.Add<DestroyBuildingsTechnology>("DestroyBuildingsTechnology");
    types.Add<DisbandUnitsTechnology>("DisbandUnitsTechnology");
    types.Add<UnitMovementTechnologyPreset>("UnitMovementTechnologyPreset");
    types.Add<UnitBonusStatsTechnologyPreset>("UnitBonusStatsTechnologyPreset");
    types.Add<RevealResourceTechnology>("RevealResourceTechnology");

    types.AddAbstract<AGameMode>("AGameMode");
    types.Add<ClassicGameMode>("ClassicGameMode");
    types.AddAbstract<PlayerBrain>("PlayerBrain");
    types.Add<HumanAIBrain>("HumanAIBrain");
    types.Add<HexHumanAIBrain>("HexHumanAIBrain");
    types.Add<NaiveAIBrain>("NaiveAIBrain");
    types.Add<HumanWithNaiveAIAutoplayBrain>("HumanWithNaiveAIAutoplayBrain");
    types.Add<BasicDefensiveAIBrain>("BasicDefensiveAIBrain");
    types.Add<AdvancedAIBrain>("AdvancedAIBrain");
    types.Add<BasicResearchTaskBrain>("BasicResearchTaskBrain");
    types.Add<BasicCityTaskBrain>("BasicCityTaskBrain");
    types.Add<BasicUnitTaskBrain>("BasicUnitTaskBrain");
    types.Add<AdvancedUnitTaskBrain>("AdvancedUnitTaskBrain");
    types.AddAbstract<AEnemyUnitPriority>("AEnemyUnitPriority");
    types.Add<DamageFromEnemyPriority>("DamageFromEnemyPriority");
    types.Add<DamageToEnemyPriority>("DamageToEnemyPriority");
    types.Add<EnemyInCityPriority>("EnemyInCityPriority");
    types.Add<EnemyInOwnedCityPriority>("EnemyInOwnedCityPriority");
    types.Add<EnemyKilledInOneHitPriority>("EnemyKilledInOneHitPriority");
    types.Add<LevelControls>("LevelControls");
    types.Add<TapControlRaycaster>("TapControlRaycaster");
    types.Add<CameraController>("CameraController");
    types.Add<CameraShake>("CameraShake");
}

} // namespace vexa
