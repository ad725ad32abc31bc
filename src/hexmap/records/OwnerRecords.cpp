#include "hexmap/records/OwnerRecords.h"

#include "engine/describe/TypeDescription.h"
#include "hexmap/presets/BaseUnitPreset.h"
#include "hexmap/presets/CityPreset.h"

namespace vexa
{

void AOwnerEntityPersistentData::Describe(engine::TypeDescription<AOwnerEntityPersistentData>& type)
{
    type.Extends<AUniqueMapObjectPersistentData>();
    type.Field("Own", &AOwnerEntityPersistentData::_ownedEntities).OmittedAtDefault();
}

const AMapObjectPreset* BaseUnitPersistentData::GetMapObjectPreset() const
{
    return UnitPreset.Get();
}

void BaseUnitPersistentData::Describe(engine::TypeDescription<BaseUnitPersistentData>& type)
{
    type.Tag("_BUn");
    type.Extends<AOwnerEntityPersistentData>();
    type.Field("Pr", &BaseUnitPersistentData::UnitPreset);
    type.Field("HP", &BaseUnitPersistentData::HitPoints);
    type.Field("MP", &BaseUnitPersistentData::MovementPoints);
    type.Field("AP", &BaseUnitPersistentData::ActionPoints);
    type.Field("KC", &BaseUnitPersistentData::KillCount);
    type.Field("Lvl", &BaseUnitPersistentData::Level);
}

void TransportUnitPersistentData::Describe(engine::TypeDescription<TransportUnitPersistentData>& type)
{
    type.Tag("_TUn");
    type.Extends<BaseUnitPersistentData>();
    type.Field("MEDC", &TransportUnitPersistentData::MapEntityDataContainer);
}

const AMapObjectPreset* CityPersistentData::GetMapObjectPreset() const
{
    return CityPreset.Get();
}

void CityPersistentData::Describe(engine::TypeDescription<CityPersistentData>& type)
{
    type.Tag("_Cty");
    type.Extends<AOwnerEntityPersistentData>();
    type.Field("Pr", &CityPersistentData::CityPreset);
    type.Field("Lvl", &CityPersistentData::Level);
    type.Field("Pop", &CityPersistentData::TotalPopulation);
    type.Field("PoPr", &CityPersistentData::PopulationProgress);
    type.Field("Siege", &CityPersistentData::SiegeTurn);
}

void OwnedLandPersistentData::Describe(engine::TypeDescription<OwnedLandPersistentData>& type)
{
    type.Tag("_CtLnd");
    type.Extends<AUniqueEntityPersistentData>();
}

} // namespace vexa
