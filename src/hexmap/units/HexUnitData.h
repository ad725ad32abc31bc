#pragma once

#include "engine/base/Signal.h"
#include "hexmap/units/HexUnitPreset.h"

namespace vexa
{

/// A unit's record with the numbers of its level, and word of every change.
class HexUnitData : public IBaseUnitData
{
public:
    explicit HexUnitData(std::shared_ptr<vexa::BaseUnitPersistentData> persistentData)
        : PersistentData(std::move(persistentData))
    {
    }

    const std::shared_ptr<vexa::BaseUnitPersistentData> PersistentData;

    engine::Event<HexUnitData&> OnDataChanged;
    // The new value and the change.
    engine::Event<int, int> OnHitPointsChanged;
    engine::Event<int, int> OnMovementPointsChanged;
    engine::Event<int, int> OnActionPointsChanged;
    engine::Event<int, int> OnKillCountChanged;
    engine::Event<int, int> OnLevelChanged;

    /// Throws std::bad_cast when it is of another kind.
    const HexUnitPreset& Preset() const { return dynamic_cast<const HexUnitPreset&>(*PersistentData->UnitPreset); }
    void NotifyDataChange() { OnDataChanged.Dispatch(*this); }

    int Level() const override { return PersistentData->Level; }
    void SetLevel(int level) override { Change(PersistentData->Level, level, &OnLevelChanged); }
    int HitPoints() const override { return PersistentData->HitPoints; }
    int SetHitPoints(int amount, bool notify) override;
    int ChangeHitPointsBy(int byAmount, bool notify) override;
    int TotalHitPoints() const override { return Stats().HitPoints; }
    int MovementPoints() const override { return PersistentData->MovementPoints; }
    void SetMovementPoints(int points) override;
    int TotalMovementPoints() const override { return Stats().MovementPoints; }
    int ActionPoints() const override { return PersistentData->ActionPoints; }
    void SetActionPoints(int points) override;
    int TotalActionPoints() const override { return Stats().ActionPoints; }
    int KillCount() const override { return PersistentData->KillCount; }
    void SetKillCount(int kills) override { Change(PersistentData->KillCount, kills, &OnKillCountChanged); }

    int MaxLevel() const override { return static_cast<int>(Preset().LevelStats.size()) - 1; }
    int KillCountToLevelUp() const override { return Stats().LevelUpKills; }
    int AttackRange() const override { return Stats().AttackRange; }
    int AttackFactor() const override { return Stats().AttackFactor; }
    int DefenceFactor() const override { return Stats().DefenceFactor; }
    int ViewDistance() const override { return Stats().ViewDistance; }
    bool CanPassThroughFriendlyUnit() const override { return Preset().CanPassThroughFriendlyUnit; }
    TerrainTag AllowedTerrain() const override { return Stats().AllowedTerrain; }
    TerrainTag ForbiddenTerrain() const override { return Stats().ForbiddenTerrain; }
    float ModelYOffset() const { return Stats().YOffset; }
    bool CapableOfCityCapture() const { return Preset().CapableOfCityCapture; }

    vexa::BaseUnitPersistentData* BaseUnitPersistentData() const override { return PersistentData.get(); }

protected:
    const BaseUnitPresetStats& Stats() const { return Preset().GetStats(Level()); }

private:
    /// Gives the change.
    int Change(int& value, int newValue, engine::Event<int, int>* event);
};

/// Of people.
class HumanoidHexUnitData : public HexUnitData, public IHealableUnit
{
public:
    using HexUnitData::HexUnitData;

    engine::Event<bool> OnCanCaptureChanged;

    bool CanCaptureCity() const { return _canCaptureCity; }
    void SetCanCaptureCity(bool state);
    bool IsHealAvailable() const override;
    int BaseHealAmount() const override;

private:
    bool _canCaptureCity = false;
};

} // namespace vexa
