#include "hexmap/paths/Pathfinding.h"

#include "hexmap/cells/HexCell.h"
#include "hexmap/paths/HeapPriorityQueue.h"

#include <stdexcept>

namespace vexa
{
namespace
{

// --- What may move where ---

using Modifiers = std::vector<ICellMovableModifier*>;

/// `ask` gives a modifier's answer, `otherwise` the mover's own.
template <class Ask, class Otherwise>
bool Combine(const Modifiers& modifiers, Ask ask, Otherwise otherwise)
{
    bool allowed = false;
    for (const ICellMovableModifier* modifier : modifiers)
        switch (ask(*modifier))
        {
        case MoveEffect::Unchanged:
            break;
        case MoveEffect::Allowed:
            allowed = true;
            break;
        case MoveEffect::Forbidden:
            return false;
        default:
            throw std::out_of_range("No such effect on movement");
        }
    return allowed || otherwise();
}

bool CanEnter(const ABaseCell& cell, const ICellMovable& mover, const Modifiers& modifiers)
{
    return Combine(
        modifiers, [&](const auto& modifier) { return modifier.IsCellAccessible(mover); },
        [&] { return mover.IsCellAccessible(cell); });
}

bool CanStep(const ABaseCell& cell, const ABaseCell& fromCell, const ICellMovable& mover, const Modifiers& modifiers)
{
    return Combine(
        modifiers, [&](const auto& modifier) { return modifier.IsCellTraversable(mover, fromCell); },
        [&] { return mover.IsCellTraversable(cell, fromCell); });
}

bool CanEndOn(const ABaseCell& cell, const ICellMovable& mover, const Modifiers& modifiers)
{
    return Combine(
        modifiers, [&](const auto& modifier) { return modifier.IsCellMovableTo(mover); },
        [&] { return mover.IsCellMovableTo(cell); });
}

// --- The search over cells ---

struct CellMovementCost
{
    AHexagonCell* Cell;
    int From;
    int CostSoFar;
    /// Its neighbours have been looked at, so its cost falls no further.
    bool Done;
};

/// What the search has found out about a cell, once for all ways that lead there.
struct KnownCell
{
    Modifiers MovableModifiers;
    bool CanEnter = false;
    /// Among those reached; below 0 until there is a way.
    int Index = -1;
};

/// Everything within the distance, in the order of finding. `stopAt` sees each step that can be taken, with what may
/// change movement on its cell, and ends the search with true.
template <class StopAt>
std::vector<CellMovementCost> Search(ABaseCell& origin, const ICellMovable& mover, int maxDistance, bool onlyVisible,
                                     StopAt stopAt)
{
    std::vector<CellMovementCost> reached;
    auto* start = dynamic_cast<AHexagonCell*>(&origin);
    if (!start)
        return reached;
    std::unordered_map<const AHexagonCell*, KnownCell> known;
    HeapPriorityQueue<int> queue;
    reached.push_back({start, -1, 0, false});
    known[start].Index = 0;
    queue.Enqueue(0, 0);
    while (queue.Count() > 0)
    {
        const int at = queue.Dequeue();
        const CellMovementCost current = reached[static_cast<std::size_t>(at)];
        if (current.Done)
            continue;
        reached[static_cast<std::size_t>(at)].Done = true;
        for (const auto& neighbour : current.Cell->GetCachedNeighbours())
        {
            AHexagonCell* cell = neighbour.Get();
            if (!cell)
                continue;
            const auto [entry, isNew] = known.try_emplace(cell);
            KnownCell& to = entry->second;
            if (isNew)
            {
                to.MovableModifiers = cell->GetCellEntitiesOfType<ICellMovableModifier>();
                to.CanEnter =
                    (!onlyVisible || mover.IsCellVisible(*cell)) && CanEnter(*cell, mover, to.MovableModifiers);
            }
            if (!to.CanEnter || (to.Index >= 0 && reached[static_cast<std::size_t>(to.Index)].Done) ||
                !CanStep(*cell, *current.Cell, mover, to.MovableModifiers))
                continue;
            const int cost = current.CostSoFar + mover.GetMovementCost(*current.Cell, *cell, current.CostSoFar);
            if (cost > maxDistance)
                continue;
            if (stopAt(*cell, to.MovableModifiers))
                return reached;
            if (to.Index < 0)
            {
                to.Index = static_cast<int>(reached.size());
                reached.push_back({cell, at, cost, false});
            }
            else if (CellMovementCost& other = reached[static_cast<std::size_t>(to.Index)]; cost < other.CostSoFar)
                other = {cell, at, cost, false};
            else
                continue;
            queue.Enqueue(to.Index, cost);
        }
    }
    return reached;
}

} // namespace

bool CanEnter(const ABaseCell& cell, const ICellMovable& mover)
{
    return CanEnter(cell, mover, cell.GetCellEntitiesOfType<ICellMovableModifier>());
}

bool CanStep(const ABaseCell& cell, const ABaseCell& fromCell, const ICellMovable& mover)
{
    return CanStep(cell, fromCell, mover, cell.GetCellEntitiesOfType<ICellMovableModifier>());
}

void DijkstraPathfinding::FindAllPathsCachedUntilDistance(ABaseCell& originNode, const ICellMovable& movingObject,
                                                          int maxDistance, bool useVisibilityCheck,
                                                          CellPaths& dest) const
{
    const auto reached = Search(originNode, movingObject, maxDistance, useVisibilityCheck,
                                [](const ABaseCell&, const Modifiers&) { return false; });
    for (const CellMovementCost& each : reached)
    {
        if (!CanEndOn(*each.Cell, movingObject, each.Cell->GetCellEntitiesOfType<ICellMovableModifier>()))
            continue;
        std::vector<ABaseCell*> path;
        for (const CellMovementCost* at = &each; at->From >= 0; at = &reached[static_cast<std::size_t>(at->From)])
            path.push_back(at->Cell);
        dest.Add(*each.Cell, CellPath(&originNode, std::move(path), each.CostSoFar));
    }
}

bool DijkstraPathfinding::IsAnyPathAvailable(ABaseCell& originNode, const ICellMovable& movingObject,
                                             bool useVisibilityCheck) const
{
    bool found = false;
    if (movingObject.MovementPoints() > 0)
        Search(originNode, movingObject, movingObject.MovementPoints(), useVisibilityCheck,
               [&](const ABaseCell& cell, const Modifiers& modifiers)
               { return found = &cell != &originNode && CanEndOn(cell, movingObject, modifiers); });
    return found;
}

// --- Graphs ---

const std::vector<GraphEdges::Edge>& GraphEdges::GetNeigbours(const IGraphNode& node) const
{
    static const std::vector<Edge> None;
    const auto at = _edges.find(&node);
    return at == _edges.end() ? None : at->second;
}

std::vector<IGraphNode*> IPathfinding::Find(const GraphEdges& edges, const IGraphNode& originNode,
                                            const IGraphNode& destinationNode) const
{
    struct Step
    {
        const IGraphNode* From;
        IGraphNode* Node;
        int Cost;
    };
    std::unordered_map<const IGraphNode*, Step> steps;
    HeapPriorityQueue<const IGraphNode*> queue;
    steps[&originNode] = {nullptr, nullptr, 0};
    queue.Enqueue(&originNode, 0);
    while (queue.Count() > 0)
    {
        const IGraphNode* current = queue.Dequeue();
        if (current == &destinationNode)
            break;
        const int costSoFar = steps[current].Cost;
        for (const GraphEdges::Edge& edge : edges.GetNeigbours(*current))
        {
            const int cost = costSoFar + edge.Cost;
            const auto [known, isNew] = steps.try_emplace(edge.To);
            if (!isNew && cost >= known->second.Cost)
                continue;
            known->second = {current, edge.To, cost};
            queue.Enqueue(edge.To, cost + Heuristic(destinationNode, *edge.To));
        }
    }

    std::vector<IGraphNode*> path;
    if (!steps.contains(&destinationNode))
        return path;
    for (const IGraphNode* at = &destinationNode; at != &originNode; at = steps[at].From)
        path.push_back(steps[at].Node);
    return path;
}

} // namespace vexa
