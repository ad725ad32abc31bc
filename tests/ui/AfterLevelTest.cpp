#include "campaign/achievements/AAchievementsManager.h"
#include "campaign/SkarnLevelManager.h"
#include "economy/CurrencyManager.h"
#include "engine/device/DeviceServices.h"
#include "engine/device/LocalAdverts.h"
#include "engine/input/Input.h"
#include "money/overlay/DynamicCurrencyOverlay.h"
#include "offers/HexSpecialOfferManager.h"
#include "services/adverts/IAds.h"
#include "ui/afterlevel/SkarnAfterLevelWindowController.h"
#include "ui/gifts/GiftWindowController.h"
#include "ui/PlayedGame.h"
#include "ui/windows/SkarnOutOfTurnsWindowController.h"
#include "view/toasts/InGameNotification.h"

namespace skarn
{
namespace
{

class AfterLevelTest : public PlayedGame
{
protected:
    /// Level `number` was won with three stars, which are worth 30 coins.
    static SkarnAfterLevelWindowController& OpenResult(int number, int oldStars = 0)
    {
        ShowAfterLevelWindowEvent result;
        result.Won = true;
        result.Stars = 3;
        result.OldStars = oldStars;
        result.LevelNumber = number;
        GlobalData::ApplicationData().NewGiftStars += result.Stars - oldStars;
        if (oldStars < 3)
            result.Reward = std::make_shared<vexa::CurrencyIntRewardInstance>(vexa::CurrencyAmountInt("coins", 30));
        return Open(result);
    }
    static SkarnAfterLevelWindowController& Open(const ShowAfterLevelWindowEvent& result)
    {
        Windows().OpenWindowOnRoot(engine::Content::Get().Find<vexa::WindowDefinition>("AfterLevel"),
                                   std::make_shared<AfterLevelArgs>(result));
        auto& window = dynamic_cast<SkarnAfterLevelWindowController&>(*Windows().GetTopWindow()->WindowController());
        Frames(40);
        return window;
    }
    static void Win(int level)
    {
        Service<SkarnLevelManager>().GenerateLevel(0, level, true);
        Frames(300);
        Service<vexa::IMapEventAggregator>().Trigger(LevelEndedEvent(true));
    }
    void Kill()
    {
        Folder.StartAgain();
        StartGame(220);
    }
    static engine::LocalAdverts& Adverts()
    {
        return dynamic_cast<engine::LocalAdverts&>(*engine::DeviceServices::Get().Adverts);
    }
    static auto Coins()
    {
        return static_cast<int>(
            Service<vexa::ICurrencyManager>().GlobalWallet()->GetIntCurrencyPocket("coins")->Value());
    }
    static GiftWindowController* Gift()
    {
        const auto top = Windows().GetTopWindow();
        return top ? dynamic_cast<GiftWindowController*>(top->WindowController()) : nullptr;
    }
};

/// This level's video pays five times as much.
TEST_F(AfterLevelTest, AVideoPaysItsMultipleOnce)
{
    GlobalData::MainCampaignData()->SetCampaignLevelData({4, {3}});
    Press(OpenResult(5).VideoButton->Button);
    Frames(400);
    EXPECT_EQ(Coins(), 150);

    Press(OpenResult(5).VideoButton->Button);
    Adverts().OnRewardedVideoRewarded.Dispatch("");
    Kill();
    EXPECT_EQ(Coins(), 300) << "killed behind the video";

    Adverts().Behaviour = engine::AdvertBehaviour::RewardsLate;
    Press(OpenResult(5).VideoButton->Button);
    Frames(320);
    EXPECT_EQ(Coins(), 450) << "the device is slow to tell";
    Frames(200);
    EXPECT_EQ(Coins(), 450) << "and tells in the end";
}

TEST_F(AfterLevelTest, StarsArePaidOnce)
{
    Win(1);
    Frames(2);
    Kill();
    EXPECT_EQ(Coins(), 36) << "killed before the window came";
    Kill();
    EXPECT_EQ(Coins(), 36);

    Win(2);
    Frames(600);
    EXPECT_EQ(Coins(), 75);
    Kill();
    EXPECT_EQ(Coins(), 75) << "killed behind the window";

    Press(OpenResult(6, 3).MainMenuBtn);
    EXPECT_EQ(GlobalData::ApplicationData().CurrentGiftProgressStars, 6) << "none of them was seen in the gift";
}

/// The game was killed between a win and its result, and the next level is lost.
TEST_F(AfterLevelTest, StarsThatWaitHoldNobodyUpAfterALoss)
{
    AppDataSO& data = GlobalData::ApplicationData();
    data.CurrentGiftProgressStars = 18;
    data.NewGiftStars = 3;
    Service<SkarnLevelManager>().GenerateLevel(0, 2, true);
    Frames(200);
    Service<vexa::IMapEventAggregator>().Trigger(LevelEndedEvent(false));
    Frames(500);
    auto& window = dynamic_cast<SkarnAfterLevelWindowController&>(*Windows().GetTopWindow()->WindowController());
    EXPECT_TRUE(Reaches(*window.AgainBtn));
    EXPECT_EQ(data.CurrentGiftProgressStars, 20) << "there is room for no more";
    PressBack();
    Frames(100);
    EXPECT_EQ(Service<vexa::ScreenManager>().CurrentScreenID(), "SkarnCampaignMenu");

    OpenResult(3, 3);
    Frames(200);
    EXPECT_TRUE(Gift()) << "it was full";
}

/// Fifteen levels bring a gift and the second world. The first bundle waits until nothing else comes.
TEST_F(AfterLevelTest, OneThingComesAtATime)
{
    Service<vexa::ICurrencyManager>().AddCurrency("gems", 100, vexa::DirtyFlag::Manual);
    GlobalData::ApplicationData().LevelsRewarded = 10;
    for (int level = 0; level < 15; ++level)
        GlobalData::MainCampaignData()->SetCampaignLevelData({level, {3}});
    const auto takeReward = [](SkarnAfterLevelWindowController& window)
    {
        Press(window.NoThanksBtn);
        Press(window.ContinueNoBonusBtn);
        Frames(300);
    };
    auto& window = OpenResult(15);
    takeReward(window);
    ASSERT_TRUE(Gift());
    Press(Gift()->OpenGiftButton);
    Press(Gift()->ClaimCloseButton);
    Frames(200);
    EXPECT_EQ(Windows().GetTopWindow()->WindowController(), &window);
    EXPECT_FALSE(Service<HexSpecialOfferManager>().TryStartOrShowOffer()) << "on the way to the new world";

    Windows().CloseWindowImmediately(Windows().GetTopWindow());
    GlobalData::MainCampaignData()->SetCampaignLevelData({15, {3}});
    takeReward(OpenResult(16));
    EXPECT_EQ(Windows().GetTopWindow()->GetWindowDefinition().ID, "Bundle") << "also for who stays in his world";
}

TEST_F(AfterLevelTest, ABundleCoversNoResult)
{
    Service<vexa::ICurrencyManager>().AddCurrency("gems", 100, vexa::DirtyFlag::Manual);
    for (int level = 0; level < 17; ++level)
        GlobalData::MainCampaignData()->SetCampaignLevelData({level, {3}});
    GlobalData::ApplicationData().LevelsRewarded = 17;
    auto& withoutReward = OpenResult(16, 3);
    EXPECT_EQ(Windows().GetTopWindow()->WindowController(), &withoutReward);
    Windows().CloseAllWindowsImmediately();
    EXPECT_EQ(Windows().GetTopWindow()->GetWindowDefinition().ID, "Bundle");
}

TEST_F(AfterLevelTest, WhoGoesHomeAtOnceLosesNothing)
{
    Press(OpenResult(6).MainMenuBtn);
    EXPECT_EQ(Coins(), 30);
    EXPECT_EQ(GlobalData::ApplicationData().CurrentGiftProgressStars, 3);
}

/// The gift from before opens over the result, and rests from then on.
TEST_F(AfterLevelTest, AFullGiftCostsNoNewStars)
{
    AppDataSO& data = GlobalData::ApplicationData();
    data.CurrentGiftProgressStars = 20;
    data.GiftsClaimed = 2;
    OpenResult(6);
    Frames(200);
    ASSERT_TRUE(Gift());
    Press(Gift()->OpenGiftButton);
    Press(Gift()->ClaimCloseButton);
    Frames(200);
    PressBack();
    Frames(60);
    EXPECT_EQ(data.CurrentGiftProgressStars, 3);
}

/// A full gift hops when the window opens, and opens when it has landed.
TEST_F(AfterLevelTest, NoGiftFollowsWhoGoesHome)
{
    GlobalData::ApplicationData().CurrentGiftProgressStars = 20;
    Win(6);
    while (!Windows().GetTopWindow())
        Frames(1);
    auto& window = dynamic_cast<SkarnAfterLevelWindowController&>(*Windows().GetTopWindow()->WindowController());
    Frames(64);
    Press(window.MainMenuBtn);
    Frames(100);
    EXPECT_EQ(Service<vexa::ScreenManager>().CurrentScreenID(), "SkarnCampaignMenu");
    EXPECT_FALSE(Gift());
}

TEST_F(AfterLevelTest, TheBackKeyTakesTheRewardAndLeaves)
{
    for (const int oldStars : {0, 3})
    {
        auto& window = OpenResult(6, oldStars);
        Frames(160);
        if (oldStars == 0)
            PressBack();
        Frames(60);
        EXPECT_TRUE(window.MainMenuBtn->Interactable());
        PressBack();
        EXPECT_FALSE(window.MainMenuBtn->Interactable()) << "with " << oldStars << " stars before";
    }
    EXPECT_EQ(Coins(), 30);
    Frames(240);
    EXPECT_EQ(OnScreen<DynamicCurrencyOverlay>().OverlayGroup->Alpha(), 1);
}

TEST_F(AfterLevelTest, ALevelMayBringAnAchievement)
{
    for (int level = 0; level < 5; ++level)
        GlobalData::MainCampaignData()->SetCampaignLevelData({level, {3}});
    OpenResult(5);
    EXPECT_TRUE(Service<AAchievementsManager>().IsAchievementUnclaimed());
}

TEST_F(AfterLevelTest, EachAchievementIsToldWhileTheLevelGoesOn)
{
    Service<SkarnLevelManager>().GenerateLevel(0, 0, true);
    Frames(200);
    std::vector<std::string> told;
    for (const char* id : {"Wins_1", "Volcanos_1"})
        Service<AAchievementsManager>().UnlockAchievement(id);
    for (int i = 0; i < 2; ++i, Frames(250))
    {
        const auto& toast = OnScreen<vexa::InGameNotificationView>();
        told.push_back(toast.TitleText->Text() + ": " + toast.DescriptionText->Text());
    }
    EXPECT_EQ(told, (std::vector<std::string>{"Achievement/Reached: Achievement/Wins",
                                              "Achievement/Reached: Achievement/Volcanos"}));
}

TEST_F(AfterLevelTest, AGiftForLevelsWaitsUntilItIsTaken)
{
    for (int level = 0; level < 5; ++level)
        GlobalData::MainCampaignData()->SetCampaignLevelData({level, {3}});
    OpenResult(5);
    Frames(200);
    ASSERT_TRUE(Gift());
    Kill();

    OpenResult(5, 3);
    Frames(200);
    ASSERT_TRUE(Gift()) << "it was never taken";
    Press(Gift()->OpenGiftButton);
    Frames(60);
    const int coins = Coins();
    Press(Gift()->ClaimVideoButton->Button);
    Adverts().OnRewardedVideoRewarded.Dispatch("");
    Kill();

    EXPECT_EQ(Coins(), coins + 90) << "killed behind its video";
    OpenResult(5, 3);
    Frames(200);
    EXPECT_FALSE(Gift());
}

/// Whoever goes home at once, level after level, has left two of them.
TEST_F(AfterLevelTest, EachGiftForLevelsWaits)
{
    for (int level = 0; level < 10; ++level)
        GlobalData::MainCampaignData()->SetCampaignLevelData({level, {3}});
    for (const int levels : {5, 10})
    {
        OpenResult(10, 3);
        Frames(200);
        ASSERT_TRUE(Gift());
        Press(Gift()->OpenGiftButton);
        Press(Gift()->ClaimCloseButton);
        EXPECT_EQ(GlobalData::ApplicationData().LevelsRewarded, levels);
        Windows().CloseAllWindowsImmediately();
    }
}

/// Both were full when he went home.
TEST_F(AfterLevelTest, NoGiftCoversAnother)
{
    for (int level = 0; level < 5; ++level)
        GlobalData::MainCampaignData()->SetCampaignLevelData({level, {3}});
    GlobalData::ApplicationData().CurrentGiftProgressStars = 20;
    OpenResult(5, 3);
    for (int taken = 0; taken < 2; ++taken)
    {
        Frames(200);
        ASSERT_TRUE(Gift());
        EXPECT_EQ(Windows().OpenedWindows().size(), 2);
        Press(Gift()->OpenGiftButton);
        Press(Gift()->ClaimCloseButton);
    }
}

/// Where the result shows no gifts, none covers it.
TEST_F(AfterLevelTest, GiftsWaitForTheNextWonLevel)
{
    for (int level = 0; level < 5; ++level)
        GlobalData::MainCampaignData()->SetCampaignLevelData({level, {3}});
    GlobalData::ApplicationData().CurrentGiftProgressStars = 20;
    ShowAfterLevelWindowEvent lost;
    ShowAfterLevelWindowEvent ownMap;
    ownMap.Won = true;
    ownMap.WorldIndex = -1;
    for (const auto& result : {lost, ownMap})
    {
        const auto& window = Open(result);
        Frames(200);
        EXPECT_FALSE(Gift());
        EXPECT_TRUE(Reaches(result.Won ? *window.NextLevelBtn : *window.AgainBtn));
        Windows().CloseAllWindowsImmediately();
    }
    OpenResult(5, 3);
    Frames(200);
    EXPECT_TRUE(Gift());
}

/// The won levels of a world may get lost with its file, the gifts that were taken for them don't.
TEST_F(AfterLevelTest, LevelsThatAreWonAgainBringNoSecondGift)
{
    GlobalData::ApplicationData().LevelsRewarded = 10;
    for (int level = 0; level < 5; ++level)
        GlobalData::MainCampaignData()->SetCampaignLevelData({level, {3}});
    OpenResult(5);
    Frames(200);
    EXPECT_FALSE(Gift());
}

/// Only new stars show the next world. Unseen, it must not carry off whoever taps there.
TEST_F(AfterLevelTest, TheNextWorldIsEnteredOnlyWhereItIsShown)
{
    for (int level = 0; level < 100; ++level)
        GlobalData::MainCampaignData()->SetCampaignLevelData({level, {3}});
    GlobalData::ApplicationData().LevelsRewarded = 100;
    const int& world = GlobalData::ApplicationData().CurrentWorldIndex;
    for (const int oldStars : {3, 0})
    {
        const auto& window = OpenResult(12, oldStars);
        Frames(300);
        for (const auto& button : {window.NoThanksBtn, window.ContinueNoBonusBtn})
            Tap(button);
        Frames(60);
        // An offer may have come.
        for (; Windows().GetTopWindow()->WindowController() != &window; Frames(60))
            PressBack();
        Tap(MiddleOf(window.NewWorldInfoController->GetSceneObject()));
        EXPECT_EQ(world, oldStars == 0);
        Windows().CloseWindowImmediately(Windows().GetTopWindow());
        Frames(80);
    }
}

/// The map of a level that is played again takes a moment to be made.
TEST_F(AfterLevelTest, TheFirstWayOutCounts)
{
    for (int level = 0; level < 100; ++level)
        GlobalData::MainCampaignData()->SetCampaignLevelData({level, {3}});
    GlobalData::ApplicationData().LevelsRewarded = 100;
    ShowAfterLevelWindowEvent result;
    result.Won = true;
    result.LevelNumber = 12;
    result.Stars = 2;
    const auto& window = Open(result);
    Frames(300);
    PressBack();
    Frames(60);
    const glm::vec2 nextWorld = MiddleOf(window.NewWorldInfoController->GetSceneObject());
    ASSERT_TRUE(Reaches(*window.NewWorldInfoController->NewWorldButton));
    EXPECT_TRUE(Tap(window.RestartBtn));
    Tap(nextWorld);
    EXPECT_EQ(GlobalData::ApplicationData().CurrentWorldIndex, 0);
}

/// His own maps are in no list of levels.
TEST_F(AfterLevelTest, MapsOfThePlayersOwnFillNoGift)
{
    ShowAfterLevelWindowEvent result;
    result.Won = true;
    result.Stars = 3;
    result.WorldIndex = -1;
    Open(result);
    Frames(260);
    EXPECT_EQ(GlobalData::ApplicationData().CurrentGiftProgressStars, 0);
    EXPECT_FALSE(Gift());
}

/// A device that gives its reward late, or has nothing to show after all.
TEST_F(AfterLevelTest, AnAdvertThatIsNotThePlayersFaultCostsNoLevel)
{
    using engine::AdvertBehaviour;
    Adverts().Seconds = 1;
    Adverts().RewardDelay = 5;
    for (const AdvertBehaviour behaviour : {AdvertBehaviour::Fails, AdvertBehaviour::RewardsLate})
    {
        SCOPED_TRACE(static_cast<int>(behaviour));
        Service<SkarnLevelManager>().GenerateLevel(0, 0, true);
        Frames(200);
        auto& rules = OnScreen<SkarnGameStateController>();
        Service<vexa::IMapEventAggregator>().Trigger(OutOfTurnsEvent(true, 3));
        Frames(100);
        auto& window = dynamic_cast<SkarnOutOfTurnsWindowController&>(*Windows().GetTopWindow()->WindowController());
        Adverts().Behaviour = behaviour;
        Press(window.VideoButton->Button);
        if (behaviour == AdvertBehaviour::Fails)
        {
            EXPECT_EQ(window.State(), vexa::WindowState::Opened);
            Adverts().Behaviour = AdvertBehaviour::Plays;
            Press(window.VideoButton->Button);
        }
        Frames(120);
        EXPECT_FALSE(Windows().GetTopWindow());
        EXPECT_TRUE(rules.IsInState<vexa::WaitingForInputState>());
        Frames(400);
        EXPECT_FALSE(Windows().GetTopWindow()) << "the reward came twice";
    }
}

/// Levels have a video button, too: the offer of more moves may open behind what it shows.
TEST_F(AfterLevelTest, NoLevelIsGivenUpBehindAVideo)
{
    Service<SkarnLevelManager>().GenerateLevel(0, 0, true);
    Frames(200);
    Adverts().Seconds = 15;
    ASSERT_TRUE(Service<vexa::IAds>().ShowRewardedVideoIfReady("coins"));
    Service<vexa::IMapEventAggregator>().Trigger(OutOfTurnsEvent(true, 3));
    Frames(1000);
    ASSERT_TRUE(Windows().GetTopWindow());
    EXPECT_EQ(Windows().GetTopWindow()->GetWindowDefinition().ID, "OutOfTurns");
    Frames(700);
    EXPECT_NE(Windows().GetTopWindow()->GetWindowDefinition().ID, "OutOfTurns") << "then it runs out as ever";
}

/// He taps where the main button stands in all windows, five times a second.
TEST_F(AfterLevelTest, AnImpatientPlayerIsNotHeldUp)
{
    Win(1);
    constexpr glm::vec2 MainButton{180, 67};
    const auto isOnNext = []
    {
        const auto worlds = engine::Scenes::Get().FindAll<SkarnGameWorld>();
        return !worlds.empty() && worlds.front()->MapData() && worlds.front()->Data().LevelNumber() == 2;
    };
    int frames = 0;
    for (; frames < 600 && !isOnNext(); ++frames)
    {
        if (frames % 12 == 0)
            engine::Input::Get().TouchDown(0, MainButton);
        if (frames % 12 == 3)
            engine::Input::Get().TouchLifted(0, MainButton);
        Frames(1);
    }
    EXPECT_LE(frames, 4 * 60);
    // Coins that still fly are none of the next level's business.
    Frames(10);
    EXPECT_EQ(OnScreen<DynamicCurrencyOverlay>().OverlayGroup->Alpha(), 0);
}

} // namespace
} // namespace skarn
