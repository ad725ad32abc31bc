/*
 * Checks the geometry and the objects that stand for a level, without opening a display: heights
 * and vertex counts of merged meshes, rays from above, tree spacing, and pieces of single cells
 * that rise and sink. Tests that read merged meshes let frames pass first, so that the meshes are
 * built. Cell animations are queued on the level's sequencer and played out before their end state
 * is read.
 */
#include "graphics/SeenLevel.h"

#include "engine/graphics/MeshCollider.h"
#include "graphics/cells/CellShadowAction.h"
#include "graphics/cells/SkarnCellGraphics.h"
#include "graphics/effects/LightAnimation.h"
#include "graphics/objects/SkarnForestBiomeGraphic.h"

#include <gtest/gtest.h>

using namespace skarn;

namespace
{

// The cast is unchecked: it holds for a SeenLevel, whose Dress puts a SkarnWorldGraphics there,
// but not for a TestLevel with other looks.
SkarnWorldGraphics& LooksOf(const TestLevel& level)
{
    return static_cast<SkarnWorldGraphics&>(*level.Looks);
}

/// Of everything that a merger draws, in the world.
float HighestOf(const vexa::MeshMerger& merger)
{
    // Left as it is by a merger without meshes, so an empty one fails the height checks instead of
    // passing for land at 0.
    float highest = -100;
    for (const engine::MeshFilter* filter : merger.GetMergedMeshes())
        for (const glm::vec3& vertex : filter->SharedMesh->Vertices())
            highest = std::max(highest, filter->GetTransform().TransformPoint(vertex).y);
    return highest;
}

/// The player's land is drawn where the rules say it stands, also after it has moved.
TEST(WorldGraphicsTest, OwnedLandIsLifted)
{
    SeenLevel level("s h | O@ O");
    const SkarnWorldGraphics& looks = LooksOf(level);
    for (int frame = 0; frame < 5; ++frame)
        level.Frame();
    EXPECT_NEAR(HighestOf(*looks.OwnedTerrainMeshMerger), looks.HeightLevelIncrement(), 0.01f);
    level.World->SetCurrentHeightLevel(2);
    level.Frame();
    EXPECT_NEAR(HighestOf(*looks.OwnedTerrainMeshMerger), 2 * looks.HeightLevelIncrement(), 0.01f);
    EXPECT_FLOAT_EQ(looks.CurrentHeight(), 2 * looks.HeightLevelIncrement());
}

/// What a player does not see is not drawn, whoever looked before.
TEST(WorldGraphicsTest, ShowsWhatTheObserverSees)
{
    SeenLevel level("s h j c | s h j c | o@ h j c");
    SkarnWorldGraphics& looks = LooksOf(level);
    // Takes the number of vertices as a measure of how much land is drawn; the frames before the
    // count let a change of observer reach the meshes.
    const auto vertices = [&]
    {
        for (int frame = 0; frame < 5; ++frame)
            level.Frame();
        std::size_t count = 0;
        for (const engine::MeshFilter* filter : looks.TerrainMeshMerger->GetMergedMeshes())
            count += filter->SharedMesh->Vertices().size();
        return count;
    };
    const std::size_t seen = vertices();
    // Observer -1 gives more than twice the vertices, and observer 1 then gives the very same
    // number as at the start.
    looks.SetObserver(-1, true);
    EXPECT_GT(vertices(), 2 * seen);
    looks.SetObserver(1, true);
    EXPECT_EQ(vertices(), seen);
}

TEST(WorldGraphicsTest, TapsFindCells)
{
    SeenLevel level("s h | o@ J");
    level.Frame();
    for (int column = 0; column < 2; ++column)
    {
        const glm::vec3 middle = level.At(column, 0).GetTransform().Position();
        // Goes straight down from 50 above, and beside the middle by 1 and 2, so that the face of
        // the cell is tested and not just its centre.
        const auto hit = engine::RayCast({middle + glm::vec3(1, 50, 2), {0, -1, 0}});
        ASSERT_TRUE(hit);
        EXPECT_EQ(hit->Object->GetComponent<vexa::ITapHandler>(), &level.At(column, 0));
        EXPECT_NEAR(hit->Point.y, middle.y, 0.01f);
    }
}

TEST(WorldGraphicsTest, TreesKeepTheirDistance)
{
    engine::Random random(1);
    const auto trees = [&](int count, float radius) {
        return SkarnForestBiomeGraphic::GetRandomTrees(count, {1.2f, 2.4f}, radius, 0, 30, random);
    };
    EXPECT_EQ(trees(0, 0.5f).Count, 0);
    EXPECT_EQ(trees(4, 0.5f).Count, 4);
    // No room for five that are this large.
    const auto few = trees(5, 1.2f);
    EXPECT_LT(few.Count, 5);
    EXPECT_GT(few.Count, 0);
    // Compares the first tree with each other one: two trees of scale 1 would have to stand 2.4
    // apart, larger ones further.
    for (std::size_t i = 1; i < few.Positions.size(); ++i)
        EXPECT_GE(glm::distance(few.Positions[0], few.Positions[i]), 1.2f * (few.Scales[0].x + few.Scales[i].x));
}

/// A shadow that is called back while it still comes up goes down from where it is, and is gone.
TEST(WorldGraphicsTest, ShadowsTurnRound)
{
    SeenLevel level("s h | o@ j");
    auto& cell = static_cast<SkarnCellGraphics&>(level.At(0, 0).Looks());
    cell.InstantiateShadow();
    // A Ref, since it turns empty when the object is destroyed and can still be asked at the end.
    const engine::Ref<engine::SceneObject> shadow = cell.CellShadow;
    cell.AnimateShowCellShadow(level.Sequencer, 1, 0);
    for (int frame = 0; frame < 5; ++frame)
        level.Frame();
    const float height = shadow->GetTransform().LocalPosition().y;
    EXPECT_GT(height, -9);
    cell.AnimateHideCellShadow(level.Sequencer, 1, 0);
    // No frame has passed since the call, so this shows that hiding starts without a jump.
    EXPECT_EQ(shadow->GetTransform().LocalPosition().y, height);
    level.PlayOut();
    level.Frame();
    EXPECT_FALSE(shadow);
}

/// A cell with pieces of its own comes up by itself, in its own colours.
TEST(WorldGraphicsTest, SingleCellsRise)
{
    SeenLevel level("s h | o@ j");
    auto& cell = static_cast<SkarnCellGraphics&>(level.At(1, 1).Looks());
    cell.InstantiateTop();
    cell.InstantiateSides();
    ASSERT_TRUE(cell.Top && cell.Sides[0] && cell.Columns[0]);
    const glm::vec2 uv = cell.Top->GetComponent<engine::MeshFilter>()->SharedMesh->Uv()[0];
    EXPECT_GE(uv.x, level.Biome('h').TextureOffset().x);
    const float height = cell.Top->GetTransform().Position().y;
    cell.AnimateCellReveal(level.Sequencer, 1, 0);
    // The reveal puts the top more than 9 below its place at once, before a frame runs.
    EXPECT_LT(cell.Top->GetTransform().Position().y, height - 9);
    level.PlayOut();
    EXPECT_NEAR(cell.Top->GetTransform().Position().y, height, 0.01f);
    cell.DestroyTop();
    cell.DestroySides();
    EXPECT_FALSE(cell.Top || cell.Sides[0] || cell.Columns[0]);
}

TEST(WorldGraphicsTest, LightSwings)
{
    engine::Context::Reset();
    engine::SceneObject& rig = engine::SceneObject::Create("Rig");
    engine::SceneObject& sun = engine::SceneObject::Create("Sun", &rig);
    auto& light = rig.AddComponent<LightAnimation>();
    light.LightTransform = &sun.GetTransform();
    light.SetAnimating(true);
    engine::FrameLoop::Get().Run(0.5);
    // After 0.5 seconds the swing is at 50 + 40 * 0.479, about 69.2 degrees; its range is 10 to
    // 90.
    EXPECT_NEAR(rig.GetTransform().LocalEulerAngles().z, 50 + 40 * std::sin(0.5f), 0.01f);
    light.ToggleAnimation();
    // Switched off, both angles are at rest at once, with no frame between.
    EXPECT_NEAR(sun.GetTransform().LocalEulerAngles().x, 50, 0.01f);
    EXPECT_NEAR(rig.GetTransform().LocalEulerAngles().z, 0, 0.01f);
    engine::Context::Reset();
}

} // namespace
