#pragma once

#include "engine/base/Random.h"
#include "engine/object/Routine.h"
#include "hexmap/turns/AGameStateController.h"
#include "hexmap/units/ABaseUnit.h"

namespace vexa
{

class BasicCityTaskBrain;

/// How much an enemy is worth attacking, from 0 to 1.
class AEnemyUnitPriority : public engine::Asset
{
public:
    virtual float GetPriority(const ABaseUnit& attackingUnit, const ABaseUnit& enemyUnit) const = 0;
    static void Describe(engine::TypeDescription<AEnemyUnitPriority>&) {}
};

class DamageFromEnemyPriority : public AEnemyUnitPriority
{
public:
    float GetPriority(const ABaseUnit& attackingUnit, const ABaseUnit& enemyUnit) const override;
};
class DamageToEnemyPriority : public AEnemyUnitPriority
{
public:
    float GetPriority(const ABaseUnit& attackingUnit, const ABaseUnit& enemyUnit) const override;
};
class EnemyInCityPriority : public AEnemyUnitPriority
{
public:
    float GetPriority(const ABaseUnit& attackingUnit, const ABaseUnit& enemyUnit) const override;
};
class EnemyInOwnedCityPriority : public AEnemyUnitPriority
{
public:
    float GetPriority(const ABaseUnit& attackingUnit, const ABaseUnit& enemyUnit) const override;
};
class EnemyKilledInOneHitPriority : public AEnemyUnitPriority
{
public:
    float GetPriority(const ABaseUnit& attackingUnit, const ABaseUnit& enemyUnit) const override;
};

/// Plays one unit's turn: takes the city it stands in, strikes what it can reach, and goes where there is a city, an
/// enemy or something new. All of it is asked for with events; the game carries it out.
class BasicUnitTaskBrain : public engine::Asset
{
public:
    struct PriorityEntry
    {
        engine::Ref<AEnemyUnitPriority> unitPriority;
        /// Below 0 it speaks against the enemy.
        float priorityValue = 0;
        /// An enemy that has it fully is the one.
        bool isAbsolutePriority = false;
        static void Describe(engine::TypeDescription<PriorityEntry>& type);
    };
    /// Without any, targets are a matter of chance.
    std::vector<PriorityEntry> UnitPriorityEntries;

    /// `unitDecisionRadius`: how many turns' movement it looks ahead. With a city brain it stays in a city in danger.
    virtual engine::Routine CommandUnit(engine::Ref<ABaseUnit> unit, engine::Ref<AGameStateController> controller,
                                        const BasicCityTaskBrain* cityTaskBrain, float unitDecisionRadius,
                                        std::shared_ptr<engine::Random> random) const;
    virtual std::size_t GetEnemyToAttack(const ABaseUnit& unit, const std::vector<ABaseUnit*>& unitsInRange,
                                         engine::Random& random) const;

    static void Describe(engine::TypeDescription<BasicUnitTaskBrain>& type);

protected:
    /// Strikes until there is no action point or no enemy left.
    virtual engine::Routine TryAttack(engine::Ref<ABaseUnit> unit, engine::Ref<AGameStateController> controller,
                                      std::shared_ptr<engine::Random> random) const;
    virtual bool RaisesLevels() const { return true; }

private:
    engine::Routine RaiseLevel(engine::Ref<ABaseUnit> unit) const;
};

/// For designers: the same decisions, named apart.
class AdvancedUnitTaskBrain : public BasicUnitTaskBrain
{
};

} // namespace vexa
