#pragma once

#include <cstddef>
#include <unordered_map>
#include <vector>

namespace vexa
{

class ABaseCell;
class ICellMovable;

/// A way over the map and what it costs.
class CellPath
{
public:
    CellPath() = default;
    CellPath(ABaseCell* originCell, std::vector<ABaseCell*> path, int movementCost)
        : OriginCell(originCell), MovementCost(movementCost), Path(std::move(path))
    {
    }

    ABaseCell* OriginCell = nullptr;
    int MovementCost = 0;
    /// Backwards: the destination comes first, the step next to the origin last. The origin is not in it.
    std::vector<ABaseCell*> Path;

    /// Null for the way from the origin to itself.
    ABaseCell* DestinationCell() const { return Path.empty() ? nullptr : Path.front(); }
    /// How far it takes the mover now: adds that part of the path to `newPath`. False when not even a step does.
    bool GetFarthestOnRouteDestination(const ICellMovable& mover, std::vector<ABaseCell*>& newPath,
                                       int& movementCost) const;
    /// The same for whoever pays what the cells cost.
    bool GetFarthestOnRouteDestination(int movementPoints, std::vector<ABaseCell*>& newPath, int& movementCost) const;

    /// Paths are the same when they lead to the same cell, and the cheaper one is the lesser.
    bool operator==(const CellPath& other) const { return DestinationCell() == other.DestinationCell(); }
    int CompareTo(const CellPath& other) const
    {
        return (MovementCost > other.MovementCost) - (MovementCost < other.MovementCost);
    }

private:
    template <class Cost>
    bool Cut(int movementPoints, Cost cost, std::vector<ABaseCell*>& newPath, int& movementCost) const;
};

/// Paths by the cell that they lead to, in the order of adding.
class CellPaths
{
public:
    struct Entry
    {
        ABaseCell* Cell;
        CellPath Path;
    };

    /// Throws when there is a path to this cell already.
    void Add(ABaseCell& cell, CellPath path);
    const CellPath* Find(const ABaseCell* cell) const;
    void Clear();

    std::size_t Count() const { return _entries.size(); }
    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }

private:
    std::vector<Entry> _entries;
    std::unordered_map<const ABaseCell*, std::size_t> _index;
};

} // namespace vexa
