#pragma once

#include "hexmap/presets/CityPreset.h"
#include "mapgen/data/MapLayers.h"

namespace vexa
{

/// What a thing is worth to a city beside it.
struct MapObjectValue
{
    engine::Ref<AMapObjectPreset> MapObject;
    float Value = 0;

    static void Describe(engine::TypeDescription<MapObjectValue>& type);
};

struct CityGeneratorSettingsData
{
    /// Neither ground nor anything on the cell may be one of these.
    PresetList CanNotSpawnOn;
    std::vector<MapObjectValue> MapObjectValues;
    int MinDistanceFromBorder = 2;

    static void Describe(engine::TypeDescription<CityGeneratorSettingsData>& type);
};

/// What makes a good place for a city.
class CityGeneratorSettings : public engine::Asset
{
public:
    CityGeneratorSettingsData Data;

    static void Describe(engine::TypeDescription<CityGeneratorSettings>& type);
};

/// Cities that a player gets.
struct PlayerCityDefinition
{
    engine::Ref<vexa::CityGeneratorSettings> CityGeneratorSettings;
    engine::Ref<vexa::CityPreset> CityPreset;
    std::int32_t PlayerNumber = 0;
    std::int32_t Level = 0;
    /// How many; a relative amount is a share of all cells.
    vexa::Amount Amount;
    engine::Color EditorColor;
    /// How far away the ring of cells lies that the city owns.
    std::int32_t CityLandRadius = 0;

    static void Describe(engine::TypeDescription<PlayerCityDefinition>& type);
};

/// How good each cell is for the cities of one definition.
struct CityValueMap
{
    vexa::PlayerCityDefinition PlayerCityDefinition;
    Shared<HeightMap> ValueMap;
};

} // namespace vexa
