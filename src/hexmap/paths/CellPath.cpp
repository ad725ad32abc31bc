#include "hexmap/paths/CellPath.h"

#include "hexmap/paths/Pathfinding.h"

#include <stdexcept>

namespace vexa
{

bool CellPath::GetFarthestOnRouteDestination(const ICellMovable& mover, std::vector<ABaseCell*>& newPath,
                                             int& movementCost) const
{
    movementCost = 0;
    const ABaseCell* from = OriginCell;
    auto reached = Path.end();
    while (reached != Path.begin())
    {
        const ABaseCell* to = *std::prev(reached);
        const int cost = mover.GetMovementCost(*from, *to, movementCost);
        if (movementCost + cost > mover.MovementPoints())
            break;
        movementCost += cost;
        from = to;
        --reached;
    }
    newPath.insert(newPath.end(), reached, Path.end());
    return reached != Path.end();
}

void CellPaths::Add(ABaseCell& cell, CellPath path)
{
    if (!_index.emplace(&cell, _entries.size()).second)
        throw std::invalid_argument("There is a path to " + cell.OffsetCoord().ToString() + " already");
    _entries.push_back({&cell, std::move(path)});
}

const CellPath* CellPaths::Find(const ABaseCell* cell) const
{
    const auto at = _index.find(cell);
    return at == _index.end() ? nullptr : &_entries[at->second].Path;
}

void CellPaths::Clear()
{
    _entries.clear();
    _index.clear();
}

} // namespace vexa
