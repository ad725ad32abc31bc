#pragma once

#include "hexmap/units/ABaseUnit.h"

namespace vexa
{

/// A unit that carries another one, which then belongs to it. It may go where either of them may.
class ATransportUnit : public ABaseUnit, public IMapEntityLocation
{
public:
    bool NoMovementAfterEmbark = true;
    /// Landing where only the passenger can go ends the movement of the turn.
    bool NoMovementAfterDisembark = true;

    IMapEntitiesContainer* MapEntities() const override { return _mapEntities.get(); }
    virtual void InitializeMapEntities(std::unique_ptr<IMapEntitiesContainer> container);
    /// Null when it carries none.
    ABaseUnit* TransportedUnit() const;

    virtual void EmbarkUnit(ABaseUnit& transportedUnit);
    /// Gives the unit that left; null when there was none.
    ABaseUnit* DisembarkUnit(ABaseCell& targetCell);
    virtual void DisembarkUnit(ABaseUnit& transportedUnit, ABaseCell& targetCell);
    bool CanDisembarkOnCell(const ABaseCell& cell) const;

    bool IsCellAccessible(const ABaseCell& cell) const override;
    bool IsCellTraversable(const ABaseCell& cell, const ABaseCell& fromCell) const override;
    int GetMovementCost(const ABaseCell& fromCell, const ABaseCell& toCell, int currentCost) const override;

protected:
    virtual void HandleMapEntityAddedEvent(IMapEntity& entity) {}
    virtual void HandleMapEntityRemoveEvent(IMapEntity& entity) {}
    void OnDestroyed() override;

private:
    void MoveTo(ABaseUnit& unit, IMapEntityLocation& location);

    std::unique_ptr<IMapEntitiesContainer> _mapEntities;
};

} // namespace vexa
