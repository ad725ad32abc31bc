#include "core/AGame.h"
#include "engine/base/Files.h"
#include "progress/GlobalData.h"
#include "support/SaveFolder.h"
#include "support/StartGame.h"
#include "view/screens/ScreenManager.h"

#include <gmock/gmock.h>

namespace
{

/// The game as ./play starts it, three times on one device; before the last start something happened to a save.
TEST(Start, LeadsToTheMenuAndCountsItself)
{
    SaveFolder folder(false);
    for (int start = 1; start <= 3; ++start)
    {
        const bool isDamaged = start == 3;
        if (isDamaged)
            engine::WriteFileSafely(folder.Path() / "_uxr.dat", "noise");
        folder.StartAgain();
        const engine::LogCapture log;
        StartGame(60);

        if (isDamaged)
        {
            EXPECT_THAT(log.Lines(), testing::Contains(testing::HasSubstr("_uxr.dat")));
        }
        else
        {
            EXPECT_THAT(log.Lines(), testing::Each(testing::StartsWith("GameLoader ...")));
        }
        ASSERT_TRUE(vexa::AGame::Service<vexa::ScreenManager>());
        EXPECT_EQ(vexa::AGame::Service<vexa::ScreenManager>()->CurrentScreenID(), "SkarnMenu");
        EXPECT_FALSE(engine::Scenes::Get().Find("Start"));
        EXPECT_FALSE(engine::Scenes::Get().Find("Loading"));
        // The damaged file costs what the run before had added.
        EXPECT_EQ(skarn::GlobalData::ApplicationData().AppOpenCount, isDamaged ? 2 : start);
        EXPECT_EQ(engine::Application::Get().TargetFrameRate(), 60);
        engine::FrameLoop::Get().End();
    }
}

} // namespace
