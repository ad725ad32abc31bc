#include "hexmap/cells/Square.h"

#include <algorithm>
#include <cstdlib>

namespace vexa
{

int Square::GetDistance(const ABaseCell* other) const
{
    if (!other || !other->IsAlive())
        return FarthestDistance;
    const Position2D from = OffsetCoord(), to = other->OffsetCoord();
    return std::abs(from.x - to.x) + std::abs(from.y - to.y);
}

const std::vector<Square*>& Square::FindNeighbours(std::span<Square* const> cells)
{
    if (_neighbours)
        return *_neighbours;
    _neighbours.emplace();
    const Position2D here = OffsetCoord();
    for (const Position2D beside : {Position2D(here.x + 1, here.y), Position2D(here.x - 1, here.y),
                                    Position2D(here.x, here.y + 1), Position2D(here.x, here.y - 1)})
    {
        const auto at = std::ranges::find(cells, beside, [](const Square* cell) { return cell->OffsetCoord(); });
        if (at != cells.end())
            _neighbours->push_back(*at);
    }
    return *_neighbours;
}

} // namespace vexa
