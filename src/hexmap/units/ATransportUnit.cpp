#include "hexmap/units/ATransportUnit.h"

#include <algorithm>

namespace vexa
{

ATransportUnit* ABaseUnit::CastLocationToTransportUnit() const
{
    return dynamic_cast<ATransportUnit*>(EntityLocation());
}

void ATransportUnit::InitializeMapEntities(std::unique_ptr<IMapEntitiesContainer> container)
{
    _mapEntities = std::move(container);
    _mapEntities->OnMapEntityAdded().Add(this, &ATransportUnit::HandleMapEntityAddedEvent);
    _mapEntities->OnMapEntityRemove().Add(this, &ATransportUnit::HandleMapEntityRemoveEvent);
}

void ATransportUnit::OnDestroyed()
{
    if (const auto mapEntities = std::move(_mapEntities))
    {
        mapEntities->OnMapEntityAdded().Clear();
        mapEntities->OnMapEntityRemove().Clear();
    }
    ABaseUnit::OnDestroyed();
}

ABaseUnit* ATransportUnit::TransportedUnit() const
{
    const auto carried = _mapEntities ? _mapEntities->All() : std::vector<IMapEntity*>();
    return carried.empty() ? nullptr : carried.front()->AsUnit();
}

// --- In and out ---

void ATransportUnit::MoveTo(ABaseUnit& unit, IMapEntityLocation& location)
{
    if (IMapEntityLocation* from = unit.EntityLocation())
        from->MapEntities()->Remove(unit);
    unit.SetEntityLocation(&location);
    location.MapEntities()->Add(OwnedByItsObject<IMapEntity>(unit));
    unit.UpdateGraphic();
}

void ATransportUnit::EmbarkUnit(ABaseUnit& transportedUnit)
{
    RegisterOwnedEntity(transportedUnit, true, true);
    MoveTo(transportedUnit, *this);
}

ABaseUnit* ATransportUnit::DisembarkUnit(ABaseCell& targetCell)
{
    ABaseUnit* unit = TransportedUnit();
    if (unit)
        DisembarkUnit(*unit, targetCell);
    return unit;
}

void ATransportUnit::DisembarkUnit(ABaseUnit& transportedUnit, ABaseCell& targetCell)
{
    if (IOwnerEntity* owner = Owner())
        owner->RegisterOwnedEntity(transportedUnit, true, true);
    else
        UnregisterOwnedEntitySilently(transportedUnit, true);
    MoveTo(transportedUnit, targetCell);
}

bool ATransportUnit::CanDisembarkOnCell(const ABaseCell& cell) const
{
    const ABaseUnit* unit = TransportedUnit();
    return unit && unit->IsCellAccessible(cell);
}

// --- Where it may go ---

bool ATransportUnit::IsCellAccessible(const ABaseCell& cell) const
{
    return ABaseUnit::IsCellAccessible(cell) || CanDisembarkOnCell(cell);
}

bool ATransportUnit::IsCellTraversable(const ABaseCell& cell, const ABaseCell& fromCell) const
{
    const ABaseUnit* unit = TransportedUnit();
    return ABaseUnit::IsCellTraversable(cell, fromCell) || (unit && unit->IsCellTraversable(cell, fromCell));
}

int ATransportUnit::GetMovementCost(const ABaseCell& fromCell, const ABaseCell& toCell, int currentCost) const
{
    const ABaseUnit* unit = TransportedUnit();
    if (!unit || !NoMovementAfterDisembark || ABaseUnit::IsCellAccessible(toCell))
        return toCell.MovementCost();
    return std::max(unit->GetMovementCost(fromCell, toCell, currentCost), MovementPoints() - currentCost);
}

} // namespace vexa
