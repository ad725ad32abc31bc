#include "core/AGame.h"
#include "hexmap/cells/HexCell.h"
#include "hexmap/players/ABasePlayer.h"
#include "hexmap/units/ABaseUnit.h"
#include "hexmap/world/IGameWorld.h"

#include <algorithm>
#include <cmath>
#include <ranges>
#include <stdexcept>
#include <unordered_set>

// How units move and fight.

namespace vexa
{
namespace
{

const DijkstraPathfinding Pathfinder;
const AStarPathfinding FallbackPathfinder;

} // namespace

// --- Where it may go ---

bool ABaseUnit::IsCellVisible(const ABaseCell& cell) const
{
    const Player* player = CastRootOwnerToPlayer(this);
    return player && cell.IsRevealedForPlayer(player->PlayerNumber());
}

bool ABaseUnit::IsCellAccessible(const ABaseCell& cell) const
{
    const Player* player = CastRootOwnerToPlayer(this);
    const TerrainTag allowed =
        BaseData()->AllowedTerrain() | (player ? player->AllowUnitMovementMask() : TerrainTag::NONE);
    const TerrainTag ground = cell.Data->Terrain.TerrainTilePreset->TerrainTags;
    return (BaseData()->ForbiddenTerrain() & ground & ~allowed) == TerrainTag::NONE;
}

bool ABaseUnit::IsCellTraversable(const ABaseCell& cell, const ABaseCell&) const
{
    const auto units = cell.Units();
    return units.empty() || (BaseData()->CanPassThroughFriendlyUnit() && IsUnitFriendly(*units.front()));
}

int ABaseUnit::GetMovementCost(const ABaseCell&, const ABaseCell& toCell, int) const
{
    return toCell.MovementCost();
}

// --- Paths ---

const CellPaths& ABaseUnit::CreateCachedPaths(float movementFactor, bool useVisibilityCheck)
{
    return _cachedPaths.emplace(CreatePaths(movementFactor, useVisibilityCheck));
}

CellPaths ABaseUnit::CreatePaths(float movementFactor, bool useVisibilityCheck) const
{
    const float distance = std::floor(static_cast<float>(MovementPoints()) * movementFactor);
    return CachePathsInDistance(static_cast<int>(distance), useVisibilityCheck);
}

CellPaths ABaseUnit::CachePathsInDistance(int maxDistance, bool useVisibilityCheck) const
{
    CellPaths paths;
    if (ABaseCell* cell = Cell())
        Pathfinder.FindAllPathsCachedUntilDistance(*cell, *this, maxDistance, useVisibilityCheck, paths);
    return paths;
}

bool ABaseUnit::IsAnyPathAvailable(bool useVisibilityCheck) const
{
    ABaseCell* cell = Cell();
    return cell && Pathfinder.IsAnyPathAvailable(*cell, *this, useVisibilityCheck);
}

CellPath ABaseUnit::GetPathTowards(const CellPath& cellPath) const
{
    if (MovementPoints() >= cellPath.MovementCost)
        return cellPath;
    CellPath walkable(cellPath.OriginCell, {}, 0);
    cellPath.GetFarthestOnRouteDestination(*this, walkable.Path, walkable.MovementCost);
    return walkable;
}

CellPath ABaseUnit::FindCellPath(std::span<ABaseCell* const> cells, const ABaseCell& destination) const
{
    if (const CellPath* cached = _cachedPaths ? _cachedPaths->Find(&destination) : nullptr)
        return *cached;
    ABaseCell* origin = Cell();
    if (!origin)
        return {};
    CellPath path(origin, FallbackPathfinder.FindPath<ABaseCell>(GetGraphEdges(cells), *origin, destination), 0);
    const ABaseCell* from = origin;
    for (const ABaseCell* cell : path.Path | std::views::reverse)
        path.MovementCost += GetMovementCost(*std::exchange(from, cell), *cell, path.MovementCost);
    return path;
}

GraphEdges ABaseUnit::GetGraphEdges(std::span<ABaseCell* const> cells, bool cachedNeighbors) const
{
    GraphEdges edges;
    std::vector<AHexagonCell*> hexagons;
    for (ABaseCell* cell : cells)
        if (auto* hexagon = dynamic_cast<AHexagonCell*>(cell))
            hexagons.push_back(hexagon);
    std::unordered_set<const ABaseCell*> accessible;
    for (const ABaseCell* cell : cells)
        if (cell == Cell() || CanEnter(*cell, *this))
            accessible.insert(cell);
    for (AHexagonCell* cell : hexagons)
        if (accessible.contains(cell))
            for (const auto& neighbour : cachedNeighbors ? cell->GetCachedNeighbours() : cell->FindNeighbours(hexagons))
                if (accessible.contains(neighbour.Get()) && CanStep(*neighbour, *cell, *this))
                    edges.Add(*cell, *neighbour, neighbour->MovementCost());
    return edges;
}

// --- Fights ---

bool ABaseUnit::CanAttackUnit(const ABaseUnit& other, const ABaseCell& fromCell, bool onlyIfEnemy) const
{
    const ABaseCell* target = other.Cell();
    return target && fromCell.GetDistance(target) <= BaseData()->AttackRange() &&
           (!onlyIfEnemy || GetRelationTo(&other) == EntityRelation::Enemy);
}

bool ABaseUnit::CanAttackUnit(const ABaseUnit& other, bool onlyIfEnemy) const
{
    const ABaseCell* cell = Cell();
    return cell && CanAttackUnit(other, *cell, onlyIfEnemy);
}

std::vector<ABaseUnit*> ABaseUnit::GetTargets(const IGameWorldState& world) const
{
    std::vector<ABaseUnit*> targets = world.Units();
    std::erase_if(targets, [this](const ABaseUnit* unit) { return !CanAttackUnit(*unit, true); });
    return targets;
}

int ABaseUnit::GetDistanceTo(const ABaseCell* cell) const
{
    const ABaseCell* own = Cell();
    return own && cell ? own->GetDistance(cell) : ABaseCell::FarthestDistance;
}

bool ABaseUnit::IsUnitFriendly(const ABaseUnit& other) const
{
    const EntityRelation relation = GetRelationTo(&other);
    return relation == EntityRelation::Owned || relation == EntityRelation::Friendly;
}

bool ABaseUnit::DealDamage(ABaseUnit& otherUnit)
{
    if (!CanAttackUnit(otherUnit, true))
        return false;
    otherUnit.Defend(*this, BaseData()->AttackFactor());
    return true;
}

int ABaseUnit::GetFinalDamageFrom(const ABaseUnit& attacker, int attackDamage) const
{
    const auto health = [](const IBaseUnitData& data)
    {
        return data.TotalHitPoints() > 0
                   ? static_cast<float>(data.HitPoints()) / static_cast<float>(data.TotalHitPoints())
                   : 0.0f;
    };
    const auto full = static_cast<float>(attackDamage);
    const float attack = health(*attacker.BaseData()) * full;
    const float defence = health(*BaseData()) * static_cast<float>(GetBonusDefence() + BaseData()->DefenceFactor());
    // A half goes to the even neighbour.
    const auto damage = static_cast<int>(std::nearbyint(attack / std::max(attack + defence, 1.0f) * full));
    return std::max(std::min(damage, attackDamage), 1);
}

int ABaseUnit::GetBonusDefence() const
{
    int defence = 0;
    for (const IUnitBonusStatsProvider* provider : Bonuses)
        if (const vexa::UnitBonusStats* stats = provider->UnitBonusStats())
            defence += stats->Defense;
    return defence;
}

void ABaseUnit::TakeDamage(ABaseUnit& attacker, int damage)
{
    BaseData()->ChangeHitPointsBy(-damage, true);
    if (auto* bus = AGame::Service<IMapEventAggregator>())
        bus->Trigger(UnitAttackedEvent(&attacker, this, damage));
}

} // namespace vexa
