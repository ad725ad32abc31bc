#include "economy/CurrencyManager.h"
#include "engine/base/Screen.h"
#include "engine/content/Content.h"
#include "engine/content/Instantiate.h"
#include "engine/device/AdvertScreen.h"
#include "engine/device/DeviceServices.h"
#include "engine/device/LocalAdverts.h"
#include "engine/device/LocalAnalytics.h"
#include "engine/text/Languages.h"
#include "engine/text/Localize.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Button.h"
#include "level/heroes/SkarnHeroManager.h"
#include "offers/HexSpecialOfferManager.h"
#include "offers/OfferManager.h"
#include "offers/ShortcutOfferController.h"
#include "progress/GlobalData.h"
#include "support/SaveFolder.h"
#include "support/StartGame.h"
#include "view/screens/ScreenManager.h"
#include "view/windows/BaseWindowController.h"

#include <gmock/gmock.h>

using namespace skarn;

namespace
{

/// Offers in the whole game, taken by a player.
class OfferWindowsTest : public testing::Test
{
protected:
    OfferWindowsTest() : Folder(false)
    {
        Begin();
        Wallet->AddCurrency<std::int32_t>("gems", 86, vexa::DirtyFlag::Manual);
    }

    void Begin()
    {
        engine::Screen::Get().SetSize({720, 1560});
        engine::Languages::Get().Load("content/languages");
        StartGame(80);
        Wallet = vexa::AGame::Service<vexa::ICurrencyManager>()->GlobalWallet();
        Windows = vexa::AGame::Service<vexa::WindowManager>();
    }

    static void Frames(int count)
    {
        for (int i = 0; i < count; ++i)
            engine::FrameLoop::Get().Run(1 / 60.0);
    }
    std::int32_t Has(const char* currency) const { return Wallet->GetIntCurrencyPocket(currency)->Value(); }
    /// Ends the test when another window is in front.
    engine::SceneObject& Part(const std::string& window, const std::string& path) const
    {
        const auto top = Windows->GetTopWindow();
        const std::string inFront = top ? top->GetWindowDefinition().ID : "none";
        if (inFront != window)
            throw std::runtime_error("The window " + window + " was expected, and " + inFront + " is in front");
        if (engine::SceneObject* part = top->RootObject()->FindChild(path))
            return *part;
        throw std::runtime_error("The window " + window + " has no " + path);
    }
    void Press(const std::string& window, const std::string& button)
    {
        Part(window, button).GetComponent<engine::Button>()->Press();
        Frames(80);
    }
    void OpenShop()
    {
        Windows->OpenWindowOnRoot(engine::Content::Get().Find<vexa::WindowDefinition>("Shop"));
        Frames(80);
    }
    static std::string LastEvent()
    {
        return dynamic_cast<engine::LocalAnalytics&>(*engine::DeviceServices::Get().Analytics).LastEvents().back();
    }

    SaveFolder Folder;
    vexa::Wallet* Wallet = nullptr;
    vexa::WindowManager* Windows = nullptr;
};

TEST_F(OfferWindowsTest, WhatIsMissingCanBeSwapped)
{
    const auto missing = std::make_shared<vexa::CurrencyAmountInt>("pieces_fox", 8);
    ASSERT_TRUE(vexa::AGame::Service<vexa::IOfferManager>()->DisplayOffer({missing}));
    Frames(80);
    Press("Offer", "Content/Buy");
    EXPECT_EQ(Has("gems"), 66);
    EXPECT_EQ(Has("pieces_fox"), 10);
    EXPECT_FALSE(Windows->GetTopWindow());
    EXPECT_EQ(LastEvent(), "OfferConsumed offer=gems_to_pieces_fox_10");
}

/// He hears at once where all of it comes from, not behind a row of windows.
TEST_F(OfferWindowsTest, WhoHasNothingToSwapSeesOneWindow)
{
    const auto potion = std::make_shared<vexa::CurrencyAmountInt>("mana_potion", 1);
    engine::Content& content = engine::Content::Get();
    content.Find<BasicOfferGenerator>("ShopOffers")->VirtualCurrencyOffers.front()->Price = {
        content.Find<vexa::CurrencyDefinitionInt>("Coins"), 200};
    const auto text = [&] { return Part("Offer", "Content/Sentence").GetComponent<engine::Localize>()->Term(); };
    for (const bool hasGems : {false, true})
    {
        if (!hasGems)
            Wallet->SpendCurrency<std::int32_t>("gems", 86, vexa::DirtyFlag::Manual);
        ASSERT_TRUE(vexa::AGame::Service<vexa::IOfferManager>()->DisplayOffer({potion}));
        Frames(80);
        EXPECT_EQ(text(), hasGems ? "Offer/Text" : "Offer/EarnText");
        Press("Offer", "Content/Buy");
        EXPECT_EQ(Windows->OpenedWindows().size(), hasGems ? 2u : 1u);
        Press("Offer", "Content/Actions/Close");
        Wallet->AddCurrency<std::int32_t>("gems", 20, vexa::DirtyFlag::Manual);
    }
}

/// Then a clock takes the place of the button.
TEST_F(OfferWindowsTest, FreeGemsComeEveryFourHours)
{
    OpenShop();
    const engine::SceneObject& row = Part("Shop", "Content/FreeGems");
    const auto& watch = *row.FindChild("Watch")->GetComponent<engine::Button>();
    Press("Shop", "Content/FreeGems/Watch");
    const engine::Canvas& topmost = *engine::Canvases::Get().FromAbove().front();
    EXPECT_TRUE(topmost.GetSceneObject().GetComponentInParents<engine::AdvertScreen>()) << "the video is not seen";
    Frames(400);
    EXPECT_EQ(Has("gems"), 91);
    EXPECT_FALSE(watch.GetSceneObject().ActiveSelf());
    EXPECT_TRUE(row.FindChild("Left")->ActiveSelf());
    engine::Clock& clock = engine::Clock::Get();
    clock.SetManual(clock.UtcTicks() + 4 * 3600 * engine::TimeSpan::TicksPerSecond);
    Frames(20);
    EXPECT_TRUE(watch.GetSceneObject().ActiveSelf() && watch.IsInteractable());
    EXPECT_FALSE(row.FindChild("Left")->ActiveSelf());

    // So late that the video was taken for broken off.
    dynamic_cast<engine::LocalAdverts&>(*engine::DeviceServices::Get().Adverts).Behaviour =
        engine::AdvertBehaviour::RewardsLate;
    Press("Shop", "Content/FreeGems/Watch");
    Frames(600);
    EXPECT_EQ(Has("gems"), 96);
    EXPECT_FALSE(watch.GetSceneObject().ActiveSelf());
}

/// One reward after the other.
TEST_F(OfferWindowsTest, AShortcutHasThreeVideosForEachVisit)
{
    engine::SceneObject& object =
        engine::Instantiate(*engine::Content::Get().FindTemplate("ShortcutOffer"), Windows->TopUI.Get());
    auto& shortcut = *object.GetComponent<ShortcutOfferController>();
    shortcut.OnShowView(nullptr);
    const auto watch = [&](const char* id)
    {
        EXPECT_EQ(shortcut.LocationID(), id);
        shortcut.Button->Press();
        Frames(400);
    };
    shortcut.ShowNextOffer();
    for (const char* id : {"video_coins_0", "video_pieces_0", "video_potion_0"})
        watch(id);
    EXPECT_FALSE(shortcut.Button->GetSceneObject().ActiveSelf());
    const auto& heroes = *vexa::AGame::Service<SkarnHeroManager>();
    heroes.HeroesData().SetHeroData({heroes.GetCurrentHero()->HeroId, true, SkarnHeroManager::HeroMaxLevelDefault});
    shortcut.ShowNextOffer();
    watch("video_coins_1");
    EXPECT_EQ(shortcut.LocationID(), "video_potion_1") << "he needs no more pieces";
    EXPECT_EQ(Has("coins"), 175);
    EXPECT_EQ(Has("pieces_fox"), 4);
    EXPECT_EQ(Has("mana_potion"), 1);
}

/// Who has watched a video to its end gets what it promised, once, and then has to wait, whatever comes in between.
TEST_F(OfferWindowsTest, EveryVideoPaysOnce)
{
    struct Place
    {
        const char* Currency;
        int Pays;
        const char* Timer;
        std::function<engine::Button*()> Open;
    };
    const Place places[] = {
        {"gems", 5, "FreeGems",
         [this]
         {
             OpenShop();
             return Part("Shop", "Content/FreeGems/Watch").GetComponent<engine::Button>();
         }},
        {"coins", 100, "VideoCoins",
         [this]
         {
             auto& shortcut =
                 *engine::Instantiate(*engine::Content::Get().FindTemplate("ShortcutOffer"), Windows->TopUI.Get())
                      .GetComponent<ShortcutOfferController>();
             shortcut.OnShowView(nullptr);
             shortcut.ShowNextOffer();
             return shortcut.Button.Get();
         }},
    };
    enum class What
    {
        Nothing,
        PlayerBreaksOff,
        RewardComesLate,
        RewardComesTwice,
        ButtonIsGone,
        KilledBehindTheVideo
    };
    for (const Place& place : places)
        for (const What what : {What::Nothing, What::PlayerBreaksOff, What::RewardComesLate, What::RewardComesTwice,
                                What::ButtonIsGone, What::KilledBehindTheVideo})
        {
            SCOPED_TRACE(testing::Message() << place.Currency << ", " << static_cast<int>(what));
            std::filesystem::remove_all(Folder.Path());
            std::filesystem::create_directory(Folder.Path());
            Folder.StartAgain();
            Begin();
            engine::Button* button = place.Open();
            auto& adverts = dynamic_cast<engine::LocalAdverts&>(*engine::DeviceServices::Get().Adverts);
            if (what == What::RewardComesLate)
                adverts.Behaviour = engine::AdvertBehaviour::RewardsLate;
            button->Press();
            Frames(30);
            if (what == What::PlayerBreaksOff)
                engine::Scenes::Get().FindAll<engine::AdvertScreen>().at(0)->Close();
            if (what == What::ButtonIsGone)
                engine::Destroy(&button->GetSceneObject());
            if (what == What::KilledBehindTheVideo)
            {
                adverts.OnRewardedVideoRewarded.Dispatch("");
                Folder.StartAgain();
                Begin();
            }
            Frames(600);
            if (what == What::RewardComesTwice)
                adverts.OnRewardedVideoRewarded.Dispatch("");
            Frames(2);
            EXPECT_EQ(Has(place.Currency), what == What::PlayerBreaksOff ? 0 : place.Pays);
            EXPECT_EQ(vexa::AGame::Service<vexa::ITimerManager>()->IsTimerRunning(place.Timer),
                      what != What::PlayerBreaksOff);
            EXPECT_TRUE(what != What::PlayerBreaksOff || button->IsInteractable());
        }
}

/// Whatever else is called the same.
TEST_F(OfferWindowsTest, ABundleSellsWhatItShows)
{
    const auto currency = [](const char* name)
    { return engine::Content::Get().Find<vexa::CurrencyDefinitionInt>(name); };
    auto bundle = std::make_shared<SpecialOfferDefinition>();
    bundle->OfferID = "potion_1";
    bundle->Price = {currency("Gems"), 30};
    bundle->RandomCurrency = {currency("FoxPieces"), currency("OwlPieces")};
    bundle->RandomCurrencyAmount = 12;
    auto& offers = *vexa::AGame::Service<HexSpecialOfferManager>();
    offers.FirstOfferAfterLevelCount = 0;
    offers.Config.SpecialOffersGenerators = {bundle};
    ASSERT_TRUE(offers.TryStartOffer());
    Frames(100);
    const auto& hero = *Part("Bundle", "Content/Hero/Picture").GetComponent<engine::Image>();
    const bool isForOwl =
        hero.GetSprite() == engine::Content::Get().Find<SkarnPlayerHeroPreset>("Owl")->HeroImageCheering;
    auto& buy = *Part("Bundle", "Content/Buy").GetComponent<engine::Button>();
    for (int i = 0; i < 3; ++i)
        buy.Press();
    EXPECT_EQ(Has("gems"), 56);
    EXPECT_EQ(Has(isForOwl ? "pieces_owl" : "pieces_fox"), 12);
}

TEST_F(OfferWindowsTest, ABundleIsSoldOnce)
{
    for (int level = 0; level < 15; ++level)
        GlobalData::MainCampaignData()->SetCampaignLevelData({level, {1}});
    auto& offers = *vexa::AGame::Service<HexSpecialOfferManager>();
    // It comes by itself when the player comes to the menu.
    vexa::AGame::Service<vexa::ScreenManager>()->ChangeScreen("SkarnMenu");
    Frames(100);
    Press("Bundle", "Content/Actions/Close");
    // The shop leads back to it.
    OpenShop();
    Press("Shop", "Content/Potions/Bundle/Open");
    Press("Bundle", "Content/Buy");
    EXPECT_FALSE(Part("Shop", "Content/Potions/Bundle").ActiveSelf());
    EXPECT_EQ(Part("Shop", "Content/Potions/NextBundle/Time").GetComponent<engine::Label>()->Text(), "6d 23h");
    Press("Shop", "Content/Actions/Close");
    EXPECT_EQ(Has("gems"), 46);
    EXPECT_EQ(Has("pieces_fox"), 25) << "the only hero who has joined";
    EXPECT_EQ(Has("coins"), 600);
    EXPECT_FALSE(Windows->GetTopWindow());
    EXPECT_FALSE(offers.GetActiveOffer());
    EXPECT_FALSE(offers.TryStartOrShowOffer());
}

} // namespace
