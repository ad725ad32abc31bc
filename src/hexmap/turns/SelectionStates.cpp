#include "hexmap/turns/SelectionStates.h"

#include "hexmap/actions/MapActions.h"
#include "hexmap/cities/BaseCity.h"
#include "hexmap/land/OwnedLand.h"
#include "hexmap/research/ResearchTree.h"
#include "hexmap/turns/AGameStateController.h"
#include "hexmap/units/ABaseUnit.h"

#include <algorithm>

namespace vexa
{

// --- What a tap and a finger do without a selection ---

void AGameState::OnCellHighlighted(ABaseCell& cell)
{
    cell.MarkAsHighlighted();
}

void AGameState::OnCellDehighlighted(ABaseCell& cell)
{
    cell.UnMark();
}

void WaitingForInputState::OnCellClicked(ABaseCell& cell)
{
    GameStateController.SetNewGameState<CellSelectedState>(cell);
}

void WaitingForInputState::OnUnitClicked(ABaseUnit* unit)
{
    if (unit)
        GameStateController.SetNewGameState<UnitSelectedState>(*unit);
}

void AITurnState::OnStateEnter()
{
    IGameWorld& world = *GameStateController.World();
    for (ABaseCell* cell : world.Cells())
        cell->UnMark();
    for (ABaseUnit* unit : world.Units())
        unit->UnMark();
}

// --- A cell ---

CellSelectedState::CellSelectedState(AGameStateController& controller, ABaseCell& cell)
    : AGameState(controller), _baseCell(&cell)
{
}

engine::Object* CellSelectedState::Target() const
{
    return _baseCell.Get();
}

std::shared_ptr<AGameState> CellSelectedState::SelectAgain() const
{
    return std::make_shared<CellSelectedState>(GameStateController, *_baseCell);
}

void CellSelectedState::OnStateEnter()
{
    IGameWorld& world = *GameStateController.World();
    _baseCell->CellSelectedHandler();
    const auto& player = dynamic_cast<const Player&>(*world.CurrentPlayer());
    if (player.ResearchTree)
        _availableTechnologies = GetSortedValidCellTechnologies(*player.ResearchTree, *player.Wallet(), world,
                                                                *_baseCell, ResearchScope::OnlyAvailable);
    if (!_baseCell->GetCellEntityOfType<OwnedLand>())
        return;
    _city = GetLandCity(*_baseCell);
    if (_city)
        _city->OnCityLandSelected();
    auto* city = _baseCell->GetCellEntityOfType<BaseCity>();
    if (city && player.GetRelationTo(city) == EntityRelation::Owned)
        AGameStateController::MapSequencer()->AppendMapEvent(MoveCameraSAction::To(*city));
}

void CellSelectedState::OnStateExit()
{
    if (_city)
        _city->OnCityLandDeselected();
    _city = nullptr;
    _availableTechnologies.clear();
    if (_baseCell)
        _baseCell->CellDeselectedHandler();
}

void CellSelectedState::OnCellClicked(ABaseCell& cell)
{
    if (_baseCell == &cell)
        GameStateController.SetNewGameState<WaitingForInputState>();
    else
        GameStateController.SetNewGameState<CellSelectedState>(cell);
}

void CellSelectedState::OnUnitClicked(ABaseUnit* unit)
{
    if (unit)
        GameStateController.SetNewGameState<UnitSelectedState>(*unit);
}

void CellSelectedState::OnCellDehighlighted(ABaseCell& cell)
{
    cell.UnMark();
    if (cell.IsSelected())
        cell.MarkAsSelected();
}

// --- A unit ---

UnitSelectedState::UnitSelectedState(AGameStateController& controller, ABaseUnit& unit)
    : AGameState(controller), _unit(&unit)
{
}

engine::Object* UnitSelectedState::Target() const
{
    return _unit.Get();
}

std::shared_ptr<AGameState> UnitSelectedState::SelectAgain() const
{
    return std::make_shared<UnitSelectedState>(GameStateController, *_unit);
}

void UnitSelectedState::OnStateEnter()
{
    IGameWorld& world = *GameStateController.World();
    // Whether it is defeated or only its live object ends.
    _unit->OnMapEntityRemoveFromMap().Add(this, &UnitSelectedState::OnUnitDefeated);
    _unit->OnMapEntityDestroy().Add(this, &UnitSelectedState::OnUnitDefeated);
    const Player* owner = CastRootOwnerToPlayer(_unit.Get());
    _isOwned = owner && owner == world.CurrentPlayer();
    _unit->UnitSelectedHandler(_isOwned ? EntityRelation::Owned : EntityRelation::Enemy);
    if (!_isOwned)
        return;
    _isCellUnitTechnologyAvailable = _unit->CanGatherResources(world);
    ShowReach();
    ShowTargets();
}

void UnitSelectedState::ShowReach()
{
    _cellsInRange.clear();
    for (const CellPaths::Entry& entry : _unit->CreateCachedPaths(1, true))
        _cellsInRange.insert(entry.Cell);
    for (ABaseCell* cell : GameStateController.World()->Cells())
        MarkReach(*cell);
}

void UnitSelectedState::ShowTargets()
{
    _unitsInRange.clear();
    if (_unit->BaseData()->ActionPoints() <= 0)
        return;
    for (ABaseUnit* enemy : _unit->GetTargets(*GameStateController.World()))
    {
        enemy->SetNewState<UnitStateMarkedAsReachableEnemy>(EntityRelation::Enemy);
        _unitsInRange.emplace_back(enemy);
    }
}

void UnitSelectedState::MarkReach(ABaseCell& cell) const
{
    if (_cellsInRange.contains(&cell))
        cell.MarkAsReachable();
    else
        cell.UnMark();
}

void UnitSelectedState::OnStateExit()
{
    // A level that ends takes its world along.
    const IGameWorld* world = GameStateController.World();
    if (_unit)
    {
        _unit->OnMapEntityRemoveFromMap().Remove(this, &UnitSelectedState::OnUnitDefeated);
        _unit->OnMapEntityDestroy().Remove(this, &UnitSelectedState::OnUnitDefeated);
        _unit->UnitDeselectedHandler();
        // What a player has finished with is no matter of the next one.
        if (!_isOwned || !world || CastRootOwnerToPlayer(_unit.Get()) != world->CurrentPlayer())
            _unit->UnMark();
        else if (_cellsInRange.empty() && _unitsInRange.empty())
            _unit->SetNewState<UnitStateMarkedAsFinished>(EntityRelation::Owned);
        else
            _unit->SetNewState<UnitStateNormal>(EntityRelation::Owned);
    }
    for (const auto& other : _unitsInRange)
        if (other)
            other->UnMark();
    if (world)
        for (ABaseCell* cell : world->Cells())
            cell->UnMark();
}

void UnitSelectedState::OnCellClicked(ABaseCell& cell)
{
    if (_unit->IsMoving())
        return;
    if (cell.IsTaken() || !_cellsInRange.contains(&cell))
        return GameStateController.SetNewGameState<CellSelectedState>(cell);
    // Whoever moves the unit finds nothing selected.
    const engine::Ref<ABaseUnit> unit = _unit;
    IMapEventAggregator& bus = *AGameStateController::MapEventAggregator();
    bus.Trigger(DeselectAllEvent());
    const IGameWorld& world = *GameStateController.World();
    const CellPath path = unit->FindCellPath(world.Cells(), cell);
    bus.Trigger(UnitMoveEvent(unit.Get(), &path, world.CurrentPlayerNumber()));
}

void UnitSelectedState::OnUnitClicked(ABaseUnit* unit)
{
    if (!unit || _unit == unit || _unit->IsMoving())
        return;
    const bool isTarget = std::ranges::find(_unitsInRange, unit) != _unitsInRange.end();
    if (!isTarget || _unit->BaseData()->ActionPoints() <= 0)
        return GameStateController.SetNewGameState<UnitSelectedState>(*unit);
    IMapEventAggregator& bus = *AGameStateController::MapEventAggregator();
    bus.Trigger(UnitAttackEvent(_unit.Get(), unit, GameStateController.World()->CurrentPlayerNumber(), true));
    bus.Trigger(DeselectAllEvent());
}

void UnitSelectedState::OnCellHighlighted(ABaseCell& cell)
{
    cell.MarkAsHighlighted();
    if (!_cellsInRange.contains(&cell))
        return;
    _currentPath = _unit->FindPath(GameStateController.World()->Cells(), cell);
    for (ABaseCell* each : _currentPath)
        each->MarkAsPath();
}

void UnitSelectedState::OnCellDehighlighted(ABaseCell& cell)
{
    cell.UnMark();
    for (ABaseCell* each : _currentPath)
        MarkReach(*each);
}

void UnitSelectedState::OnUnitDefeated(IMapEntity&)
{
    GameStateController.SetNewGameState<WaitingForInputState>();
}

} // namespace vexa
