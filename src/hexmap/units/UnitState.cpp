#include "hexmap/units/UnitState.h"

#include "hexmap/units/ABaseUnit.h"

namespace vexa
{

UnitState::UnitState(ABaseUnit& unit, EntityRelation relation) : _unit(&unit), _relation(relation) {}

void UnitState::MakeTransition(std::shared_ptr<UnitState> state)
{
    if (state)
        state->Apply();
    if (_unit)
        _unit->SetUnitState(std::move(state));
}

void UnitStateMarkedAsFinished::MakeTransition(std::shared_ptr<UnitState> state)
{
    if (dynamic_cast<UnitStateNormal*>(state.get()) || dynamic_cast<UnitStateMarkedAsSelected*>(state.get()))
        UnitState::MakeTransition(std::move(state));
}

} // namespace vexa
