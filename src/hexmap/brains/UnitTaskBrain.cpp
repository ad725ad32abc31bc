#include "hexmap/brains/UnitTaskBrain.h"

#include "engine/describe/TypeDescription.h"
#include "hexmap/brains/CityTaskBrain.h"
#include "hexmap/cells/HexCell.h"
#include "hexmap/cities/BaseCity.h"
#include "hexmap/units/WorldUnits.h"

#include <algorithm>
#include <optional>

namespace vexa
{
namespace
{

const BaseCity* CityOf(const ABaseUnit& unit)
{
    const ABaseCell* cell = unit.Cell();
    return cell ? cell->GetCellEntityOfType<BaseCity>() : nullptr;
}

float PartOfHealth(int damage, const ABaseUnit& unit)
{
    return std::clamp(static_cast<float>(damage) / static_cast<float>(std::max(unit.BaseData()->HitPoints(), 1)), 0.0f,
                      1.0f);
}

int DamageTo(const ABaseUnit& defender, const ABaseUnit& attacker)
{
    return defender.GetFinalDamageFrom(attacker, attacker.BaseData()->AttackFactor());
}

int UnexploredAround(const ABaseCell& cell, int player)
{
    const auto& neighbours = dynamic_cast<const AHexagonCell&>(cell).GetCachedNeighbours();
    return static_cast<int>(std::ranges::count_if(neighbours, [&](const auto& each)
                                                  { return each && !each->IsRevealedForPlayer(player); }));
}

struct Destination
{
    CellPath Path;
    bool ToAttack;
};

/// Where the unit goes in this turn: towards an enemy city, a place to strike from, unknown land, or else anywhere.
std::optional<Destination> ChooseDestination(ABaseUnit& unit, const IGameWorldState& world, float radius,
                                             engine::Random& random)
{
    const Player* owner = CastRootOwnerToPlayer(&unit);
    const int player = owner->PlayerNumber();
    std::vector<const CellPath*> paths;
    for (const CellPaths::Entry& entry : unit.CreateCachedPaths(radius, true))
        if (entry.Path.DestinationCell())
            paths.push_back(&entry.Path);
    std::optional<Destination> chosen;
    const auto canGo = [&](const CellPath* path, bool toAttack)
    {
        CellPath now = unit.GetPathTowards(*path);
        if (now.DestinationCell() && unit.IsCellMovableTo(*now.DestinationCell()))
            chosen = {std::move(now), toAttack};
        return chosen.has_value();
    };

    for (const CellPath* path : paths)
    {
        const BaseCity* city = path->DestinationCell()->GetCellEntityOfType<BaseCity>();
        if (city && CastRootOwnerToPlayer(city) != owner && canGo(path, false))
            return chosen;
    }

    const auto enemies = GetEnemyUnits(world, player, true);
    for (const CellPath* path : paths)
        if (std::ranges::any_of(enemies, [&](const ABaseUnit* enemy)
                                { return unit.CanAttackUnit(*enemy, *path->DestinationCell(), true); }) &&
            canGo(path, true))
            return chosen;

    std::vector<std::pair<int, const CellPath*>> unknown;
    for (const CellPath* path : paths)
        if (const int around = UnexploredAround(*path->DestinationCell(), player))
            unknown.emplace_back(around - path->MovementCost, path);
    std::ranges::stable_sort(unknown, std::greater<>(), [](const auto& each) { return each.first; });
    for (const auto& [value, path] : unknown)
        if (canGo(path, false))
            return chosen;

    while (!paths.empty())
    {
        const auto at = paths.begin() + random.Next(static_cast<std::int32_t>(paths.size()));
        if (canGo(*at, false))
            return chosen;
        paths.erase(at);
    }
    return chosen;
}

} // namespace

// --- Targets ---

float DamageFromEnemyPriority::GetPriority(const ABaseUnit& attackingUnit, const ABaseUnit& enemyUnit) const
{
    return PartOfHealth(DamageTo(attackingUnit, enemyUnit), attackingUnit);
}

float DamageToEnemyPriority::GetPriority(const ABaseUnit& attackingUnit, const ABaseUnit& enemyUnit) const
{
    return PartOfHealth(DamageTo(enemyUnit, attackingUnit), attackingUnit);
}

float EnemyInCityPriority::GetPriority(const ABaseUnit&, const ABaseUnit& enemyUnit) const
{
    return CityOf(enemyUnit) ? 1.0f : 0.0f;
}

float EnemyInOwnedCityPriority::GetPriority(const ABaseUnit& attackingUnit, const ABaseUnit& enemyUnit) const
{
    const Player* player = CastRootOwnerToPlayer(CityOf(enemyUnit));
    return player && player == CastRootOwnerToPlayer(&attackingUnit) ? 1.0f : 0.0f;
}

float EnemyKilledInOneHitPriority::GetPriority(const ABaseUnit& attackingUnit, const ABaseUnit& enemyUnit) const
{
    return DamageTo(enemyUnit, attackingUnit) >= enemyUnit.BaseData()->HitPoints() ? 1.0f : 0.0f;
}

std::size_t BasicUnitTaskBrain::GetEnemyToAttack(const ABaseUnit& unit, const std::vector<ABaseUnit*>& unitsInRange,
                                                 engine::Random& random) const
{
    float best = 0;
    std::size_t bestIndex = 0;
    for (std::size_t i = 0; i < unitsInRange.size(); ++i)
    {
        float score = 0;
        bool isTheOne = false;
        for (const PriorityEntry& entry : UnitPriorityEntries)
        {
            const float priority = entry.unitPriority->GetPriority(unit, *unitsInRange[i]);
            score += entry.priorityValue * priority;
            isTheOne = entry.isAbsolutePriority && priority == 1.0f;
            if (isTheOne)
                break;
        }
        if (score > best)
        {
            best = score;
            bestIndex = i;
        }
        if (isTheOne)
            break;
    }
    if (best != 0)
        return bestIndex;
    return static_cast<std::size_t>(random.Next(static_cast<std::int32_t>(unitsInRange.size())));
}

// --- The turn of a unit ---

engine::Routine BasicUnitTaskBrain::TryAttack(engine::Ref<ABaseUnit> unit, engine::Ref<AGameStateController> controller,
                                              std::shared_ptr<engine::Random> random) const
{
    while (unit && !unit->IsDestroyed() && unit->BaseData()->ActionPoints() > 0)
    {
        const auto targets = unit->GetTargets(*controller->World());
        if (targets.empty())
            co_return;
        const engine::Ref<ABaseUnit> target = targets[GetEnemyToAttack(*unit, targets, *random)];
        const int points = unit->BaseData()->ActionPoints();
        const int player = CastRootOwnerToPlayer(unit.Get())->PlayerNumber();
        AGameStateController::MapEventAggregator()->Trigger(UnitAttackEvent(unit.Get(), target.Get(), player, true));
        co_await engine::NextFrame();
        co_await WaitForMapSequenceEnd();
        co_await RaiseLevel(unit);
        // Nobody carried the attack out: it would go on for ever.
        if (target && unit && unit->BaseData()->ActionPoints() == points)
            co_return;
    }
}

engine::Routine BasicUnitTaskBrain::RaiseLevel(engine::Ref<ABaseUnit> unit) const
{
    if (!RaisesLevels() || !unit || unit->IsDestroyed() || !unit->IsReadyToLevelUp())
        co_return;
    AGameStateController::MapEventAggregator()->Trigger(UnitLevelUpEvent(unit.Get()));
    co_await WaitForMapSequenceEnd();
}

engine::Routine BasicUnitTaskBrain::CommandUnit(engine::Ref<ABaseUnit> unit,
                                                engine::Ref<AGameStateController> controller,
                                                const BasicCityTaskBrain* cityTaskBrain, float unitDecisionRadius,
                                                std::shared_ptr<engine::Random> random) const
{
    const Player* owner = unit ? CastRootOwnerToPlayer(unit.Get()) : nullptr;
    if (!owner || unit->IsDestroyed())
        co_return;
    IMapEventAggregator* bus = AGameStateController::MapEventAggregator();
    co_await RaiseLevel(unit);
    if (controller->CanCaptureCity(*unit))
    {
        bus->Trigger(CaptureCityByUnitEvent(unit.Get()));
        co_await WaitForMapSequenceEnd();
        co_return;
    }
    co_await TryAttack(unit, controller, random);
    if (!unit || unit->IsDestroyed() || !unit->Cell())
        co_return;
    const BaseCity* city = CityOf(*unit);
    if (city && cityTaskBrain && CastRootOwnerToPlayer(city) == owner &&
        cityTaskBrain->CheckIfCityIsInDanger(*controller, *city, 3))
        co_return;

    const auto destination = ChooseDestination(*unit, *controller->World(), unitDecisionRadius, *random);
    if (!destination)
        co_return;
    bus->Trigger(UnitMoveEvent(unit.Get(), &destination->Path, owner->PlayerNumber()));
    co_await WaitForMapSequenceEnd();
    if (destination->ToAttack)
        co_await TryAttack(unit, controller, random);
}

void BasicUnitTaskBrain::PriorityEntry::Describe(engine::TypeDescription<PriorityEntry>& type)
{
    type.Field("unitPriority", &PriorityEntry::unitPriority);
    type.Field("priorityValue", &PriorityEntry::priorityValue);
    type.Field("isAbsolutePriority", &PriorityEntry::isAbsolutePriority);
}

void BasicUnitTaskBrain::Describe(engine::TypeDescription<BasicUnitTaskBrain>& type)
{
    type.Field("UnitPriorityEntries", &BasicUnitTaskBrain::UnitPriorityEntries);
}

} // namespace vexa
