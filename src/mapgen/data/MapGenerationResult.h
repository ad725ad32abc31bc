#pragma once

#include "engine/base/Color.h"
#include "foundation/values/ValueTypes.h"
#include "hexmap/players/TeamRelationsManager.h"
#include "mapgen/data/MapLayers.h"

namespace vexa
{

class APositionGenerator;
class BaseUnitPreset;
class CityPreset;
class PlayerBrain;
class PlayerPreset;

struct MapGeneratedCity
{
    engine::Ref<vexa::CityPreset> CityPreset;
    Position2D OffsetPosition;
    std::int32_t PlayerNumber = 0;
    std::int32_t Level = 0;
    /// May reach beyond the map.
    std::vector<Position2D> CityLand;
    engine::Color EditorColor;
};

struct MapGeneratedPlayer
{
    std::int32_t PlayerNumber = 0;
    std::int32_t TeamNumber = 0;
    engine::Ref<PlayerBrain> Brain;
    engine::Ref<vexa::PlayerPreset> PlayerPreset;
    engine::Color Color;

    static void Describe(engine::TypeDescription<MapGeneratedPlayer>& type);
};

struct MapGeneratedUnit
{
    engine::Ref<BaseUnitPreset> UnitPreset;
    Position2D OffsetPosition;
    std::int32_t PlayerNumber = 0;
    std::int32_t Level = 0;
};

/// A finished map, as a level takes it over.
struct MapGenerationResult
{
    Version MapVersion;
    /// The ground of each cell: its height, or water.
    Shared<PresetMap> TerrainObjectMap;
    Shared<BiomeMap> BiomeObjectMap;
    /// What stands on the cells, one map per export of the graph.
    std::vector<NamedObjectMap> ObjectMaps;
    std::vector<MapGeneratedCity> Cities;
    std::shared_ptr<vexa::TeamRelationsManager> TeamRelationsManager;

    // The generator leaves the rest to whoever asked for the map.

    std::vector<MapGeneratedPlayer> Players;
    std::vector<MapGeneratedUnit> Units;
};

} // namespace vexa
