#include "level/waves/CellsOnTheWay.h"

#include <algorithm>

namespace skarn
{

void CellsOnTheWay::Add(const SkarnCells& cells, const glm::vec2& center, float nearer)
{
    _cells.reserve(_cells.size() + cells.size());
    for (SkarnHexCell* cell : cells)
    {
        const glm::vec3 position = cell->GetTransform().Position();
        _cells.push_back({cell, glm::distance(center, {position.x, position.z}) - nearer});
    }
}

void CellsOnTheWay::Sort()
{
    std::ranges::stable_sort(_cells, {}, &Entry::Delay);
}

} // namespace skarn
