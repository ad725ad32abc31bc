#pragma once

#include "hexmap/cells/ABaseCell.h"

#include <array>

namespace vexa
{

class AHexagonCell;
class ISequencer;

/// The six cells around one, by direction; null at the edge of the map.
class CellNeighbors
{
public:
    engine::Ref<AHexagonCell>& operator[](Direction direction)
    {
        return _cells.at(static_cast<std::size_t>(direction));
    }
    AHexagonCell* operator[](Direction direction) const { return _cells.at(static_cast<std::size_t>(direction)).Get(); }
    auto begin() const { return _cells.begin(); }
    auto end() const { return _cells.end(); }

    void ClearNeighbors() { _cells.fill(nullptr); }
    /// Undefined when the cell is no neighbour.
    Direction GetNeighborDirection(const ABaseCell* cell) const;

private:
    std::array<engine::Ref<AHexagonCell>, DirectionCount> _cells;
};

/// A cell with six sides.
class AHexagonCell : public ABaseCell
{
public:
    /// How the map's columns are shifted; set before the record is.
    vexa::HexGridType HexGridType = vexa::HexGridType::even_q;

    const CubeCoordinates& CubeCoord() const { return _cubeCoord; }
    void SetOffsetCoord(Position2D position) override;
    void InitializeData(std::shared_ptr<BaseCellPersistentData> data) override;

    using ABaseCell::GetDistance;
    int GetDistance(const ABaseCell* other) const override;

    /// The neighbours among these cells; the second form remembers them.
    CellNeighbors FindNeighbours(std::span<AHexagonCell* const> cells) const;
    const CellNeighbors& CacheNeighbours(std::span<AHexagonCell* const> cells);
    /// Links all cells of a map with each other.
    static void FindAllNeighbors(std::span<AHexagonCell* const> cells);
    template <std::derived_from<AHexagonCell> T>
    static void FindAllNeighbors(const std::vector<T*>& cells)
    {
        const std::vector<AHexagonCell*> all(cells.begin(), cells.end());
        FindAllNeighbors(std::span(all));
    }
    /// As they were last linked or remembered.
    const CellNeighbors& Neighbors() const { return _neighbors; }
    const CellNeighbors& GetCachedNeighbours() const { return _neighbors; }
    Direction GetNeighborDirection(const ABaseCell* cell) const { return _neighbors.GetNeighborDirection(cell); }

protected:
    void OnDestroyed() override;

private:
    CubeCoordinates _cubeCoord;
    CellNeighbors _neighbors;
};

/// How a cell is drawn. The world's graphics supply it.
class AHexCellGraphic : public engine::Component
{
public:
    /// While it rises.
    bool IsAnimatingReveal = false;

    /// At rest: nothing about the cell moves.
    bool IsStatic() const { return _isStatic; }
    void SetIsStatic(bool isStatic)
    {
        if (_isStatic != isStatic)
            SetStaticState(isStatic, true);
    }
    void SetStaticState(bool state, bool update)
    {
        _isStatic = state;
        if (update)
            UpdateState(false);
    }

    virtual void UpdateState(bool forceUpdate) = 0;
    virtual void MarkAsReachable() = 0;
    virtual void MarkAsPath() = 0;
    virtual void MarkAsHighlighted() = 0;
    virtual void MarkAsSelected() = 0;
    virtual void UnMark() = 0;

private:
    bool _isStatic = false;
};

/// A cell of the hex game: with a look, and with a shadow while it lies just beyond what the player sees.
class HexCell : public AHexagonCell
{
public:
    engine::Ref<AHexCellGraphic> Graphics;
    engine::Event<HexCell&> OnShadowChangeEvent;

    bool IsShadow() const { return _isShadow; }
    void SetIsShadow(bool shadow);
    void SetShadowState(bool shadow, bool notify);
    /// Neither seen nor a shadow, without a word to anybody.
    void ClearRevealedAndShadowState();

    /// What is hidden lies on the ground for fingers as for the eye: its height would keep taps from the land behind it.
    void SetRevealedState(bool revealed, bool notify) override;
    /// A tap on a cell that is not revealed takes back the selection.
    void OnTap(const glm::vec2& screenPosition, const engine::RayHit& hit) override;
    glm::vec3 GetCellDimensions() const override;
    void MarkAsReachable() override;
    void MarkAsPath() override;
    void MarkAsHighlighted() override;
    void MarkAsSelected() override;
    void UnMark() override;

protected:
    virtual void OnShadowChange() {}
    void OnDestroyed() override;

private:
    bool _isShadow = false;
};

} // namespace vexa
