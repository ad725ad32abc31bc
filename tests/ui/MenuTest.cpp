#include "campaign/SkarnLevelManager.h"
#include "economy/CurrencyManager.h"
#include "economy/rewards/CurrencyRewards.h"
#include "engine/audio/Audio.h"
#include "engine/graphics/Texture.h"
#include "engine/input/Input.h"
#include "level/SkarnGame.h"
#include "mapgen/preview/MapPreviewLoader.h"
#include "money/exchange/ClaimReward.h"
#include "money/overlay/GivesWayToMoney.h"
#include "progress/GlobalData.h"
#include "ui/campaign/SkarnCampaignScreenController.h"
#include "ui/menu/SkarnMenuScreenController.h"
#include "ui/PlayedGame.h"
#include "ui/screens/SkarnCustomGameScreenController.h"
#include "ui/settings/ToggleSoundButton.h"

#include <gmock/gmock.h>
#include <set>
#include <thread>

namespace skarn
{
namespace
{

class MenuTest : public PlayedGame
{
protected:
    /// Over the land, by a share of the screen's width to the left.
    static void Swipe(float share)
    {
        Thumb::Swipe({300, 420}, {300 - share * 360, 420});
        Frames(80);
    }
    static int World() { return GlobalData::ApplicationData().CurrentWorldIndex; }
    SkarnMenuScreenController& Menu = OnScreen<SkarnMenuScreenController>();
};

TEST_F(MenuTest, SwipesAndArrowsChooseAWorld)
{
    EXPECT_FALSE(Menu.WorldPicker->PrevButton->Interactable());
    Swipe(0.08f);
    EXPECT_EQ(World(), 0);
    EXPECT_FLOAT_EQ(Menu.WorldPicker->RelativePosition(), 0);
    Swipe(0.2f);
    EXPECT_EQ(World(), 1);
    EXPECT_NEAR(Menu.WorldPicker->RelativePosition(), 1, 0.001);
    EXPECT_NEAR(Menu.WorldPicker->TitleGroup->Alpha(), 1, 0.001);
    // Nobody has won a level yet.
    EXPECT_FALSE(Menu.PlayButton->Interactable());
    EXPECT_FLOAT_EQ(Menu.PlayButtonGroup->Alpha(), 0.5f);
    Press(Menu.WorldPicker->PrevButton);
    EXPECT_EQ(World(), 0);
    EXPECT_TRUE(Menu.PlayButton->Interactable());

    // A thumb's swipe begins on an arrow.
    const glm::vec2 arrow = MiddleOf(Menu.WorldPicker->NextButton->GetSceneObject());
    Thumb::Swipe(arrow, arrow - glm::vec2(80, 0));
    Frames(80);
    EXPECT_EQ(World(), 1);
    Press(Menu.WorldPicker->PrevButton);

    // A finger that only stops the land lets it go on.
    Menu.WorldPicker->NextButton->Press();
    Frames(5);
    engine::Input::Get().TouchDown(0, {180, 420});
    Frames(20);
    EXPECT_LT(Menu.WorldPicker->RelativePosition(), 0.9);
    engine::Input::Get().TouchLifted(0, {180, 420});
    Frames(80);
    EXPECT_NEAR(Menu.WorldPicker->RelativePosition(), 1, 0.001);
}

/// The next one is still locked.
TEST_F(MenuTest, ASwipeBehindPlayLeadsToNoOtherWorld)
{
    Menu.PlayButton->Press();
    Swipe(0.2f);
    EXPECT_EQ(Service<vexa::ScreenManager>().CurrentScreenID(), "SkarnCampaignMenu");
    EXPECT_EQ(World(), 0);

    // But it counts as soon as the menu is back.
    Thumb::PressBack();
    Frames(20);
    Swipe(0.2f);
    EXPECT_EQ(World(), 1);
}

TEST_F(MenuTest, ComesBackWithItsLastWorldAndWithoutTheStars)
{
    GlobalData::ApplicationData().CurrentWorldIndex = 99;
    Service<vexa::ScreenManager>().ChangeScreen("SkarnMenu");
    Frames(60);
    auto& menu = OnScreen<SkarnMenuScreenController>();
    EXPECT_EQ(World(), 3);
    EXPECT_NEAR(menu.WorldPicker->RelativePosition(), 3, 0.001);
    EXPECT_TRUE(menu.MenuGroup->Interactable());
}

/// It is locked, and he taps before the menu has arrived.
TEST_F(MenuTest, BeginsWithTheWorldThatWasLookedAt)
{
    const glm::vec2 play = MiddleOf(Menu.PlayButton->GetSceneObject());
    GlobalData::ApplicationData().CurrentWorldIndex = 2;
    GlobalData::ApplicationDS().SetDirty(vexa::DirtyFlag::OnEndOfFrame);
    Frames(2);
    Folder.StartAgain();
    StartGame(1);
    for (int taps = 0; taps < 40; ++taps)
    {
        Tap(play);
        Frames(4);
    }
    Frames(100);
    EXPECT_EQ(Service<vexa::ScreenManager>().CurrentScreenID(), "SkarnMenu");
    EXPECT_EQ(World(), 2);
    Swipe(-0.4f);
    Swipe(-0.4f);
    EXPECT_TRUE(OnScreen<SkarnMenuScreenController>().PlayButton->Interactable());
}

/// The player stays in the menu, and can use it.
TEST_F(MenuTest, OutlivesAWayThatLeadsNowhere)
{
    Menu.CampaignScreenName = "Nowhere";
    Press(Menu.PlayButton);
    EXPECT_FALSE(Menu.MenuGroup->Interactable());
    engine::Input::Get().KeyDown(engine::Key::Back);
    Frames(120);
    EXPECT_TRUE(Windows().OpenedWindows().empty());
    EXPECT_TRUE(Menu.MenuGroup->Interactable());
    EXPECT_TRUE(Menu.HasFocus());
}

/// Over a level nobody would write down that it was taken, and it would be there again and again.
TEST_F(MenuTest, NoGiftOpensOnTheWayToALevel)
{
    for (int level = 0; level < 20; ++level)
        GlobalData::MainCampaignData()->SetCampaignLevelData({level, {3}});
    Service<vexa::ScreenManager>().ChangeScreen("SkarnCampaignMenu");
    Frames(100);
    auto& page = OnScreen<SkarnCampaignScreenController>();
    Press(page.LeftButton);
    page.Buttons[0]->View->NewGameButton->Press();
    Press(page.ProgressController->GiftButton);
    EXPECT_EQ(Service<vexa::ScreenManager>().CurrentScreenID(), "SkarnLevel");
    EXPECT_TRUE(Windows().OpenedWindows().empty());
}

TEST_F(MenuTest, NobodyIsAskedForARatingRightBehindABundle)
{
    GlobalData::ApplicationData().LevelsPlayed = 16;
    Service<vexa::ICurrencyManager>().AddCurrency("gems", 100, vexa::DirtyFlag::Manual);
    for (int level = 0; level < 17; ++level)
        GlobalData::MainCampaignData()->SetCampaignLevelData({level, {3}});
    Service<vexa::ScreenManager>().ChangeScreen("SkarnCampaignMenu");
    Frames(100);
    EXPECT_TRUE(Windows().GetOpenedWindow("Bundle"));
    PressBack();
    Frames(100);
    EXPECT_TRUE(Windows().OpenedWindows().empty());
    Open<vexa::BaseWindowController>("Shop");
    PressBack();
    Frames(100);
    EXPECT_TRUE(Windows().GetOpenedWindow("Rating"));
}

/// Also when their maps are made beside the game, by a generator that the campaign has left as it needed it.
TEST_F(MenuTest, LeadsToLevelsAndToMapsOfOnesOwn)
{
    const auto levelOpens = []
    {
        for (int i = 0; i < 5000; ++i, std::this_thread::yield())
        {
            Frames(1);
            const auto worlds = engine::Scenes::Get().FindAll<SkarnGameWorld>();
            if (!worlds.empty() && worlds.front()->MapData())
                return true;
        }
        return false;
    };
    auto& generator = *engine::Content::Get().Find<SkarnNodeMapGenerator>("BasicGenerator");
    generator.AsyncProcessing = true;
    Service<SkarnLevelManager>().GenerateLevel(0, 2, true);
    EXPECT_TRUE(levelOpens());

    Frames(100);
    generator.AsyncProcessing = false;
    generator.SetBiomes({generator.GetSkarnBiomes().front()});
    Service<vexa::ScreenManager>().ChangeScreen("SkarnCustomGame");
    Frames(100);
    std::set<int> greens;
    for (const engine::Color32& pixel : OnScreen<vexa::MapPreviewLoader>().DestRawImage->GetTexture()->Pixels().Pixels)
        greens.insert(pixel.g);
    EXPECT_EQ(greens.size(), 4u) << "Play opens four biomes";
    auto& maps = OnScreen<SkarnCustomGameScreenController>();
    Tap(MiddleOf(maps.WidthInput->GetSceneObject()) - glm::vec2(15, 0));
    engine::Input::Get().KeyDown(engine::Key::Backspace);
    Frames(1);
    EXPECT_EQ(maps.WidthInput->Text(), "") << "The tap lands before the digit";
    maps.WidthInput->SetText("21");
    EXPECT_FALSE(maps.PreviewButton->IsInteractable());
    maps.WidthInput->SetText("20");
    EXPECT_TRUE(maps.PreviewButton->IsInteractable());
    maps.SeedInput->SetText("5000");
    Press(maps.PreviewButton);
    EXPECT_EQ(maps.SeedInput->Text(), "5000") << "What is typed is shown first";
    Press(maps.PreviewButton);
    const std::string drawn = maps.SeedInput->Text();
    EXPECT_NE(drawn, "5000");
    generator.AsyncProcessing = true;
    maps.NewGameButton->Press();
    EXPECT_TRUE(levelOpens());

    Frames(100);
    generator.AsyncProcessing = false;
    Service<vexa::IMapEventAggregator>().Trigger(QuitMapEvent());
    Frames(100);
    EXPECT_EQ(OnScreen<SkarnCustomGameScreenController>().SeedInput->Text(), drawn);
}

TEST_F(MenuTest, ATitleGivesWayToMoneyThatFliesIn)
{
    Service<vexa::ScreenManager>().ChangeScreen("SkarnCampaignMenu");
    Frames(200);
    // The menu behind the page has one, too.
    GivesWayToMoney& heading = *engine::Scenes::Get().FindAll<GivesWayToMoney>().back();
    const auto& title = *heading.GetSceneObject().GetComponent<engine::CanvasGroup>();
    EXPECT_EQ(title.Alpha(), 1);
    for (const char* currency : {"mana_potion", "pieces_fox"})
        ClaimReward(vexa::ToRewardInstance(vexa::CurrencyAmountInt(currency, 3)), nullptr, &heading);
    Frames(60);
    EXPECT_EQ(title.Alpha(), 0);
    Frames(300);
    EXPECT_EQ(title.Alpha(), 1);
}

TEST_F(MenuTest, SoundButtonsFollowTheSettings)
{
    Open<WindowControllerExtended>("Settings");
    std::vector<ToggleSoundButton*> buttons = engine::Scenes::Get().FindAll<ToggleSoundButton>();
    ASSERT_EQ(buttons.size(), 3u);
    const auto states = [&]
    {
        std::vector<bool> on;
        for (const ToggleSoundButton* button : buttons)
            on.push_back(button->SoundToggle->State());
        return on;
    };
    const auto press = [&](std::size_t index)
    { Press(buttons[index]->GetSceneObject().GetComponent<engine::Button>()); };
    EXPECT_EQ(states(), (std::vector{true, true, true}));
    press(1);
    EXPECT_EQ(states(), (std::vector{true, false, true}));
    press(0);
    EXPECT_EQ(states(), (std::vector{false, false, false}));
    press(2);
    press(0);
    EXPECT_EQ(states(), (std::vector{true, false, false})) << "a switch works while all is muted";
    EXPECT_TRUE(GlobalData::ApplicationData().MuteMusic);
}

} // namespace
} // namespace skarn
