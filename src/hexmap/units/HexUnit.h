#pragma once

#include "hexmap/graphics/MapGraphics.h"
#include "hexmap/turns/ActorManager.h"
#include "hexmap/units/ABaseUnit.h"
#include "hexmap/units/HexUnitData.h"

namespace vexa
{

/// The mark under a unit that is selected or can be attacked.
class UnitSelection
{
public:
    engine::Ref<IMapObjectsPool> ObjectPools;

    void OnUnitStateChanged(ABaseUnit& unit);

private:
    void Show(const ABaseUnit& unit, const engine::Color& color);
    void Hide();
    engine::Ref<engine::SceneObject> _mainSelector;
};

/// A unit of the hex game.
class HexUnit : public ABaseUnit, public IActorEntity
{
public:
    /// Each time that it was asked, changed or not.
    engine::Event<HexUnit&> OnActionAvailableChanged;

    const std::shared_ptr<HexUnitData>& Data() const { return _data; }
    IBaseUnitData* BaseData() const override { return _data.get(); }
    /// After its place is set.
    void Initialize(std::shared_ptr<HexUnitData> data);
    void SetPool(IMapObjectsPool* pool) { _unitSelection.ObjectPools = pool; }
    bool CapableOfCityCapture() const { return _data->CapableOfCityCapture(); }

    /// An enemy in reach, something to gather, or a way to go.
    bool UpdateActionAvailable(IGameWorldState& world) override;
    bool IsActionAvailable() const { return _isActionAvailable; }
    bool IsSelected() const override { return IsInState<UnitStateMarkedAsSelected>(); }
    void Select() override;

protected:
    void OnUnitStateChanged() override { _unitSelection.OnUnitStateChanged(*this); }
    /// Healed, without a word of it.
    void OnLeveledUp() override { ResetHitPoints(false); }

private:
    bool CanAct(IGameWorldState& world) const;

    std::shared_ptr<HexUnitData> _data;
    UnitSelection _unitSelection;
    bool _isActionAvailable = false;
};

/// People: they besiege cities and take them.
class HumanoidHexUnit : public HexUnit
{
public:
    /// Throws std::bad_cast for data of another kind.
    HumanoidHexUnitData& HumanoidData() const { return dynamic_cast<HumanoidHexUnitData&>(*Data()); }
    bool CanCaptureCity() const { return HumanoidData().CanCaptureCity(); }
    /// In a turn after the one in which the siege began.
    bool CanCaptureCityThisTurn(int currentTurn) const;
    bool IsInEnemyCity() const;
    /// Whoever moves takes no city before its next turn.
    void SetEntityLocation(IMapEntityLocation* location) override;
    void OnStartTurn(IGameWorldState& world) override;
};

} // namespace vexa
