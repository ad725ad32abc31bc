#include "engine/app/FrameLoop.h"
#include "engine/base/Clock.h"
#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/device/AdvertScreen.h"
#include "engine/device/DeviceServices.h"
#include "engine/device/LocalAdverts.h"
#include "engine/device/LocalAnalytics.h"
#include "engine/device/LocalNotifications.h"
#include "engine/input/Input.h"
#include "engine/object/Scene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

class LocalServicesTest : public testing::Test
{
protected:
    void SetUp() override { Context::Reset(); }
    void TearDown() override { Context::Reset(); }
    void Frames(int count)
    {
        for (int i = 0; i < count; ++i)
            FrameLoop::Get().Run(0.5);
    }
};

TEST_F(LocalServicesTest, ARewardedVideoEndsAsItWasToldTo)
{
    struct Case
    {
        AdvertBehaviour Behaviour;
        bool PlayerCloses;
        const char* Expected;
    };
    const Case cases[] = {
        {AdvertBehaviour::Plays, false, "opened rewarded:Menu closed "},
        {AdvertBehaviour::Plays, true, "opened closed "},
        {AdvertBehaviour::EndsEarly, false, "opened closed "},
        {AdvertBehaviour::Fails, false, "failed "},
        {AdvertBehaviour::Refuses, false, "failed "},
    };
    for (const Case& each : cases)
    {
        Context::Reset();
        auto& adverts = dynamic_cast<LocalAdverts&>(*DeviceServices::Get().Adverts);
        adverts.Behaviour = each.Behaviour;
        std::string heard;
        adverts.OnRewardedVideoOpened.Add(Delegate<>(this, [&] { heard += "opened "; }));
        adverts.OnRewardedVideoRewarded.Add(
            Delegate<const std::string&>(this, [&](const std::string& place) { heard += "rewarded:" + place + " "; }));
        adverts.OnRewardedVideoClosed.Add(Delegate<>(this, [&] { heard += "closed "; }));
        adverts.OnRewardedVideoShowFailed.Add(
            Delegate<const std::string&>(this, [&](const std::string&) { heard += "failed "; }));

        adverts.Initialize("key", {"video"});
        EXPECT_EQ(adverts.IsRewardedVideoAvailable(), each.Behaviour != AdvertBehaviour::Refuses);
        adverts.ShowRewardedVideo("Menu");
        EXPECT_FALSE(each.Behaviour == AdvertBehaviour::Plays && adverts.IsRewardedVideoAvailable());
        EXPECT_EQ(heard, "");
        Frames(2);
        if (each.PlayerCloses)
        {
            Input::Get().KeyDown(Key::Back);
            Input::Get().KeyUp(Key::Back);
            Frames(1);
            EXPECT_FALSE(Input::Get().IsReleased(Key::Back)) << "the game behind the advert must not hear it";
        }
        Frames(10);
        EXPECT_EQ(heard, each.Expected);
        EXPECT_TRUE(Scenes::Get().FindAll<AdvertScreen>().empty());
    }
}

TEST_F(LocalServicesTest, ABannerShowsWhenItIsLoadedUnlessItWasHidden)
{
    auto& adverts = dynamic_cast<LocalAdverts&>(*DeviceServices::Get().Adverts);
    std::string heard;
    adverts.OnBannerLoaded.Add(Delegate<>(this, [&] { heard += adverts.IsBannerShown() ? "shown " : "hidden "; }));
    adverts.OnBannerLoadFailed.Add(Delegate<const std::string&>(this, [&](const std::string&) { heard += "failed "; }));
    adverts.LoadBanner(BannerShape::Standard, BannerPlace::Top);
    Frames(1);
    adverts.LoadBanner(BannerShape::Large, BannerPlace::Bottom);
    adverts.HideBanner();
    Frames(1);
    adverts.Behaviour = AdvertBehaviour::Refuses;
    adverts.LoadBanner(BannerShape::Standard, BannerPlace::Top);
    adverts.DisplayBanner();
    Frames(1);
    EXPECT_EQ(heard, "shown hidden failed ");
    EXPECT_FALSE(adverts.IsBannerShown());
}

TEST_F(LocalServicesTest, NotificationsAreReplacedCancelledAndPass)
{
    Clock::Get().SetManual(0);
    auto& notifications = dynamic_cast<LocalNotifications&>(*DeviceServices::Get().Notifications);
    const LogCapture log;
    const auto schedule = [&](int id, const char* text, int seconds)
    { notifications.Schedule({.Id = id, .Text = text, .FirstTime = seconds * 10'000'000LL}); };
    schedule(1, "too early", 60);
    notifications.Initialize();
    Frames(1);
    schedule(1, "old", 60);
    schedule(2, "soon", 1);
    schedule(3, "unwanted", 60);
    schedule(1, "new", 90);
    notifications.Cancel(3);
    Frames(2);
    ASSERT_EQ(notifications.Pending().size(), 1u);
    EXPECT_EQ(notifications.Pending()[0].Text, "new");
}

TEST_F(LocalServicesTest, AnalyticsKeepsWhatHappened)
{
    const LogCapture log;
    const AnalyticsValue values[] = {{"level", "1_4"}, {"turns", std::int64_t{7}}};
    DeviceServices::Get().Analytics->LogEvent("level_won", values);
    EXPECT_EQ(dynamic_cast<LocalAnalytics&>(*DeviceServices::Get().Analytics).LastEvents().back(),
              "level_won level=1_4 turns=7");
    EXPECT_TRUE(log.Has("level_won level=1_4 turns=7"));
}

} // namespace
