/*
 * Registers the fields of the records that steer city placement with the engine's type
 * description. A player's definition refers to generator settings, which wrap the data with the
 * forbidden presets, object values and border.
 */
#include "mapgen/nodes/cities/CityRecords.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{

void MapObjectValue::Describe(engine::TypeDescription<MapObjectValue>& type)
{
    type.Field("MapObject", &MapObjectValue::MapObject);
    type.Field("Value", &MapObjectValue::Value);
}

void CityGeneratorSettingsData::Describe(engine::TypeDescription<CityGeneratorSettingsData>& type)
{
    type.Field("CanNotSpawnOn", &CityGeneratorSettingsData::CanNotSpawnOn);
    type.Field("MapObjectValues", &CityGeneratorSettingsData::MapObjectValues);
    // Counted in cells from each side; 0 allows cities on the outermost cells.
    type.Field("MinDistanceFromBorder", &CityGeneratorSettingsData::MinDistanceFromBorder);
}

void CityGeneratorSettings::Describe(engine::TypeDescription<CityGeneratorSettings>& type)
{
    // The rules sit in a record of their own, so the evaluation can take them without this
    // wrapper.
    type.Field("Data", &CityGeneratorSettings::Data);
}

void PlayerCityDefinition::Describe(engine::TypeDescription<PlayerCityDefinition>& type)
{
    type.Field("CityGeneratorSettings", &PlayerCityDefinition::CityGeneratorSettings);
    type.Field("CityPreset", &PlayerCityDefinition::CityPreset);
    type.Field("PlayerNumber", &PlayerCityDefinition::PlayerNumber);
    type.Field("Level", &PlayerCityDefinition::Level);
    // Read as a plain number or as a share of the map's cells, depending on its type.
    type.Field("Amount", &PlayerCityDefinition::Amount);
    type.Field("EditorColor", &PlayerCityDefinition::EditorColor);
    type.Field("CityLandRadius", &PlayerCityDefinition::CityLandRadius);
}

} // namespace vexa
