#pragma once

#include "engine/base/Ref.h"
#include "hexmap/players/TeamRelationsManager.h"

#include <memory>

namespace vexa
{

class ABaseUnit;

/// How a unit is marked at the moment, and what it is to the player who looks at it.
class UnitState
{
public:
    UnitState(ABaseUnit& unit, EntityRelation relation);
    virtual ~UnitState() = default;

    EntityRelation Relation() const { return _relation; }
    virtual void Apply() {}
    /// The present state decides whether it lets the new one follow.
    virtual void MakeTransition(std::shared_ptr<UnitState> state);

private:
    engine::Ref<ABaseUnit> _unit;
    EntityRelation _relation;
};

class UnitStateNormal : public UnitState
{
public:
    using UnitState::UnitState;
};

class UnitStateMarkedAsSelected : public UnitState
{
public:
    using UnitState::UnitState;
};

/// The selected unit can attack it.
class UnitStateMarkedAsReachableEnemy : public UnitState
{
public:
    using UnitState::UnitState;
};

/// Nothing left to do in this turn: it can be selected and begin anew, no more.
class UnitStateMarkedAsFinished : public UnitState
{
public:
    using UnitState::UnitState;
    void MakeTransition(std::shared_ptr<UnitState> state) override;
};

} // namespace vexa
