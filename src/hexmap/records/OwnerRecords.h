#pragma once

#include "hexmap/records/CellRecords.h"

namespace vexa
{

class BaseUnitPreset;
class CityPreset;

/// Of something on the map that owns others.
class AOwnerEntityPersistentData : public AUniqueMapObjectPersistentData, public OwnerEntityData
{
public:
    using AUniqueMapObjectPersistentData::AUniqueMapObjectPersistentData;
    static void Describe(engine::TypeDescription<AOwnerEntityPersistentData>& type);
};

class BaseUnitPersistentData : public AOwnerEntityPersistentData
{
public:
    using AOwnerEntityPersistentData::AOwnerEntityPersistentData;

    engine::Ref<const BaseUnitPreset> UnitPreset;
    int HitPoints = 0;
    int MovementPoints = 0;
    int ActionPoints = 0;
    /// Since the last level.
    int KillCount = 0;
    int TotalKillCount = 0;
    int Level = 0;

    const AMapObjectPreset* GetMapObjectPreset() const override;
    static void Describe(engine::TypeDescription<BaseUnitPersistentData>& type);
};

class TransportUnitPersistentData : public BaseUnitPersistentData
{
public:
    using BaseUnitPersistentData::BaseUnitPersistentData;

    /// The records of what it carries.
    std::shared_ptr<vexa::MapEntityDataContainer> MapEntityDataContainer =
        std::make_shared<vexa::MapEntityDataContainer>();
    static void Describe(engine::TypeDescription<TransportUnitPersistentData>& type);
};

class CityPersistentData : public AOwnerEntityPersistentData
{
public:
    using AOwnerEntityPersistentData::AOwnerEntityPersistentData;

    engine::Ref<const vexa::CityPreset> CityPreset;
    int Level = 0;
    int TotalPopulation = 0;
    /// Towards the next level.
    int PopulationProgress = 0;
    /// The turn in which a siege began; below 0 there is none.
    int SiegeTurn = -1;

    const AMapObjectPreset* GetMapObjectPreset() const override;
    static void Describe(engine::TypeDescription<CityPersistentData>& type);
};

class OwnedLandPersistentData : public AUniqueEntityPersistentData, public IMapEntityData
{
public:
    using AUniqueEntityPersistentData::AUniqueEntityPersistentData;
    static void Describe(engine::TypeDescription<OwnedLandPersistentData>& type);
};

} // namespace vexa
