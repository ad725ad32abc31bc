#include "hexmap/paths/CellPath.h"

#include "hexmap/cells/ABaseCell.h"

#include <stdexcept>

namespace vexa
{

bool CellPath::GetFarthestOnRouteDestination(int movementPoints, std::vector<ABaseCell*>& newPath,
                                             int& movementCost) const
{
    movementCost = 0;
    auto reached = Path.end();
    while (reached != Path.begin())
    {
        const int cost = (*std::prev(reached))->MovementCost();
        if (movementCost + cost > movementPoints)
            break;
        movementCost += cost;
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
