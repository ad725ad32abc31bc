#include "campaign/SkarnLevelManager.h"
#include "economy/CurrencyManager.h"
#include "engine/device/DeviceServices.h"
#include "engine/device/LocalAdverts.h"
#include "engine/device/LocalAnalytics.h"
#include "level/heroes/SkarnHeroManager.h"
#include "money/overlay/DynamicCurrencyOverlayItem.h"
#include "money/windows/RateAppWindowController.h"
#include "progress/GlobalData.h"
#include "ui/achievements/AchievementsWindow.h"
#include "ui/heroes/HeroesWindowController.h"
#include "ui/level/SkarnGameUIController.h"
#include "ui/PlayedGame.h"
#include "ui/windows/PauseWindowController.h"
#include "ui/windows/SkarnOutOfTurnsWindowController.h"

#include <gmock/gmock.h>

namespace skarn
{
namespace
{

class WindowsTest : public PlayedGame
{
protected:
    static void Answer(bool yes)
    {
        auto& question =
            dynamic_cast<vexa::ConfirmationWindowController&>(*Windows().GetTopWindow()->WindowController());
        Press(yes ? question.LeftButton : question.RightButton);
    }
    static std::deque<std::string> Events()
    {
        return dynamic_cast<engine::LocalAnalytics&>(*engine::DeviceServices::Get().Analytics).LastEvents();
    }
};

TEST_F(WindowsTest, APauseGivesItsButtonsBackToThoseWhoStay)
{
    auto& pause = Open<PauseWindowController>("Pause");
    Press(pause.RestartBtn);
    EXPECT_FALSE(pause.RestartBtn->Interactable());
    Answer(false);
    EXPECT_TRUE(pause.RestartBtn->Interactable());
    EXPECT_TRUE(pause.MainMenuBtn->Interactable());
    // There is no level that could begin anew, so nothing comes of it.
    Press(pause.RestartBtn);
    Answer(true);
    EXPECT_FALSE(pause.RestartBtn->Interactable());
    Frames(200);
    EXPECT_TRUE(pause.RestartBtn->Interactable());
    Press(pause.MainMenuBtn);
    Answer(true);
    Service<vexa::ScreenManager>().ChangeScreen("SkarnMenu");
    Frames(60);
    EXPECT_TRUE(Windows().OpenedWindows().empty());
}

TEST_F(WindowsTest, WhoIsOutOfMovesSeesHowMuchIsMissing)
{
    Service<SkarnLevelManager>().GenerateLevel(0, 0, true);
    Frames(200);
    Service<vexa::IMapEventAggregator>().Trigger(OutOfTurnsEvent(true, 3));
    Frames(200);
    ASSERT_TRUE(Windows().GetTopWindow());
    EXPECT_EQ(OnScreen<SkarnGameUIController>().TopGroup->Alpha(), 1);
    PressBack();
    EXPECT_EQ(Windows().GetTopWindow()->State(), vexa::WindowState::Opened) << "he wanted a pause";
}

/// "Stop here" comes where the button was that hurries moves.
TEST_F(WindowsTest, NobodyGivesALevelUpWhoOnlyTapsOn)
{
    constexpr glm::vec2 Place{180, 47};
    for (const int pace : {12, 24, 36, 50, 57})
    {
        SCOPED_TRACE(std::to_string(pace) + " frames from tap to tap");
        const auto tapOnFor = [pace](int frames)
        {
            for (int frame = 0; frame + pace <= frames; frame += pace)
            {
                Tap(Place);
                Frames(pace - 2);
            }
        };
        tapOnFor(180);
        const auto offer =
            Windows().OpenWindowOnRoot(engine::Content::Get().Find<vexa::WindowDefinition>("OutOfTurns"));
        tapOnFor(120);
        ASSERT_TRUE(Windows().GetTopWindow());
        EXPECT_EQ(offer->WindowController()->State(), vexa::WindowState::Opened);
        Frames(60);
        Tap(Place);
        Frames(30);
        EXPECT_FALSE(Windows().GetTopWindow()) << "who has looked is heard at once";
    }
}

TEST_F(WindowsTest, NobodyPromisesAVideoThatIsNotThere)
{
    auto& adverts = dynamic_cast<engine::LocalAdverts&>(*engine::DeviceServices::Get().Adverts);
    const auto gemsHaveDot = []
    {
        return std::ranges::any_of(engine::Scenes::Get().FindAll<DynamicCurrencyOverlayItem>(),
                                   [](const auto* each) { return each->NotificationToggle->State(); });
    };
    EXPECT_TRUE(gemsHaveDot());
    adverts.Behaviour = engine::AdvertBehaviour::Refuses;
    adverts.OnRewardedVideoAvailabilityChanged.Dispatch(false);
    Frames(1);
    EXPECT_FALSE(gemsHaveDot());
    auto& window = Open<SkarnOutOfTurnsWindowController>("OutOfTurns");
    Frames(60);
    EXPECT_FALSE(window.VideoButton->IsActiveAndEnabled());
    adverts.Behaviour = engine::AdvertBehaviour::Plays;
    Frames(60);
    EXPECT_TRUE(window.VideoButton->IsActiveAndEnabled()) << "it came while the player still thought";
}

TEST_F(WindowsTest, ARatingIsAskedForOnceADayUntilThereIsOne)
{
    EXPECT_TRUE(RateAppWindowController::ShouldDisplay());
    auto& rating = Open<RateAppWindowController>("Rating");
    EXPECT_FALSE(RateAppWindowController::ShouldDisplay());
    Press(rating.CloseButton);
    EXPECT_TRUE(Windows().OpenedWindows().empty());

    constexpr std::int64_t minute = 600'000'000;
    std::int64_t& shown = GlobalData::ApplicationData().AppRateShownTicks;
    shown = engine::Clock::Get().UtcTicks() - (24 * 60 - 1) * minute;
    EXPECT_FALSE(RateAppWindowController::ShouldDisplay());
    shown -= 2 * minute;
    EXPECT_TRUE(RateAppWindowController::ShouldDisplay());

    Press(Open<RateAppWindowController>("Rating").RateButton);
    shown = 0;
    EXPECT_FALSE(RateAppWindowController::ShouldDisplay());
}

TEST_F(WindowsTest, HeroesJoinAndLearnForTheirPrice)
{
    auto& wallet = *Service<vexa::ICurrencyManager>().GlobalWallet();
    const auto has = [&](const char* currency) { return wallet.GetIntCurrencyPocket(currency)->Value(); };
    auto& heroes = Service<SkarnHeroManager>();
    auto& window = Open<HeroesWindowController>("Heroes");
    EXPECT_EQ(window.HeroLevel->Value(), "1");
    EXPECT_FALSE(window.LeftButton->Interactable());

    // The hedgehog costs 200 coins.
    Press(window.RightButton);
    EXPECT_EQ(window.HeroLevel->Value(), "?");
    EXPECT_TRUE(window.FreeFragmentsButton->GetSceneObject().ActiveSelf());
    Press(window.UnlockButton);
    EXPECT_EQ(heroes.GetCurrentHero()->HeroId, "fox");
    Windows().CloseWindowImmediately(Windows().GetTopWindow());
    wallet.AddCurrency<std::int32_t>("coins", 350, vexa::DirtyFlag::Manual);
    wallet.AddCurrency<std::int32_t>("pieces_hedgehog", 10, vexa::DirtyFlag::Manual);
    Frames(50);
    Press(window.UnlockButton);
    EXPECT_EQ(heroes.GetCurrentHero()->HeroId, "hedgehog");
    EXPECT_EQ(has("coins"), 150);
    EXPECT_THAT(Events(), testing::IsSupersetOf({testing::HasSubstr("hero_unlocked hero=hedgehog"),
                                                 testing::HasSubstr("onboarding ID=char_select_hedgehog")}));

    // The second level costs the rest.
    Press(window.UpgradeButton);
    EXPECT_EQ(heroes.GetCurrentHeroLevel(), 2);
    EXPECT_EQ(has("coins"), 0);
    EXPECT_EQ(has("pieces_hedgehog"), 0);
    EXPECT_THAT(Events(), testing::Contains(testing::HasSubstr("hero_upgraded hero=hedgehog_02")));
    EXPECT_EQ(window.HeroLevel->Value(), "2");

    // At the top there is nothing to pay for.
    heroes.HeroesData().SetHeroData({"hedgehog", true, 4});
    Press(window.LeftButton);
    Press(window.RightButton);
    EXPECT_FALSE(window.UpgradeButton->GetSceneObject().ActiveSelf());
    EXPECT_FALSE(window.FreeFragmentsButton->GetSceneObject().ActiveSelf());
    EXPECT_EQ(window.TargetFragmentsForProgressText->Text(), "-");
    EXPECT_EQ(window.HeroFragmentProgressBar->Progress(), 1);
    EXPECT_FALSE(window.ManaToCast.UpgradeBadge->ActiveSelf());
}

TEST_F(WindowsTest, AThumbThatTapsOnBuysNothingUntilItInsists)
{
    auto& wallet = *Service<vexa::ICurrencyManager>().GlobalWallet();
    const auto coins = [&] { return wallet.GetIntCurrencyPocket("coins")->Value(); };
    wallet.AddCurrency<std::int32_t>("coins", 350, vexa::DirtyFlag::Manual);
    const auto detail = Windows().OpenWindowOnRoot(engine::Content::Get().Find<vexa::WindowDefinition>("Heroes"));
    const auto& window = dynamic_cast<HeroesWindowController&>(*detail->WindowController());
    wallet.AddCurrency<std::int32_t>("coins", 5000, vexa::DirtyFlag::Manual);
    wallet.AddCurrency<std::int32_t>("pieces_hedgehog", 500, vexa::DirtyFlag::Manual);
    Frames(2);
    ASSERT_TRUE(window.UnlockButton->IsActiveAndEnabled());
    const auto tap = [&] { Tap(MiddleOf(window.UnlockButton->GetSceneObject())); };
    const auto tapOn = [&](int times)
    {
        for (int i = 0; i < times; ++i)
        {
            tap();
            Frames(22);
        }
    };
    tapOn(2);
    EXPECT_EQ(coins(), 5350);
    // The hero joins, and under the thumb lies his next level, then the one after it.
    tapOn(12);
    EXPECT_EQ(coins(), 5150);
    for (const int level : {1, 2})
    {
        Frames(22);
        tap();
        EXPECT_EQ(Service<SkarnHeroManager>().GetCurrentHeroLevel(), level);
        Frames(70);
        tap();
        EXPECT_EQ(Service<SkarnHeroManager>().GetCurrentHeroLevel(), level + 1);
    }
}

TEST_F(WindowsTest, OneBubbleAtATimeAndAnyTapClosesIt)
{
    auto& window = Open<HeroesWindowController>("Heroes");
    const auto& spell = window.AbilityController->AbilityIcons.front()->SpellInfoButton;
    const auto open = [&] {
        return std::pair(window.PowerIndex.Info->ActiveSelf(),
                         window.AbilityController->AbilityInfo->InfoToggle->State());
    };
    Tap(spell);
    EXPECT_EQ(open(), std::pair(false, true));
    Tap(window.PowerIndex.Button);
    EXPECT_EQ(open(), std::pair(true, false));
    Tap(window.PowerIndex.Button);
    EXPECT_EQ(open(), std::pair(false, false));
    Tap(spell);
    Tap({180, 770});
    EXPECT_EQ(open(), std::pair(false, false));
}

/// What he lacks is only noticed by the player who chose him, and who may have paid by then.
TEST_F(WindowsTest, EveryHeroIsWhole)
{
    for (const auto& hero : Service<SkarnHeroManager>().Heroes)
    {
        SCOPED_TRACE(hero->HeroId);
        for (const char* mood : {"_calm", "_cheer", "_lost"})
            EXPECT_TRUE(engine::Content::Get().Find<engine::Sprite>(hero->HeroId + mood))
                << "there is no picture " << hero->HeroId + mood;
    }
}

TEST_F(WindowsTest, AchievementsPayOnceForEachStep)
{
    auto& manager = Service<AAchievementsManager>();
    const std::string id = manager.Achievements()[3].ID();
    manager.UnlockAchievement(id);
    auto& window = Open<AchievementsWindow>("Achievements");
    AchievementsEntry& first = *window.Entries[0];
    const auto gems = [] { return Service<vexa::ICurrencyManager>().GetIntCurrencyPocket("gems")->Value(); };
    EXPECT_TRUE(first.IsClaimableToggle->State());
    Press(first.ClaimButton);
    EXPECT_EQ(gems(), 5);
    EXPECT_TRUE(first.Steps[0]->State());
    EXPECT_FALSE(first.IsClaimableToggle->State());
    EXPECT_THAT(Events(), testing::Contains(testing::HasSubstr("ach_claimed id=" + manager.Achievements()[3].ID())));
    Press(first.ClaimButton);
    EXPECT_EQ(gems(), 5);
    EXPECT_FALSE(manager.IsAchievementUnclaimed());
}

} // namespace
} // namespace skarn
