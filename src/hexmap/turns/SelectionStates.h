#pragma once

#include "hexmap/paths/CellPath.h"
#include "hexmap/research/AvailableTechnology.h"
#include "hexmap/turns/AGameState.h"

#include <unordered_set>

namespace vexa
{

class BaseCity;
class IMapEntity;

/// The player looks at a cell: its city's land is shown, and what could be done there is known.
class CellSelectedState : public AGameState
{
public:
    CellSelectedState(AGameStateController& controller, ABaseCell& cell);

    /// What can be done on the cell, with prices, the best first.
    const std::vector<AvailableTechnology>& AvailableTechnologies() const { return _availableTechnologies; }

    engine::Object* Target() const override;
    std::shared_ptr<AGameState> SelectAgain() const override;
    void OnStateEnter() override;
    void OnStateExit() override;
    void OnCellClicked(ABaseCell& cell) override;
    void OnUnitClicked(ABaseUnit* unit) override;
    void OnCellDehighlighted(ABaseCell& cell) override;

private:
    engine::Ref<ABaseCell> _baseCell;
    /// Whose land the cell was when it was selected.
    engine::Ref<BaseCity> _city;
    std::vector<AvailableTechnology> _availableTechnologies;
};

/// The player looks at a unit. One of its own shows where it can go and whom it can strike, and a tap there sends it.
class UnitSelectedState : public AGameState
{
public:
    UnitSelectedState(AGameStateController& controller, ABaseUnit& unit);

    /// Can the unit do something on its cell?
    bool IsCellUnitTechnologyAvailable() const { return _isCellUnitTechnologyAvailable; }

    engine::Object* Target() const override;
    std::shared_ptr<AGameState> SelectAgain() const override;
    void OnStateEnter() override;
    void OnStateExit() override;
    void OnCellClicked(ABaseCell& cell) override;
    void OnUnitClicked(ABaseUnit* unit) override;
    void OnCellHighlighted(ABaseCell& cell) override;
    void OnCellDehighlighted(ABaseCell& cell) override;

private:
    void ShowReach();
    void ShowTargets();
    /// As within the unit's reach or as nothing.
    void MarkReach(ABaseCell& cell) const;
    void OnUnitDefeated(IMapEntity&);

    engine::Ref<ABaseUnit> _unit;
    bool _isOwned = false;
    bool _isCellUnitTechnologyAvailable = false;
    std::unordered_set<const ABaseCell*> _cellsInRange;
    std::vector<engine::Ref<ABaseUnit>> _unitsInRange;
    /// To the cell under the finger.
    std::vector<ABaseCell*> _currentPath;
};

} // namespace vexa
