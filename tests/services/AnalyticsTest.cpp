#include "engine/device/DeviceServices.h"
#include "engine/device/LocalAnalytics.h"
#include "progress/GlobalData.h"
#include "services/analytics/BaseAnalyticsManager.h"
#include "services/analytics/EngagementTimeTracker.h"
#include "ServicesGame.h"

#include <gmock/gmock.h>

using namespace vexa;
using testing::ElementsAre;

namespace
{

TEST(Analytics, GoesToEveryImplementation)
{
    ServicesGame game;
    const engine::LogCapture log;
    auto& manager = game.Add<BaseAnalyticsManager>(
        [](BaseAnalyticsManager& made)
        {
            engine::SceneObject& object = made.GetSceneObject();
            auto& several = object.AddComponent<MultiAnalyticsManager>();
            several.Implementations = {&object.AddComponent<SdkAnalyticsImplementation>(), nullptr,
                                       &object.AddComponent<SdkAnalyticsImplementation>()};
            made.Implementation = &several;
        });
    AGame::Service<IAnalytics>()->LogEvent("level_won", {{"level", "1_4"}, {"turns", 7}, {"share", 0.5}});
    manager.SetCurrentScreen("Menu", "Page");
    manager.SetCurrentScreen("Menu", "Page");
    EXPECT_THAT(dynamic_cast<engine::LocalAnalytics&>(*engine::DeviceServices::Get().Analytics).LastEvents(),
                ElementsAre("level_won level=1_4 turns=7 share=0.5", "level_won level=1_4 turns=7 share=0.5",
                            "(screen) Menu Page", "(screen) Menu Page"));
}

/// Only the time in the foreground counts, and none that a clock gives or takes.
TEST(EngagementTime, AddsUpWhatIsPlayed)
{
    ServicesGame game;
    auto* tracker = &game.Add<skarn::EngagementTimeTracker>();
    const auto recorded = [] { return skarn::GlobalData::ApplicationData().EngagementTimeSO.RecordedTimeSeconds; };
    EXPECT_FALSE(tracker->TotalUserEngagement());
    game.Frames(1, 0);
    game.Frames(45, 1);
    EXPECT_EQ(recorded(), 30);
    EXPECT_EQ(tracker->TotalUserEngagement(), 45);

    engine::FrameLoop::Get().SetPaused(true);
    EXPECT_EQ(recorded(), 45);
    game.Restart(1000);
    tracker = &game.Add<skarn::EngagementTimeTracker>();
    game.Frames(1, 0);
    game.Frames(5, 1);
    engine::Clock::Get().SetManual(SaveFolder::Date - 1);
    EXPECT_EQ(tracker->TotalUserEngagement(), 45);
    engine::FrameLoop::Get().SetPaused(true);
    EXPECT_EQ(recorded(), 45);
}

} // namespace
