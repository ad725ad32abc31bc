#include "engine/app/Program.h"
#include "engine/base/Files.h"
#include "engine/base/TemporaryFolder.h"
#include "skarn/GameContent.h"

#include <gtest/gtest.h>
#include <vector>

namespace
{

int Play(std::vector<const char*> arguments)
{
    engine::ProgramSetup setup;
    setup.Title = "Skarn";
    setup.FirstScene = "Start";
    setup.Prepare = &skarn::OpenGameContent;
    return engine::RunProgram(arguments, setup);
}

TEST(ProgramTest, TheSameCommandGivesTheSamePicture)
{
    std::string pictures[2];
    for (std::string& picture : pictures)
    {
        const engine::TemporaryFolder folder;
        const std::string file = folder.Path() / "program.png";
        ASSERT_EQ(Play({"--offscreen", "--frames", "90", "--size", "180x390", "--tap", "90,345@60", "--screenshot",
                        file.c_str()}),
                  0);
        picture = engine::ReadFile(file).value();
    }
    EXPECT_FALSE(pictures[0].empty());
    EXPECT_TRUE(pictures[0] == pictures[1]);
    EXPECT_EQ(Play({"--fast"}), 2);
}

} // namespace
