#include "hexmap/paths/CellPath.h"

#include "hexmap/paths/Pathfinding.h"

#include <stdexcept>

namespace vexa
{

template <class Cost>
bool CellPath::Cut(int movementPoints, Cost cost, std::vector<ABaseCell*>& newPath, int& movementCost) const
{
    movementCost = 0;
    const ABaseCell* from = OriginCell;
    auto reached = Path.end();
    while (reached != Path.begin())
    {
        const ABaseCell* to = *std::prev(reached);
        const int step = cost(*from, *to, movementCost);
        if (movementCost + step > movementPoints)
            break;
        movementCost += step;
        from = to;
        --reached;
    }
    newPath.insert(newPath.end(), reached, Path.end());
    return reached != Path.end();
}

bool CellPath::GetFarthestOnRouteDestination(const ICellMovable& mover, std::vector<ABaseCell*>& newPath,
                                             int& movementCost) const
{
    return Cut(
        mover.MovementPoints(),
        [&](const ABaseCell& from, const ABaseCell& to, int spent) { return mover.GetMovementCost(from, to, spent); },
        newPath, movementCost);
}

bool CellPath::GetFarthestOnRouteDestination(int movementPoints, std::vector<ABaseCell*>& newPath,
                                             int& movementCost) const
{
    return Cut(
        movementPoints, [](const ABaseCell&, const ABaseCell& to, int) { return to.MovementCost(); }, newPath,
        movementCost);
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
