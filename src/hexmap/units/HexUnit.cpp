#include "hexmap/units/HexUnit.h"

#include "core/AGame.h"
#include "engine/graphics/ARenderer.h"
#include "hexmap/actions/MapActions.h"
#include "hexmap/cities/BaseCity.h"
#include "hexmap/world/IGameWorld.h"

namespace vexa
{

// --- The mark ---

void UnitSelection::OnUnitStateChanged(ABaseUnit& unit)
{
    if (unit.IsInState<UnitStateMarkedAsReachableEnemy>())
        Show(unit, {1, 0, 0, 0.5f});
    else if (unit.IsInState<UnitStateMarkedAsSelected>())
    {
        Show(unit, {1, 0.92156863f, 0.015686275f, 1});
        auto* sequencer = AGame::Service<IMapSequencer>();
        if (sequencer && unit.UnitState()->Relation() == EntityRelation::Owned)
            sequencer->AppendMapEvent(MoveCameraSAction::To(unit));
    }
    else
        Hide();
}

void UnitSelection::Show(const ABaseUnit& unit, const engine::Color& color)
{
    const ABaseCell* cell = unit.Cell();
    if (!cell)
        return;
    const glm::vec3 position = cell->GetTransform().Position();
    if (_mainSelector)
        _mainSelector->GetTransform().SetPosition(position);
    else if (ObjectPools)
        _mainSelector = ObjectPools->GetUnitSelectorObject(position);
    if (auto* renderer = _mainSelector ? _mainSelector->GetComponentInChildren<engine::ARenderer>(true) : nullptr)
        renderer->Properties().SetColor("_Color", color);
}

void UnitSelection::Hide()
{
    if (_mainSelector && ObjectPools)
        ObjectPools->RecycleUnitSelectorObject(*_mainSelector);
    _mainSelector = nullptr;
}

// --- Units ---

void HexUnit::Initialize(std::shared_ptr<HexUnitData> data)
{
    _data = std::move(data);
    ABaseUnit::Initialize();
    if (const ABaseCell* cell = Cell())
        GetTransform().SetLocalPosition(cell->GetTransform().LocalPosition() + glm::vec3(0, _data->ModelYOffset(), 0));
}

void HexUnit::Select()
{
    if (auto* bus = AGame::Service<IMapEventAggregator>())
        bus->Trigger(SelectUnitEvent(this));
}

bool HexUnit::UpdateActionAvailable(IGameWorldState& world)
{
    _isActionAvailable = CanAct(world);
    OnActionAvailableChanged.Dispatch(*this);
    return _isActionAvailable;
}

bool HexUnit::CanAct(IGameWorldState& world) const
{
    if (!Cell())
        return false;
    if (_data->ActionPoints() > 0 && (!GetTargets(world).empty() || CanGatherResources(world)))
        return true;
    return IsAnyPathAvailable(true);
}

// --- People ---

bool HumanoidHexUnit::IsInEnemyCity() const
{
    const ABaseCell* cell = Cell();
    const BaseCity* city = cell ? cell->GetCellEntityOfType<BaseCity>() : nullptr;
    const Player* owner = CastRootOwnerToPlayer(city);
    return owner && owner->GetRelationTo(this) == EntityRelation::Enemy;
}

bool HumanoidHexUnit::CanCaptureCityThisTurn(int currentTurn) const
{
    const ABaseCell* cell = Cell();
    const BaseCity* city = cell ? cell->GetCellEntityOfType<BaseCity>() : nullptr;
    return city && city->SiegeTurn() >= 0 && city->SiegeTurn() < currentTurn && IsInEnemyCity();
}

void HumanoidHexUnit::SetEntityLocation(IMapEntityLocation* location)
{
    if (Data() && location != EntityLocation())
        HumanoidData().SetCanCaptureCity(false);
    HexUnit::SetEntityLocation(location);
}

void HumanoidHexUnit::OnStartTurn(IGameWorldState& world)
{
    HexUnit::OnStartTurn(world);
    HumanoidData().SetCanCaptureCity(CapableOfCityCapture() && CanCaptureCityThisTurn(world.TurnNumber()));
}

} // namespace vexa
