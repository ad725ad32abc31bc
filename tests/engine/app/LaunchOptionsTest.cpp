/*
 * Parses argument lists as a command line would give them and checks the options that come out, or
 * the message of the exception for wrong ones. The messages are compared word for word, so a
 * change of their text has to be made here too.
 */
#include "engine/app/LaunchOptions.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

// Gives "" when Parse accepts the arguments. An exception of another type passes through and fails
// the test.
std::string ErrorOf(std::vector<const char*> arguments)
{
    try
    {
        LaunchOptions::Parse(arguments);
        return "";
    }
    catch (const std::invalid_argument& error)
    {
        return error.what();
    }
}

TEST(LaunchOptionsTest, ReadsWhatAReplayNeeds)
{
    const std::vector<const char*> arguments{"--offscreen",  "--frames", "90",    "--size",     "540x960",
                                             "--screenshot", "a.png",    "--tap", "270,900@30", "--tap",
                                             "1,2@3",        "--seed",   "-7",    "--insets",   "0,90,0,40"};
    const LaunchOptions options = LaunchOptions::Parse(arguments);
    EXPECT_TRUE(options.Offscreen);
    EXPECT_EQ(options.Frames, 90);
    EXPECT_EQ(options.Size, glm::ivec2(540, 960));
    EXPECT_EQ(options.Screenshot, "a.png");
    ASSERT_EQ(options.Taps.size(), 2u);
    EXPECT_EQ(options.Taps[0].Position, glm::vec2(270, 900));
    EXPECT_EQ(options.Taps[0].Frame, 30);
    EXPECT_EQ(options.Seed, -7);
    EXPECT_EQ(options.Insets, glm::vec4(0, 90, 0, 40));
}

TEST(LaunchOptionsTest, SaysWhatIsWrong)
{
    // "0x10" has the right shape but a width of 0, and "1,2@3x" is a whole tap with something
    // behind it; both must be refused.
    EXPECT_EQ(ErrorOf({"--size", "540"}), "--size wants WIDTHxHEIGHT in pixels, not \"540\"");
    EXPECT_EQ(ErrorOf({"--size", "0x10"}), "--size wants WIDTHxHEIGHT in pixels, not \"0x10\"");
    EXPECT_EQ(ErrorOf({"--tap", "1,2@3x"}), "--tap wants X,Y@FRAME, not \"1,2@3x\"");
    EXPECT_EQ(ErrorOf({"--frames"}), "--frames needs a value; --help lists the options");
    EXPECT_EQ(ErrorOf({"--fast"}), "Unknown option --fast; --help lists the options");
}

} // namespace
