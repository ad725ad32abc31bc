#pragma once

#include "hexmap/presets/TerrainTilePreset.h"
#include "hexmap/records/OwnerRecords.h"

namespace vexa
{

/// What a unit is and how it stands: its level's numbers and its saved values.
class IBaseUnitData
{
public:
    virtual ~IBaseUnitData() = default;

    virtual int Level() const = 0;
    virtual void SetLevel(int level) = 0;
    virtual int HitPoints() const = 0;
    /// Within 0 and the total. Gives the new value, or 0 when nothing changed.
    virtual int SetHitPoints(int amount, bool notify) = 0;
    /// Gives the change that was really made.
    virtual int ChangeHitPointsBy(int byAmount, bool notify) = 0;
    virtual int TotalHitPoints() const = 0;
    virtual int MovementPoints() const = 0;
    virtual void SetMovementPoints(int points) = 0;
    virtual int TotalMovementPoints() const = 0;
    virtual int ActionPoints() const = 0;
    virtual void SetActionPoints(int points) = 0;
    virtual int TotalActionPoints() const = 0;
    virtual int KillCount() const = 0;
    virtual void SetKillCount(int kills) = 0;

    virtual int MaxLevel() const = 0;
    virtual int KillCountToLevelUp() const = 0;
    virtual int AttackRange() const = 0;
    virtual int AttackFactor() const = 0;
    virtual int DefenceFactor() const = 0;
    virtual int ViewDistance() const = 0;
    virtual bool CanPassThroughFriendlyUnit() const = 0;
    virtual TerrainTag AllowedTerrain() const = 0;
    virtual TerrainTag ForbiddenTerrain() const = 0;

    virtual vexa::BaseUnitPersistentData* BaseUnitPersistentData() const = 0;
};

/// A unit that can rest.
class IHealableUnit
{
public:
    virtual ~IHealableUnit() = default;
    virtual bool IsHealAvailable() const = 0;
    virtual int BaseHealAmount() const = 0;
};

} // namespace vexa
