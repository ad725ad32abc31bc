#pragma once

#include "engine/base/Described.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/Component.h"
#include "engine/ui/Layouts.h"

namespace engine
{

/// Places the children of its object. Inactive ones, and those that ignore layouts, are left out.
class LayoutGroup : public Component, public ILayoutElement, public ILayoutController
{
public:
    /// Free room at the four sides.
    const Borders& Padding() const { return _padding; }
    void SetPadding(const Borders& padding);
    /// Between two neighbours.
    const glm::vec2& Spacing() const { return _spacing; }
    void SetSpacing(const glm::vec2& spacing);
    /// Where the children lie when there is room left: (0, 0) is the lower left corner, (1, 1) the upper right.
    const glm::vec2& Alignment() const { return _alignment; }
    void SetAlignment(const glm::vec2& alignment);

    static void Describe(TypeDescription<LayoutGroup>& type);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

    void Changed();
    RectTransform& Area() const;
    std::vector<RectTransform*> Members() const;
    float PaddingAlong(int axis) const;
    /// The room inside the padding.
    float RoomAlong(int axis) const { return std::max(Area().Size()[axis] - PaddingAlong(axis), 0.0f); }
    /// `start` counts from the left or from the top, inside the padding.
    void Place(RectTransform& member, int axis, float start, float size) const;
    /// How far the first child is from the left or from the top, when so much room is left.
    float AlignedStart(int axis, float left) const { return left * (axis == 0 ? _alignment.x : 1 - _alignment.y); }

    Borders _padding;
    glm::vec2 _spacing{0};
    glm::vec2 _alignment{0, 1};
};

/// Children in a row or in a column.
class LinearLayout : public LayoutGroup
{
public:
    /// Whether the children get the width and height that they want; else they keep theirs.
    bool SetsWidths() const { return _setsSize[0]; }
    void SetSetsWidths(bool sets);
    bool SetsHeights() const { return _setsSize[1]; }
    void SetSetsHeights(bool sets);
    /// Whether they share the room that is left over, also those that ask for none of it.
    bool FillsWidth() const { return _fills[0]; }
    void SetFillsWidth(bool fills);
    bool FillsHeight() const { return _fills[1]; }
    void SetFillsHeight(bool fills);

    LayoutSizes SizesAlong(int axis) const override;
    void Arrange(int axis) override;

    static void Describe(TypeDescription<LinearLayout>& type);

protected:
    explicit LinearLayout(int along) : _along(along) {}

private:
    LayoutSizes SizesOf(const RectTransform& member, int axis) const;
    void ArrangeAlong(const std::vector<RectTransform*>& members);

    int _along;
    bool _setsSize[2] = {false, false};
    bool _fills[2] = {false, false};
};

class RowLayout : public LinearLayout
{
public:
    RowLayout() : LinearLayout(0) {}
};

class ColumnLayout : public LinearLayout
{
public:
    ColumnLayout() : LinearLayout(1) {}
};

/// Children in cells of one size, row by row from the upper left.
class GridLayout : public LayoutGroup
{
public:
    const glm::vec2& CellSize() const { return _cellSize; }
    void SetCellSize(const glm::vec2& size);
    /// 0 for as many as there is room for.
    int Columns() const { return _columns; }
    void SetColumns(int columns);

    LayoutSizes SizesAlong(int axis) const override;
    void Arrange(int axis) override;

    static void Describe(TypeDescription<GridLayout>& type);

private:
    int ColumnsFor(float room, std::size_t members) const;

    glm::vec2 _cellSize{100};
    int _columns = 0;
};

/// Gives its object the size that its content wants.
class ContentFitter : public Component, public ILayoutController
{
public:
    bool FitsWidth() const { return _fits[0]; }
    void SetFitsWidth(bool fits);
    bool FitsHeight() const { return _fits[1]; }
    void SetFitsHeight(bool fits);

    void Arrange(int axis) override;
    bool SetsOwnSize() const override { return true; }

    static void Describe(TypeDescription<ContentFitter>& type);

private:
    void OnEnabled() override;
    void OnDisabled() override;

    bool _fits[2] = {false, false};
};

} // namespace engine
