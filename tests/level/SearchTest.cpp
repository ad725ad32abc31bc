#include "level/TestLevel.h"

#include "level/waves/ConvertSelectedCellsSAction.h"
#include "level/waves/PlayerMoveWave.h"

#include <gtest/gtest.h>

using namespace skarn;

namespace
{

TEST(Search, UncoversAsFarAsTheVisionReaches)
{
    const struct
    {
        VisionType Vision;
        const char* Map;
        const char* AtStart;
        const char* AfterTakingA;
    } cases[] = {
        {VisionType::radiusOne, "o@ a b a b", "# a . . .", "# # b . ."},
        {VisionType::radiusTwo, "o@ a b a b", "# a b . .", "# # b a ."},
        {VisionType::radiusThree, "o@ a b a b", "# a b a .", "# # b a ."},
        {VisionType::all, "o@ a b a b", "# a b a b", "# # b a b"},
        // A lake shows one step more than its shore, but not the far one.
        {VisionType::radiusOne, "o@ a ~ ~ ~ ~ a", "# a . . . . .", "# # ~ ~ . . ."},
        {VisionType::radiusOne, "o@ a ~ ~ a", "# a . . .", "# # ~ . ."},
    };
    for (const auto& expected : cases)
    {
        TestLevel level(expected.Map, {.Vision = expected.Vision});
        EXPECT_EQ(level.Draw(), expected.AtStart) << expected.Map;
        level.Play<ChangeBiomeSAction>(level.Biome('a'));
        EXPECT_EQ(level.Draw(), expected.AfterTakingA) << expected.Map;
        // What was won before it was seen stays when the map is shown anew.
        level.World->SetObserver(1);
        EXPECT_EQ(level.Draw(), expected.AfterTakingA) << expected.Map;
        EXPECT_EQ(level.Paid + 1, static_cast<int>(level.World->OwnedCells().size()));
    }
}

TEST(Search, TakesInItsOwnColourTooButOnlyAtItsHeight)
{
    TestLevel level("o@ a o A b a");
    level.Play<ChangeBiomeSAction>(level.Biome('a'));
    EXPECT_EQ(level.Draw(), "# # # A . .");
    level.Play<ChangeBiomeSAction>(level.Biome('a'));
    EXPECT_EQ(level.Paid, 2);
}

TEST(Search, WinsChosenCellsWhateverTheyAre)
{
    TestLevel level("o@ ~ B b a");
    level.Play<ConvertSelectedCellsSAction>(level.At(2, 0), SkarnCells{&level.At(1, 0), &level.At(2, 0)}, false);
    EXPECT_EQ(level.Draw(), "# ~ B . .");
    level.Play<ConvertSelectedCellsSAction>(level.At(2, 0), SkarnCells{&level.At(1, 0), &level.At(2, 0)}, true);
    EXPECT_EQ(level.Draw(), "# # # b .");
    EXPECT_EQ(level.At(2, 0).HeightLevel(), 0) << "new land joins the region's height";
    level.Play<ChangeBiomeSAction>(level.Biome('b'));
    EXPECT_FALSE(level.World->ConvertedAll()) << "water counts for nothing";
    level.Play<ChangeBiomeSAction>(level.Biome('a'));
    EXPECT_TRUE(level.World->ConvertedAll());
}

TEST(Moves, LiftTheWholeRegion)
{
    TestLevel level("o@ O a A");
    level.Play<ChangeHeightSAction>(1);
    EXPECT_EQ(level.Draw(), "# # a .");
    for (const int column : {0, 1})
        EXPECT_EQ(level.At(column, 0).GetTransform().Position().y, 2) << column;
    EXPECT_EQ(level.World->CurrentHeightLevel(), 1);
    level.Play<ChangeBiomeSAction>(level.Biome('a'));
    EXPECT_EQ(level.Paid, 1) << "the neighbour lies lower";
    level.Play<ChangeHeightSAction>(-1);
    level.Play<ChangeBiomeSAction>(level.Biome('a'));
    EXPECT_EQ(level.Draw(), "# # # A");
}

} // namespace
