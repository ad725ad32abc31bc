#pragma once

#include "hexmap/cells/ABaseCell.h"
#include "hexmap/paths/CellPath.h"

namespace vexa
{

/// What moves over cells, and where it may go.
class ICellMovable
{
public:
    virtual ~ICellMovable() = default;
    virtual bool IsCellVisible(const ABaseCell& cell) const = 0;
    /// Its kind of ground.
    virtual bool IsCellAccessible(const ABaseCell& cell) const = 0;
    /// The way may end there.
    virtual bool IsCellMovableTo(const ABaseCell& cell) const = 0;
    /// The way may lead through there.
    virtual bool IsCellTraversable(const ABaseCell& cell, const ABaseCell& fromCell) const = 0;
    /// `currentCost` is what the way to `fromCell` costs.
    virtual int GetMovementCost(const ABaseCell& fromCell, const ABaseCell& toCell, int currentCost) const = 0;
    virtual int MovementPoints() const = 0;
};

enum class MoveEffect
{
    Unchanged = 0,
    Allowed = 1,
    Forbidden = 2
};

/// Something on a cell that overrules who may go there: one that forbids counts more than all that allow.
class ICellMovableModifier
{
public:
    virtual ~ICellMovableModifier() = default;
    virtual MoveEffect IsCellAccessible(const ICellMovable& cellMovable) const = 0;
    virtual MoveEffect IsCellMovableTo(const ICellMovable& cellMovable) const = 0;
    virtual MoveEffect IsCellTraversable(const ICellMovable& cellMovable, const ABaseCell& fromCell) const = 0;
};

/// Does it get onto this kind of ground, after what stands there has had its say?
bool CanEnter(const ABaseCell& cell, const ICellMovable& mover);
/// And from there?
bool CanStep(const ABaseCell& cell, const ABaseCell& fromCell, const ICellMovable& mover);

/// Places with what it costs to go from one to the next.
class GraphEdges
{
public:
    struct Edge
    {
        IGraphNode* To;
        int Cost;
    };

    void Add(const IGraphNode& from, IGraphNode& to, int cost) { _edges[&from].push_back({&to, cost}); }
    /// In the order of adding.
    const std::vector<Edge>& GetNeigbours(const IGraphNode& node) const;

private:
    std::unordered_map<const IGraphNode*, std::vector<Edge>> _edges;
};

/// Finds cheapest ways through a graph.
class IPathfinding
{
public:
    virtual ~IPathfinding() = default;

    /// The destination first, the origin not included; empty when there is no way, or none needed.
    template <class T>
    std::vector<T*> FindPath(const GraphEdges& edges, const T& originNode, const T& destinationNode) const
    {
        std::vector<T*> path;
        for (IGraphNode* node : Find(edges, originNode, destinationNode))
            path.push_back(static_cast<T*>(node));
        return path;
    }

protected:
    /// At the least, what the way between the two costs.
    virtual int Heuristic(const IGraphNode& a, const IGraphNode& b) const = 0;

private:
    std::vector<IGraphNode*> Find(const GraphEdges& edges, const IGraphNode& originNode,
                                  const IGraphNode& destinationNode) const;
};

/// Looks in all directions. Also answers for a whole map at once where something can go.
class DijkstraPathfinding : public IPathfinding
{
public:
    /// Adds a path to every cell on which the way may end within `maxDistance`, the origin included.
    void FindAllPathsCachedUntilDistance(ABaseCell& originNode, const ICellMovable& movingObject, int maxDistance,
                                         bool useVisibilityCheck, CellPaths& dest) const;
    /// Is there any cell but the origin that it can go to with its movement points?
    bool IsAnyPathAvailable(ABaseCell& originNode, const ICellMovable& movingObject, bool useVisibilityCheck) const;

protected:
    int Heuristic(const IGraphNode&, const IGraphNode&) const override { return 0; }
};

/// Looks towards the destination first.
class AStarPathfinding : public IPathfinding
{
protected:
    int Heuristic(const IGraphNode& a, const IGraphNode& b) const override { return a.GetDistance(b); }
};

} // namespace vexa
