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

} // namespace
