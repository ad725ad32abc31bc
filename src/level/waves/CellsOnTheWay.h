#pragma once

#include "level/world/SkarnHexCell.h"

namespace skarn
{

/// Cells in the order in which a ring reaches them. Each one is passed once.
class CellsOnTheWay
{
public:
    /// Distances are on the ground, from `center`, which is x and z in the world.
    void Add(const SkarnCells& cells, const glm::vec2& center, float nearer = 0);
    /// Once all are there.
    void Sort();

    /// Those that lie within the radius and were not passed before.
    template <class Call>
    void Pass(float radius, Call call)
    {
        while (_next < _cells.size() && _cells[_next].Delay < radius)
            call(*_cells[_next++].Cell);
    }
    template <class Call>
    void PassRest(Call call)
    {
        while (_next < _cells.size())
            call(*_cells[_next++].Cell);
    }
    float Farthest() const { return _cells.empty() ? 0 : _cells.back().Delay; }
    /// From the nearest to the farthest.
    float Span() const { return _cells.empty() ? 0 : _cells.back().Delay - _cells.front().Delay; }

private:
    struct Entry
    {
        SkarnHexCell* Cell;
        float Delay;
    };
    std::vector<Entry> _cells;
    std::size_t _next = 0;
};

} // namespace skarn
