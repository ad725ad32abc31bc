#include "core/AGame.h"
#include "engine/app/Application.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Clock.h"
#include "engine/object/Scene.h"
#include "progress/GlobalData.h"
#include "skarn/GameContent.h"
#include "support/SaveFolder.h"
#include "view/screens/ScreenManager.h"

#include <gmock/gmock.h>

namespace
{

/// The game as ./play starts it, twice on one device.
TEST(Start, LeadsToTheMenuAndCountsItself)
{
    SaveFolder folder(false);
    for (int start = 1; start <= 2; ++start)
    {
        folder.StartAgain();
        engine::Clock::Get().SetManual(0);
        const engine::LogCapture log;
        skarn::OpenGameContent();
        engine::Application::Get().Start();
        engine::Scenes::Get().Load("Start");
        for (int frame = 0; frame < 60; ++frame)
            engine::FrameLoop::Get().Run(1 / 60.0);

        EXPECT_THAT(log.Lines(), testing::Each(testing::StartsWith("GameLoader ...")));
        ASSERT_TRUE(vexa::AGame::Service<vexa::ScreenManager>());
        EXPECT_EQ(vexa::AGame::Service<vexa::ScreenManager>()->CurrentScreenID(), "SkarnMenu");
        EXPECT_FALSE(engine::Scenes::Get().Find("Start"));
        EXPECT_FALSE(engine::Scenes::Get().Find("Loader"));
        EXPECT_EQ(skarn::GlobalData::ApplicationData().AppOpenCount, start);
        EXPECT_EQ(engine::Application::Get().TargetFrameRate(), 60);
        engine::FrameLoop::Get().End();
    }
}

} // namespace
