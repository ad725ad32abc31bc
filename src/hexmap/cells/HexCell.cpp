#include "hexmap/cells/HexCell.h"

#include "core/AGame.h"
#include "engine/graphics/MeshCollider.h"

#include <cstdlib>
#include <stdexcept>
#include <unordered_map>

namespace vexa
{

Direction CellNeighbors::GetNeighborDirection(const ABaseCell* cell) const
{
    if (cell && cell->IsAlive())
        for (const Direction direction :
             {Direction::S, Direction::SW, Direction::NW, Direction::N, Direction::NE, Direction::SE})
            if ((*this)[direction] == cell)
                return direction;
    return Direction::Undefined;
}

// --- Hexagons ---

void AHexagonCell::InitializeData(std::shared_ptr<BaseCellPersistentData> data)
{
    ABaseCell::InitializeData(std::move(data));
    _cubeCoord = CubeCoordinates::FromOffsetCoords(OffsetCoord(), HexGridType);
}

void AHexagonCell::SetOffsetCoord(Position2D position)
{
    ABaseCell::SetOffsetCoord(position);
    _cubeCoord = CubeCoordinates::FromOffsetCoords(position, HexGridType);
}

int AHexagonCell::GetDistance(const ABaseCell* other) const
{
    const auto* hexagon = dynamic_cast<const AHexagonCell*>(other);
    if (!hexagon || !hexagon->IsAlive())
        return FarthestDistance;
    const CubeCoordinates& to = hexagon->_cubeCoord;
    return (std::abs(_cubeCoord.x - to.x) + std::abs(_cubeCoord.y - to.y) + std::abs(_cubeCoord.z - to.z)) / 2;
}

namespace
{

using CellsByPosition = std::unordered_map<std::uint64_t, AHexagonCell*>;

CellsByPosition ByPosition(std::span<AHexagonCell* const> cells)
{
    CellsByPosition byPosition;
    byPosition.reserve(cells.size());
    // Where two cells claim one place, the first has it.
    for (AHexagonCell* cell : cells)
        byPosition.emplace(PositionToLongHash(cell->OffsetCoord()), cell);
    return byPosition;
}

CellNeighbors NeighboursOf(const AHexagonCell& cell, const CellsByPosition& cells)
{
    CellNeighbors neighbors;
    for (int i = 0; i < DirectionCount; ++i)
    {
        const auto direction = static_cast<Direction>(i);
        const CubeCoordinates beside = cell.CubeCoord() + CubeCoordinates::GetBaseDirectionVector(direction);
        const auto at = cells.find(PositionToLongHash(beside.ToOffsetCoord(cell.HexGridType)));
        neighbors[direction] = at == cells.end() ? nullptr : at->second;
    }
    return neighbors;
}

} // namespace

CellNeighbors AHexagonCell::FindNeighbours(std::span<AHexagonCell* const> cells) const
{
    return NeighboursOf(*this, ByPosition(cells));
}

const CellNeighbors& AHexagonCell::CacheNeighbours(std::span<AHexagonCell* const> cells)
{
    return _neighbors = FindNeighbours(cells);
}

void AHexagonCell::FindAllNeighbors(std::span<AHexagonCell* const> cells)
{
    if (cells.empty())
        throw std::invalid_argument("There are no cells to link");
    const CellsByPosition byPosition = ByPosition(cells);
    for (AHexagonCell* cell : cells)
        cell->_neighbors = NeighboursOf(*cell, byPosition);
}

void AHexagonCell::OnDestroyed()
{
    _neighbors.ClearNeighbors();
    ABaseCell::OnDestroyed();
}

// --- Cells of the hex game ---

void HexCell::SetIsShadow(bool shadow)
{
    if (_isShadow != shadow)
        SetShadowState(shadow, true);
}

void HexCell::SetShadowState(bool shadow, bool notify)
{
    _isShadow = shadow;
    if (!notify)
        return;
    OnShadowChange();
    OnShadowChangeEvent.Dispatch(*this);
}

void HexCell::ClearRevealedAndShadowState()
{
    _isShadow = false;
    SetRevealedState(false, false);
}

void HexCell::SetRevealedState(bool revealed, bool notify)
{
    if (auto* collider = GetSceneObject().GetComponent<engine::MeshCollider>())
        collider->Lift = revealed ? 0 : -GetTransform().LocalPosition().y;
    AHexagonCell::SetRevealedState(revealed, notify);
}

void HexCell::OnTap(const glm::vec2& screenPosition, const engine::RayHit& hit)
{
    AHexagonCell::OnTap(screenPosition, hit);
    if (IsRevealed())
        return;
    if (auto* bus = AGame::Service<IMapEventAggregator>())
        bus->Trigger(DeselectAllEvent());
}

glm::vec3 HexCell::GetCellDimensions() const
{
    const auto* collider = GetSceneObject().GetComponent<engine::MeshCollider>();
    if (!collider)
        return glm::vec3(0);
    const engine::Bounds bounds = collider->WorldBounds();
    return bounds.Max - bounds.Min;
}

void HexCell::MarkAsReachable()
{
    if (Graphics && IsRevealed())
        Graphics->MarkAsReachable();
}

void HexCell::MarkAsPath()
{
    if (Graphics)
        Graphics->MarkAsPath();
}

void HexCell::MarkAsHighlighted()
{
    if (Graphics)
        Graphics->MarkAsHighlighted();
}

void HexCell::MarkAsSelected()
{
    if (Graphics)
        Graphics->MarkAsSelected();
}

void HexCell::UnMark()
{
    if (Graphics)
        Graphics->UnMark();
}

void HexCell::OnDestroyed()
{
    OnShadowChangeEvent.Clear();
    AHexagonCell::OnDestroyed();
}

} // namespace vexa
