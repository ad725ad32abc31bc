/*
 * Works out what size a row, a column, a grid or a fitted object wants, and writes positions and
 * sizes into rectangles. Setters only store a value and mark the layout around the object; the
 * work is done in SizesAlong, which gathers wishes, and in Arrange, which hands out the room, both
 * for one axis at a time. In the groups both start from Members, so they count the same children
 * in the same order, and Arrange writes through Place. The rows of a grid depend on its current
 * width, so axis 0 has to be settled before axis 1.
 */
#include "engine/ui/layout/LayoutGroup.h"

#include "engine/object/SceneObject.h"
#include "engine/ui/layout/LayoutElement.h"

#include <algorithm>
#include <cmath>

namespace engine
{

void LayoutGroup::SetPadding(const Borders& padding)
{
    _padding = padding;
    Changed();
}

void LayoutGroup::SetSpacing(const glm::vec2& spacing)
{
    _spacing = spacing;
    Changed();
}

void LayoutGroup::SetAlignment(const glm::vec2& alignment)
{
    _alignment = alignment;
    Changed();
}

void LayoutGroup::OnEnabled()
{
    // Paired with the -1 in OnDisabled; a change to one needs the same change in the other, or the
    // count on the rectangle drifts.
    Area().CountArranger(1);
    Changed();
}

void LayoutGroup::OnDisabled()
{
    Changed();
    Area().CountArranger(-1);
}

void LayoutGroup::Changed()
{
    Layouts::MarkAround(GetSceneObject());
}

RectTransform& LayoutGroup::Area() const
{
    return RectTransform::On(GetSceneObject());
}

std::vector<RectTransform*> LayoutGroup::Members() const
{
    std::vector<RectTransform*> members;
    for (std::size_t i = 0; i < GetSceneObject().ChildCount(); ++i)
    {
        const SceneObject& child = GetSceneObject().Child(i);
        auto* area = dynamic_cast<RectTransform*>(&child.GetTransform());
        if (!area || !child.ActiveSelf() || !child.IsAlive())
            continue;
        // Only an enabled element can take its child out of the layout; once it is disabled, the
        // child counts again.
        const auto* element = child.GetComponent<LayoutElement>();
        if (!element || !element->Enabled() || !element->IgnoresLayout())
            members.push_back(area);
    }
    return members;
}

float LayoutGroup::PaddingAlong(int axis) const
{
    return axis == 0 ? _padding.Left + _padding.Right : _padding.Top + _padding.Bottom;
}

// Pins both anchors to the left or top edge, so the size delta is the size itself and the position
// is the way from that edge to the pivot. With padding 10, start 20, size 100 and pivot 0.5, x
// becomes 80 and y becomes -80, as y grows upwards. The values of the other axis are read and
// written back unchanged, so the two axes can be placed one after the other.
void LayoutGroup::Place(RectTransform& member, int axis, float start, float size) const
{
    glm::vec2 anchorMin = member.AnchorMin(), anchorMax = member.AnchorMax(), delta = member.SizeDelta();
    glm::vec2 position = member.AnchoredPosition();
    anchorMin[axis] = anchorMax[axis] = axis == 0 ? 0.0f : 1.0f;
    delta[axis] = size;
    position[axis] = axis == 0 ? _padding.Left + start + size * member.Pivot().x
                               : -(_padding.Top + start) - size * (1 - member.Pivot().y);
    member.SetAnchors(anchorMin, anchorMax);
    member.SetSizeDelta(delta);
    member.SetAnchoredPosition(position);
}

// --- Rows and columns ---

void LinearLayout::SetSetsWidths(bool sets)
{
    _setsSize[0] = sets;
    Changed();
}

void LinearLayout::SetSetsHeights(bool sets)
{
    _setsSize[1] = sets;
    Changed();
}

void LinearLayout::SetFillsWidth(bool fills)
{
    _fills[0] = fills;
    Changed();
}

void LinearLayout::SetFillsHeight(bool fills)
{
    _fills[1] = fills;
    Changed();
}

LayoutSizes LinearLayout::SizesOf(const RectTransform& member, int axis) const
{
    // A child whose size is not set reports its present size as both minimum and preferred, with
    // no flexible part. It therefore neither shrinks nor grows, and filling has no effect on it.
    if (!_setsSize[axis])
    {
        const float size = member.Size()[axis];
        return {size, size, 0};
    }
    LayoutSizes sizes = Layouts::SizesOf(member, axis);
    // Raises only those below 1: a child that asks for 0 gets a share, one that asks for 3 keeps
    // its 3.
    if (_fills[axis])
        sizes.Flexible = std::max(sizes.Flexible, 1.0f);
    return sizes;
}

// Along the layout the wishes add up, across it the largest one counts. A row with children 50 and
// 70 wide, spacing 10 and padding 5 at each side wants 140; if they are 20 and 30 high, it wants
// 30 plus its vertical padding.
LayoutSizes LinearLayout::SizesAlong(int axis) const
{
    LayoutSizes all{0, 0, 0};
    const std::vector<RectTransform*> members = Members();
    for (const RectTransform* member : members)
    {
        const LayoutSizes own = SizesOf(*member, axis);
        const auto add = [&](float& sum, float value) { sum = axis == _along ? sum + value : std::max(sum, value); };
        add(all.Min, own.Min);
        add(all.Preferred, own.Preferred);
        add(all.Flexible, own.Flexible);
    }
    // The check for no members comes first because size() is unsigned, and 0 - 1 would wrap to a
    // huge number of gaps.
    const float gaps = axis == _along && !members.empty() ? _spacing[axis] * static_cast<float>(members.size() - 1) : 0;
    all.Min += gaps + PaddingAlong(axis);
    all.Preferred += gaps + PaddingAlong(axis);
    return all;
}

void LinearLayout::Arrange(int axis)
{
    const std::vector<RectTransform*> members = Members();
    if (axis == _along)
    {
        ArrangeAlong(members);
        return;
    }
    const float room = RoomAlong(axis);
    for (RectTransform* member : members)
    {
        const LayoutSizes sizes = SizesOf(*member, axis);
        float size = sizes.Preferred;
        // A flexible child takes the whole room, others stop at their preferred size: with minimum
        // 20 and room 80, a preferred 100 gives 80 and a preferred 50 gives 50. Neither goes below
        // the minimum, even if it then sticks out.
        if (_setsSize[axis])
            size = sizes.Flexible > 0 ? std::max(room, sizes.Min) : std::clamp(room, sizes.Min, sizes.Preferred);
        Place(*member, axis, AlignedStart(axis, room - size), size);
    }
}

// Starts all children at their preferred size, then either shrinks them towards their minimum or
// shares out what is left. The sums have to be complete before the first child is placed, since
// each share depends on them.
void LinearLayout::ArrangeAlong(const std::vector<RectTransform*>& members)
{
    const int axis = _along;
    LayoutSizes all{0, 0, 0};
    std::vector<LayoutSizes> wanted;
    for (const RectTransform* member : members)
    {
        const LayoutSizes& own = wanted.emplace_back(SizesOf(*member, axis));
        all.Min += own.Min;
        all.Preferred += own.Preferred;
        all.Flexible += own.Flexible;
    }
    const float gaps = members.empty() ? 0 : _spacing[axis] * static_cast<float>(members.size() - 1);
    const float left = RoomAlong(axis) - gaps - all.Preferred;
    // Too little room: all give up the same share of what they can spare.
    const float spare = all.Preferred - all.Min;
    // With preferred sizes 100 and 60, minimums 50 and 40 and room for 125, 35 of the 70 to spare
    // are missing, so each gives up half and they become 75 and 50. The cap at 1 keeps them at
    // their minimum when even that does not fit; the row then runs over its far end.
    const float given = left < 0 && spare > 0 ? std::min(-left / spare, 1.0f) : 0;
    // Flexible children use up all that is left, so alignment matters only without them.
    float start = all.Flexible > 0 && left > 0 ? 0 : AlignedStart(axis, std::max(left, 0.0f));
    for (std::size_t i = 0; i < members.size(); ++i)
    {
        float size = glm::mix(wanted[i].Preferred, wanted[i].Min, given);
        // With 90 left and flexible parts 1 and 2, the children grow by 30 and 60.
        if (all.Flexible > 0 && left > 0)
            size += left * wanted[i].Flexible / all.Flexible;
        Place(*members[i], axis, start, size);
        start += size + _spacing[axis];
    }
}

// --- Grids ---

void GridLayout::SetCellSize(const glm::vec2& size)
{
    _cellSize = size;
    Changed();
}

void GridLayout::SetColumns(int columns)
{
    _columns = columns;
    Changed();
}

// Columns need one gap fewer than their number, so one spacing is added to the room before
// dividing: room 320, cells of 100 and spacing 10 give 330 / 110 = 3. The 0.01 keeps a rounding
// error from losing a column that just fits. The automatic result is at least 1, even without
// members, because callers divide by it.
int GridLayout::ColumnsFor(float room, std::size_t members) const
{
    if (_columns > 0)
        return _columns;
    const float step = _cellSize.x + _spacing.x;
    const int fitting = step > 0 ? static_cast<int>((room + _spacing.x + 0.01f) / step) : 1;
    return std::clamp(fitting, 1, std::max(static_cast<int>(members), 1));
}

LayoutSizes GridLayout::SizesAlong(int axis) const
{
    const std::size_t count = Members().size();
    int cells = ColumnsFor(RoomAlong(0), count);
    if (axis == 0)
        // As wide as it is told to be, but never narrower than a cell.
        cells = _columns > 0 ? std::min(_columns, static_cast<int>(count)) : cells;
    else
        cells = (static_cast<int>(count) + cells - 1) / cells;
    const float size = cells > 0 ? static_cast<float>(cells) * (_cellSize[axis] + _spacing[axis]) - _spacing[axis] : 0;
    // With automatic columns the minimum width is a single cell, which lets the grid be squeezed
    // into fewer columns, while the preferred width follows from its current width.
    return {axis == 0 && _columns == 0 ? _cellSize.x + PaddingAlong(0) : size + PaddingAlong(axis),
            size + PaddingAlong(axis), 0};
}

void GridLayout::Arrange(int axis)
{
    const std::vector<RectTransform*> members = Members();
    const int columns = ColumnsFor(RoomAlong(0), members.size());
    const int count = static_cast<int>(members.size());
    const int cells = axis == 0 ? std::min(columns, count) : (count + columns - 1) / columns;
    const float step = _cellSize[axis] + _spacing[axis];
    // Aligns the block of cells as a whole, so a last row that is not full still begins below the
    // first column.
    const float start = AlignedStart(axis, RoomAlong(axis) - (static_cast<float>(cells) * step - _spacing[axis]));
    // In 3 columns the member with index 4 lands in column 1 of row 1.
    for (int i = 0; i < count; ++i)
        Place(*members[static_cast<std::size_t>(i)], axis,
              start + static_cast<float>(axis == 0 ? i % columns : i / columns) * step, _cellSize[axis]);
}

// --- Fitting ---

void ContentFitter::SetFitsWidth(bool fits)
{
    _fits[0] = fits;
    Layouts::MarkAround(GetSceneObject());
}

void ContentFitter::SetFitsHeight(bool fits)
{
    _fits[1] = fits;
    Layouts::MarkAround(GetSceneObject());
}

void ContentFitter::OnEnabled()
{
    RectTransform::On(GetSceneObject()).CountFitter(1);
    Layouts::MarkAround(GetSceneObject());
}

void ContentFitter::OnDisabled()
{
    RectTransform::On(GetSceneObject()).CountFitter(-1);
}

// Changes only an axis that is switched on; the other one keeps the size it has now.
void ContentFitter::Arrange(int axis)
{
    if (!_fits[axis])
        return;
    RectTransform& area = RectTransform::On(GetSceneObject());
    glm::vec2 size = area.Size();
    size[axis] = Layouts::SizesOf(area, axis).Preferred;
    area.SetSize(size);
}

} // namespace engine
