/*
 * Puts the direct children that are not ignored on a grid, in the order of Children(), and sets
 * their z to 0.
 */
#include "effects/scaling/AlignHelper.h"

#include "engine/describe/TypeDescription.h"

#include <algorithm>

namespace pellmore
{

void AlignHelper::RefreshPosition()
{
    std::vector<engine::SceneObject*> items;
    for (const auto& child : GetSceneObject().Children())
        if (std::ranges::find(IgnoreListTransforms, child.get()) == IgnoreListTransforms.end())
            items.push_back(child.get());

    // At least 1, because the loop divides by inRow.
    const int count = static_cast<int>(items.size()), inRow = std::max(ItemsWidth, 1);
    // Five items, three in a row and SpaceWidth 2 give left = -2, so x runs -2, 0, 2. A shorter
    // last row starts at the same left edge.
    const float left = CenterX ? -0.5f * SpaceWidth * static_cast<float>(std::min(inRow, count) - 1) : 0;
    for (int i = 0; i < count; ++i)
    {
        // Whole-number division gives the row: with three in a row, item 4 stands in column 1, row
        // 1.
        const glm::vec2 place(i % inRow, i / inRow);
        items[static_cast<std::size_t>(i)]->GetTransform().SetLocalPosition(
            {left + StartX + SpaceWidth * place.x, StartY + SpaceHeight * place.y, 0});
    }
}

void AlignHelper::Describe(engine::TypeDescription<AlignHelper>& type)
{
    type.Field("IgnoreListTransforms", &AlignHelper::IgnoreListTransforms);
    type.Field("ItemsWidth", &AlignHelper::ItemsWidth);
    type.Field("SpaceWidth", &AlignHelper::SpaceWidth);
    type.Field("SpaceHeight", &AlignHelper::SpaceHeight);
    type.Field("StartX", &AlignHelper::StartX);
    type.Field("StartY", &AlignHelper::StartY);
    type.Field("CenterX", &AlignHelper::CenterX);
    type.Method("RefreshPosition", &AlignHelper::RefreshPosition);
}

} // namespace pellmore
