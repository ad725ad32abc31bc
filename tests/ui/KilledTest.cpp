#include "campaign/achievements/AAchievementsManager.h"
#include "campaign/SkarnLevelManager.h"
#include "economy/CurrencyManager.h"
#include "engine/device/DeviceServices.h"
#include "engine/device/LocalAdverts.h"
#include "level/heroes/SkarnHeroManager.h"
#include "offers/HexSpecialOfferManager.h"
#include "offers/TimedOutVideoReward.h"
#include "offers/windows/SpecialOfferWindowController.h"
#include "support/KillPoints.h"
#include "ui/achievements/AchievementsWindow.h"
#include "ui/afterlevel/SkarnAfterLevelWindowController.h"
#include "ui/campaign/SkarnCampaignScreenController.h"
#include "ui/gifts/GiftWindowController.h"
#include "ui/heroes/HeroesWindowController.h"
#include "ui/Person.h"
#include "ui/PlayedGame.h"

#include <cstdlib>
#include <fmt/format.h>

namespace skarn
{
namespace
{

/// Something that the player earns or pays for. Whoever does it again when it is done gets nothing and pays nothing.
struct Event
{
    const char* Name;
    std::function<void()> Prepare;
    std::function<void()> Do;
    /// For a video that can only be watched once, the same without it.
    std::function<void()> DoWithoutVideo = {};
};

class KilledTest : public PlayedGame
{
protected:
    template <class T>
    static T* Top()
    {
        const auto top = Windows().GetTopWindow();
        return top ? dynamic_cast<T*>(top->WindowController()) : nullptr;
    }
    static void Give(const char* currency, int amount)
    {
        Service<vexa::ICurrencyManager>().GlobalWallet()->AddCurrency<std::int32_t>(currency, amount,
                                                                                    vexa::DirtyFlag::OnEndOfFrame);
    }
    static void WinLevels(int count)
    {
        for (int level = 0; level < count; ++level)
            GlobalData::MainCampaignData()->SetCampaignLevelData({level, {3}});
    }
    static void Watch(const engine::Ref<VideoButton>& button)
    {
        Press(button->Button);
        Frames(60);
    }

    static void WinLevel(bool watchesVideo)
    {
        Service<SkarnLevelManager>().GenerateLevel(0, 4, true);
        Frames(100);
        Service<vexa::IMapEventAggregator>().Trigger(LevelEndedEvent(true));
        Frames(300);
        auto* result = Top<SkarnAfterLevelWindowController>();
        ASSERT_TRUE(result);
        if (watchesVideo)
            Watch(result->VideoButton);
        Press(result->NoThanksBtn);
        Press(result->ContinueNoBonusBtn);
        Press(result->MainMenuBtn);
    }
    static void TakeGift(bool watchesVideo)
    {
        auto* gift = Top<GiftWindowController>();
        if (!gift)
            return;
        Press(gift->OpenGiftButton);
        if (watchesVideo)
            Watch(gift->ClaimVideoButton);
        Press(gift->ClaimCloseButton);
        Frames(120);
    }
    static void TakeGiftsOfResult(bool watchesVideo)
    {
        ShowAfterLevelWindowEvent result;
        result.Won = true;
        result.Stars = result.OldStars = 3;
        result.LevelNumber = 5;
        Windows().OpenWindowOnRoot(engine::Content::Get().Find<vexa::WindowDefinition>("AfterLevel"),
                                   std::make_shared<AfterLevelArgs>(result));
        Frames(200);
        TakeGift(watchesVideo);
    }
    static void TakeGiftOfPage()
    {
        Service<vexa::ScreenManager>().ChangeScreen("SkarnCampaignMenu");
        Frames(100);
        Windows().CloseAllWindowsImmediately();
        Press(OnScreen<SkarnCampaignScreenController>().LeftButton);
        Press(OnScreen<CampaignPageProgressController>().GiftButton);
        TakeGift(true);
    }
    static void HireAndTeachHero()
    {
        auto& window = Open<HeroesWindowController>("Heroes");
        while (window.LeftButton->Interactable())
            Press(window.LeftButton);
        Press(window.RightButton);
        Press(window.UnlockButton);
        if (Service<SkarnHeroManager>().GetCurrentHeroLevel() == 1)
            Press(window.UpgradeButton);
    }
    static void ClaimAchievement()
    {
        AchievementsEntry& first = *Open<AchievementsWindow>("Achievements").Entries[0];
        if (first.IsClaimableToggle->State())
            Press(first.ClaimButton);
    }
    static void WatchForGems()
    {
        Open<vexa::BaseWindowController>("Shop");
        const auto& offer = OnScreen<TimedOutVideoReward>();
        if (!offer.TimerController->IsRunning())
            Watch(offer.VideoButton);
    }
    static void BuyBundle()
    {
        auto& offers = Service<HexSpecialOfferManager>();
        if (!offers.GetActiveOffer())
            return;
        offers.ShowActiveOffer();
        Frames(100);
        Press(Top<SpecialOfferWindowController>()->BuyButton->Button);
    }

    void StartAgain(const KillPoints::Disk& disk)
    {
        KillPoints::Restore(Folder.Path(), disk);
        Folder.StartAgain();
        // His files say whether he has had his first lesson.
        StartGame(40, !disk.empty());
        auto& adverts = dynamic_cast<engine::LocalAdverts&>(*engine::DeviceServices::Get().Adverts);
        adverts.Seconds = 0.2f;
    }

    static int Kills(int usual)
    {
        const char* setting = std::getenv("KILLS");
        return setting ? std::atoi(setting) : usual;
    }
    static int Owned(const char* currency)
    {
        return Service<vexa::ICurrencyManager>().GlobalWallet()->GetIntCurrencyPocket(currency)->Value();
    }
    static int Videos() { return GlobalData::ApplicationData().VideoAdsCompleted; }
    /// What the player owns, and what for.
    static std::string Books()
    {
        const AppDataSO& data = GlobalData::ApplicationData();
        std::string books =
            fmt::format("{} videos, {} levels, {} stars for gifts, {} and {} gifts, {} of pages", Videos(),
                        GlobalData::MainCampaignData()->GetCompletedLevelsCount(),
                        data.CurrentGiftProgressStars + data.NewGiftStars, data.GiftsClaimed, data.LevelsRewarded,
                        GlobalData::MainCampaignData()->GetNumberOfPageGiftClaimed());
        const auto& heroes = Service<SkarnHeroManager>();
        books +=
            fmt::format(", {} heroes of {} levels", heroes.GetUnlockedHeroesCount(), heroes.GetUpgradedHeroesCount());
        for (const char* currency : {"coins", "gems", "mana_potion", "pieces_fox", "pieces_hedgehog"})
            books += fmt::format(", {} {}", Owned(currency), currency);
        return books;
    }
};

/// Kills the game at the renamings of save files while the player earns or buys something, starts it again and lets him
/// do what is left. KILLS=1000 tries all of them and tells.
TEST_F(KilledTest, TheBooksBalance)
{
    const auto wanted = static_cast<std::size_t>(Kills(5));
    const auto ownsMuch = []
    {
        Give("coins", 5000);
        Give("gems", 500);
        Give("pieces_hedgehog", 100);
    };
    const Event events[] = {
        {"a level won", [] { WinLevels(4); }, [] { WinLevel(false); }},
        {"a level won, with its video", [] { WinLevels(4); }, [] { WinLevel(true); }, [] { WinLevel(false); }},
        {"a gift for stars", [] { GlobalData::ApplicationData().CurrentGiftProgressStars = 20; },
         [] { TakeGiftsOfResult(false); }},
        {"a gift for stars, with its video", [] { GlobalData::ApplicationData().CurrentGiftProgressStars = 20; },
         [] { TakeGiftsOfResult(true); }},
        {"a gift for levels, with its video", [] { WinLevels(5); }, [] { TakeGiftsOfResult(true); }},
        {"a gift for a page, with its video", [] { WinLevels(20); }, TakeGiftOfPage},
        {"a hero hired and taught", ownsMuch, HireAndTeachHero},
        {"an achievement",
         []
         { Service<AAchievementsManager>().UnlockAchievement(Service<AAchievementsManager>().Achievements()[3].ID()); },
         ClaimAchievement},
        {"gems for a video", [] {}, WatchForGems},
        {"a bundle",
         [&]
         {
             ownsMuch();
             WinLevels(15);
             Service<HexSpecialOfferManager>().TryStartOffer();
         },
         BuyBundle},
    };
    for (const Event& event : events)
    {
        SCOPED_TRACE(event.Name);
        StartAgain({});
        event.Prepare();
        GlobalData::ApplicationDS().SetDirty(vexa::DirtyFlag::OnEndOfFrame);
        Frames(2);
        const KillPoints::Disk before = KillPoints::Read(Folder.Path());
        const std::string atFirst = Books();
        std::map<int, std::string> expected;
        if (event.DoWithoutVideo)
        {
            event.DoWithoutVideo();
            expected[Videos()] = Books();
            StartAgain(before);
        }
        std::vector<KillPoints::Disk> disks;
        {
            KillPoints points(Folder.Path());
            event.Do();
            disks = points.All();
        }
        expected[Videos()] = Books();
        EXPECT_NE(Books(), atFirst);

        int wrong = 0;
        const std::size_t step = std::max<std::size_t>(1, disks.size() / wanted);
        for (std::size_t i = step - 1; i < disks.size(); i += step)
        {
            StartAgain(disks[i]);
            event.Do();
            if (Books() != expected[Videos()] && ++wrong == 1)
                ADD_FAILURE() << "killed at renaming " << i << ": " << Books() << "\ninstead of " << expected[Videos()];
        }
        EXPECT_EQ(wrong, 0);
        if (wanted > 5)
            fmt::print("{:3} kills, {:3} wrong: {}\n", (disks.size() + step - 1) / step, wrong, event.Name);
    }
}

/// Somebody plays, shops and looks around, and is killed at some renaming, again and again. The statistics count every
/// coin that came and went. KILLS=500 takes some minutes.
TEST_F(KilledTest, ALifeFullOfKillsAddsUp)
{
    const int kills = Kills(10);
    engine::Random random(kills);
    StartAgain({});
    Give("coins", 2000);
    Person person(kills);
    int won = 0;
    for (int kill = 0; kill < kills; ++kill)
    {
        SCOPED_TRACE(fmt::format("kill {}, {}", kill, person.Story()));
        KillPoints::Disk left;
        {
            KillPoints points(Folder.Path());
            const auto renamings = static_cast<std::size_t>(random.Next(1, 40));
            for (int steps = 0; steps < 300 && points.Count() < renamings; ++steps)
                person.Step();
            left = points.All().at(std::min(renamings, points.Count()) - 1);
        }
        StartAgain(left);
        const StatisticsSO& statistics = GlobalData::StatisticsData();
        ASSERT_EQ(Owned("coins"), statistics.CollectedCoins - statistics.SpentCoins);
        ASSERT_GE(Person::WonLevels() + 1, won) << "more than the last level is lost";
        won = Person::WonLevels();
    }
    if (kills > 10)
        fmt::print("{}\n", Books());
}

} // namespace
} // namespace skarn
