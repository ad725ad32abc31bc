#include "engine/base/Random.h"
#include "engine/content/Content.h"
#include "engine/content/Instantiate.h"
#include "engine/device/DeviceServices.h"
#include "engine/device/LocalAnalytics.h"
#include "engine/device/LocalNotifications.h"
#include "engine/text/Languages.h"
#include "progress/GlobalData.h"
#include "services/reminders/NotificationsManager.h"
#include "ServicesGame.h"
#include "skarn/GameContent.h"

#include <gmock/gmock.h>

using namespace vexa;
using testing::ElementsAre;

namespace
{

constexpr std::int64_t Ticks = engine::TimeSpan::TicksPerSecond;

class RemindersTest : public testing::Test, protected ServicesGame
{
protected:
    RemindersTest() : ServicesGame(false) {}

    static engine::LocalNotifications& Phone()
    {
        return dynamic_cast<engine::LocalNotifications&>(*engine::DeviceServices::Get().Notifications);
    }
    static void Pause(bool paused) { engine::FrameLoop::Get().SetPaused(paused); }
};

/// What a player's phone shows over three weeks. Read it as a player: it should be little, and kind.
TEST_F(RemindersTest, AreFewAndKind)
{
    skarn::OpenGameContent();
    engine::Random::SeedRun(1);
    engine::Languages::Get().Load("content/languages");
    engine::Instantiate(*engine::Content::Get().FindTemplate("LiveServices"));
    AddCampaign();
    Frames(2);

    // Hours since noon on Thursday, 1 January: a week with a game every evening, some days
    // without, one more game, and goodbye.
    constexpr std::int64_t hour = 3600 * Ticks;
    std::vector<std::string> shown;
    std::int32_t level = 0;
    const auto playAndCloseUntil = [&](std::int64_t nextGame)
    {
        for (const std::int32_t end = level + 4; level < end; ++level)
            skarn::GlobalData::MainCampaignData()->SetCampaignLevelData({level, {2}});
        Pause(true);
        for (const engine::LocalNotification& each : Phone().Pending())
            if (each.FirstTime < SaveFolder::Date + nextGame * hour)
                shown.push_back(fmt::format("{} {} | {}", engine::DateTime{each.FirstTime}.ToText().substr(0, 16),
                                            each.Title, each.Text));
        engine::Clock::Get().SetManual(SaveFolder::Date + nextGame * hour);
        Pause(false);
        EXPECT_TRUE(Phone().Pending().empty()) << "the player is here";
    };
    for (const std::int64_t nextGame : {24, 48, 71, 96, 120, 145, 168, 168 + 100, 268 + 24 * 14})
        playAndCloseUntil(nextGame);
    EXPECT_THAT(shown,
                ElementsAre("2026-01-11T10:00 Fancy a quick level? | Levels won so far: 32. The next one is ready.",
                            "2026-01-15T14:00 Fancy a quick level? | Levels won so far: 36. The next one is ready.",
                            "2026-01-20T14:00 Still here, still green | Your heroes kept the place tidy."));
}

TEST_F(RemindersTest, GiveWayToMoreImportantOnes)
{
    Phone();
    struct Case
    {
        std::int32_t Id, Seconds, Distance;
    };
    auto& reminders = Add<NotificationsManager>(
        [](NotificationsManager& made)
        {
            for (const Case& each : {Case{1, 60, 60}, Case{2, 90, 60}, Case{3, 200, 60}, Case{4, 140, 60}})
            {
                auto preset = std::make_unique<LocalAutoNotificationPreset>();
                preset->UniqueID = each.Id;
                preset->TrackingID = "reminder";
                preset->ScheduleSetup.FirstTriggerInSeconds = each.Seconds;
                made.NotificationPresetsByPriority.push_back({preset.get(), each.Distance, 0});
                engine::Content::Get().Add(std::to_string(each.Id), std::move(preset));
            }
        });
    reminders.GetSceneObject().AddComponent<NotificationClickedTracker>();
    Frames(1);
    Pause(true);
    std::vector<int> ids;
    for (const auto& each : Phone().Pending())
        ids.push_back(each.Id);
    EXPECT_THAT(ids, ElementsAre(1, 3, 4));
    Phone().Click(3);
    Pause(false);
    Frames(1);
    EXPECT_FALSE(reminders.GetSceneObject().GetComponent<NotificationClickedTracker>());
}

} // namespace
