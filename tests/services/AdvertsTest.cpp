#include "economy/CurrencyManager.h"
#include "economy/EconomyTypes.h"
#include "economy/rewards/CurrencyRewards.h"
#include "economy/rewards/GlobalCurrencyClaimer.h"
#include "engine/describe/TypeRegistry.h"
#include "engine/device/AdvertScreen.h"
#include "engine/device/DeviceServices.h"
#include "engine/device/LocalAdverts.h"
#include "engine/device/LocalAnalytics.h"
#include "engine/object/Scene.h"
#include "progress/GlobalData.h"
#include "services/adverts/AdsManager.h"
#include "services/adverts/BannerDisplayManager.h"
#include "services/adverts/IShowBannerControl.h"
#include "services/adverts/MediationAdverts.h"
#include "services/adverts/VideoButton.h"
#include "services/adverts/VideoRewards.h"
#include "services/analytics/BaseAnalyticsManager.h"
#include "ServicesGame.h"
#include "view/controls/RefusedTap.h"

#include <gmock/gmock.h>

using namespace skarn;
using engine::AdvertBehaviour;
using testing::ElementsAre;

namespace
{

class AdvertsTest : public testing::Test, protected ServicesGame
{
protected:
    AdvertsTest() { StartServices(); }

    void StartServices()
    {
        vexa::RegisterEconomyTypes(engine::TypeRegistry::Get());
        Coins.UniqueID = "coins";
        Add<vexa::CurrencyDefinitions>([&](auto& all) { all.AvailableCurrencies = {&Coins}; });
        Add<vexa::HexCurrencyManager>([&](auto& manager) { manager.CurrencyDefinitions = {&Coins}; });
        Add<VideoRewards>();
        Ads = &Add<AdsManager>(
            [](AdsManager& ads)
            {
                engine::SceneObject& object = ads.GetSceneObject();
                ads.Adverts = &object.AddComponent<vexa::MediationAdverts>();
                object.AddComponent<vexa::MediationRewardedVideoAds>();
                object.AddComponent<vexa::MediationInterstitialAds>();
                object.AddComponent<vexa::MediationBannerAds>();
                object.AddComponent<vexa::BaseAnalyticsManager>().Implementation =
                    &object.AddComponent<vexa::SdkAnalyticsImplementation>();
                object.GetComponent<vexa::BaseAnalyticsManager>()->RegInGlobalManager = true;
            });
        Local().Seconds = 2;
    }
    static engine::LocalAdverts& Local()
    {
        return dynamic_cast<engine::LocalAdverts&>(*engine::DeviceServices::Get().Adverts);
    }

    VideoButton& AddButton(const char* location)
    {
        auto& button = Add<VideoButton>(
            [&](VideoButton& made)
            {
                made.SetLocationID(location);
                made.Button = &made.GetSceneObject().AddComponent<engine::Button>();
            });
        button.SignalVideoWatchResult.Add(nullptr, [this](bool watched) { Results.push_back(watched); });
        Frames(1);
        button.OnShowView(nullptr);
        return button;
    }

    std::int32_t Owned() const
    {
        return vexa::AGame::Service<vexa::ICurrencyManager>()->GetIntCurrencyPocket(Coins)->Value();
    }

    AdsManager* Ads = nullptr;
    vexa::CurrencyDefinitionInt Coins;
    std::vector<bool> Results;
};

/// However a video ends, its button hears it once and works again.
TEST_F(AdvertsTest, AVideoButtonHearsOneResult)
{
    struct Case
    {
        AdvertBehaviour Behaviour;
        bool PlayerCloses;
        std::vector<bool> Results;
    };
    Frames(2);
    VideoButton& button = AddButton("Shop");
    VideoButton& other = AddButton("Elsewhere");
    int completed = 0;
    int missing = 0, refused = 0;
    button.SignalVideoNotAvailable.Add(nullptr, [&] { ++missing; });
    button.GetSceneObject().AddComponent<vexa::RefusedTap>().OnRefused.Add(&button, [&] { ++refused; });
    for (const Case& each : {Case{AdvertBehaviour::Plays, false, {true}}, Case{AdvertBehaviour::Plays, true, {false}},
                             Case{AdvertBehaviour::EndsEarly, false, {false}}, Case{AdvertBehaviour::Fails, false, {}},
                             Case{AdvertBehaviour::Refuses, false, {}}, Case{AdvertBehaviour::Plays, false, {true}},
                             Case{AdvertBehaviour::RewardsLate, false, {true}}})
    {
        SCOPED_TRACE(static_cast<int>(each.Behaviour));
        Local().Behaviour = each.Behaviour;
        Results.clear();
        ASSERT_TRUE(button.Button->IsInteractable());
        button.Button->Press();
        Frames(2, 0.1);
        EXPECT_FALSE(Ads->ShowRewardedVideoIfReady("a second one") && each.Behaviour == AdvertBehaviour::Plays);
        if (each.PlayerCloses)
            engine::Scenes::Get().FindAll<engine::AdvertScreen>().at(0)->Close();
        Frames(50, 0.1);
        EXPECT_EQ(Results, each.Results);
        EXPECT_EQ(std::exchange(refused, 0), missing) << "nothing came, and nobody said so";
        EXPECT_EQ(std::exchange(missing, 0), each.Results.empty());
        completed += each.Results == std::vector{true};
        EXPECT_EQ(Ads->VideosCompleted(), completed);
        Local().Behaviour = AdvertBehaviour::Plays;
        button.UpdateState();
    }
    EXPECT_TRUE(other.Button->IsInteractable());
    const auto& events = dynamic_cast<engine::LocalAnalytics&>(*engine::DeviceServices::Get().Analytics).LastEvents();
    EXPECT_THAT(events, ElementsAre("video_ad_watched context=Shop count=1", "onboarding ID=video_ad_watched_0001",
                                    "video_ad_watched context=Shop count=2", "onboarding ID=video_ad_watched_0002",
                                    "video_ad_watched context=Shop count=3", "onboarding ID=video_ad_watched_0003"));
}

/// A video that was watched to its end pays once, whatever comes in between.
TEST_F(AdvertsTest, AWatchedVideoPaysOnce)
{
    enum class What
    {
        Nothing,
        PlayerCloses,
        RewardComesTwice,
        RewardComesLate,
        RewardComesVeryLate,
        WindowIsGone,
        KilledBehindTheVideo,
        KilledInTheVideo
    };
    const std::pair<What, int> cases[] = {
        {What::Nothing, 1},
        {What::PlayerCloses, 0},
        {What::RewardComesTwice, 1},
        {What::RewardComesLate, 1},
        {What::RewardComesVeryLate, 1},
        {What::WindowIsGone, 1},
        {What::KilledBehindTheVideo, 1},
        {What::KilledInTheVideo, 0},
    };
    for (const auto& [what, paid] : cases)
    {
        SCOPED_TRACE(static_cast<int>(what));
        const std::int32_t before = Owned();
        const bool late = what == What::RewardComesLate || what == What::RewardComesVeryLate;
        Local().Behaviour = late ? AdvertBehaviour::RewardsLate : AdvertBehaviour::Plays;
        Local().RewardDelay = what == What::RewardComesLate ? 0.5f : 5;
        Frames(2);
        VideoButton& button = AddButton("Shop");
        button.SetReward(vexa::ToRewardInstance({&Coins, 1}));
        button.SignalVideoWatchResult.Add(nullptr,
                                          [&](bool watched)
                                          {
                                              if (watched)
                                                  vexa::AGame::Service<vexa::IGlobalCurrencyClaimer>()->TryClaim(
                                                      *button.Reward());
                                          });
        button.Button->Press();
        Frames(5, 0.1);
        if (what == What::PlayerCloses)
            engine::Scenes::Get().FindAll<engine::AdvertScreen>().at(0)->Close();
        if (what == What::WindowIsGone)
            engine::Destroy(&button.GetSceneObject());
        if (what == What::KilledBehindTheVideo || what == What::KilledInTheVideo)
        {
            // The last thing that happens in this run.
            if (what == What::KilledBehindTheVideo)
                engine::DeviceServices::Get().Adverts->OnRewardedVideoRewarded.Dispatch("");
            Restart();
            StartServices();
        }
        Frames(100, 0.1);
        if (what == What::RewardComesTwice)
            engine::DeviceServices::Get().Adverts->OnRewardedVideoRewarded.Dispatch("");
        Frames(2);
        EXPECT_EQ(Owned() - before, paid);
        EXPECT_TRUE(Ads->IsRewardedVideoReady());
        Restart();
        StartServices();
        Frames(5);
        EXPECT_EQ(Owned() - before, paid) << "in the next run";
    }
}

/// The first video's reward comes while the second one plays, at another place or at the same one.
TEST_F(AdvertsTest, ALateRewardIsOfItsOwnVideo)
{
    for (const auto& [seesTheSecond, place] :
         {std::pair(false, "Level"), std::pair(true, "Level"), std::pair(false, "Shop"), std::pair(true, "Shop")})
    {
        SCOPED_TRACE(fmt::format("{} {}", seesTheSecond, place));
        const std::int32_t before = Owned();
        Local().Behaviour = AdvertBehaviour::RewardsLate;
        Local().RewardDelay = 2;
        Frames(2);
        VideoButton& first = AddButton("Shop");
        VideoButton& second = first.LocationID() == place ? first : AddButton(place);
        first.SetReward(vexa::ToRewardInstance({&Coins, 1}));
        first.Button->Press();
        Frames(32, 0.1);
        second.SetReward(vexa::ToRewardInstance({&Coins, 10}));
        second.Button->Press();
        Frames(12, 0.1);
        EXPECT_EQ(Owned() - before, 1);
        if (!seesTheSecond)
            engine::Scenes::Get().FindAll<engine::AdvertScreen>().at(0)->Close();
        Frames(100, 0.1);
        EXPECT_EQ(Owned() - before, seesTheSecond ? 11 : 1);
    }
}

TEST_F(AdvertsTest, InterstitialsKeepTheirDistance)
{
    Frames(400); // Until one is loaded.
    std::string shown;
    const auto ask = [&]
    {
        const bool shows = Ads->ShowInterstitialIfReady("AfterLevel");
        shown += shows ? 'x' : '-';
        if (shows)
            Frames(20, 0.5);
    };
    for (int i = 0; i < 7; ++i)
        ask();
    // A video spares the player the next one.
    Ads->ShowRewardedVideoIfReady("Shop");
    Frames(20, 0.5);
    for (int i = 0; i < 5; ++i)
        ask();
    GlobalData::ApplicationData().LevelsPlayed = 10;
    for (int i = 0; i < 4; ++i)
        ask();
    EXPECT_EQ(shown, "--x--x---"
                     "--x"
                     "----");
}

} // namespace
