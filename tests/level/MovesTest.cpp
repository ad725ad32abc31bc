#include "level/TestLevel.h"

#include "level/waves/PlayerMoveWave.h"

#include <gtest/gtest.h>

using namespace skarn;

namespace
{

TEST(Moves, WinALevel)
{
    TestLevel level("a  a b |"
                    "o@ ~ a");
    EXPECT_EQ(level.Draw(), "a . . | # ~ .");
    level.Play<ChangeBiomeSAction>(level.Biome('a'));
    EXPECT_EQ(level.Draw(), "# # b | # ~ .");
    EXPECT_EQ(level.Paid, 2);
    level.Play<ChangeBiomeSAction>(level.Biome('b'));
    EXPECT_FALSE(level.World->ConvertedAll());
    level.Play<ChangeBiomeSAction>(level.Biome('a'));
    EXPECT_TRUE(level.World->ConvertedAll());
    EXPECT_EQ(level.Paid, 4);
}

TEST(Moves, EndWithTheirLevel)
{
    for (const int frames : {1, 2, 3, 20})
    {
        TestLevel level("o@ a b");
        level.Sequencer.AppendMapEvent(std::make_shared<ChangeBiomeSAction>(*level.World, level.Biome('a')));
        for (int i = 0; i < frames; ++i)
            level.Frame();
    }
}

} // namespace
