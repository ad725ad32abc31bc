#include "campaign/SkarnLevelManager.h"
#include "ui/level/SkarnIngameTopUI.h"
#include "ui/level/SkarnNavigationUIController.h"
#include "ui/PlayedGame.h"
#include "ui/windows/PausedLevelDisplay.h"
#include "view/controls/Toggles.h"

namespace skarn
{
namespace
{

class HudTest : public PlayedGame
{
protected:
    /// Below the number of moves; a red one warns.
    static const engine::Sprite* Badge()
    {
        const engine::SceneObject& badge = OnScreen<SkarnIngameTopUI>().TurnIndicatorAnimator->GetSceneObject();
        return badge.GetComponent<engine::Image>()->GetSprite().Get();
    }
};

TEST_F(HudTest, AStepShowsWhatItBrings)
{
    Service<SkarnLevelManager>().GenerateLevel(0, 39, true);
    Frames(30);
    const auto& bar = OnScreen<SkarnNavigationUIController>();
    const auto look = [](const SkarnChangeHeightButton& button)
    {
        return !button.Button->Interactable()     ? "none"
               : button.WayOnToggle->State()      ? "way on"
               : button.ButtonToggleList->State() ? "idle"
                                                  : "land";
    };
    const struct
    {
        std::vector<int> Land;
        int Height;
        const char *Lower, *Raise;
    } cases[] = {
        {{3, 2, 0}, 0, "none", "land"},   {{3, 2, 0}, 1, "land", "idle"},     {{0, 2, 0}, 0, "none", "way on"},
        {{0, 0, 4}, 0, "none", "way on"}, {{1, 0, 4}, 1, "way on", "way on"}, {{5, 0, 4}, 0, "none", "idle"},
        {{0, 0, 4}, 1, "idle", "way on"},
    };
    for (const auto& [land, height, lower, raise] : cases)
    {
        bar.LowerTerrainButton->UpdateButton(land, height);
        bar.RaiseTerrainButton->UpdateButton(land, height);
        const std::string place = testing::PrintToString(land) + " from " + std::to_string(height);
        EXPECT_STREQ(look(*bar.LowerTerrainButton), lower) << place;
        EXPECT_STREQ(look(*bar.RaiseTerrainButton), raise) << place;
    }
}

/// Whoever only asks what it does pays nothing.
TEST_F(HudTest, AMoveThatWinsNothingIsAskedForTwice)
{
    StartLevel({6, 7}, 127, 3, 2, 9);
    Frames(200);
    const auto& bar = OnScreen<SkarnNavigationUIController>();
    const auto& world = OnScreen<SkarnGameWorld>();
    ASSERT_TRUE(bar.RaiseTerrainButton->ButtonToggleList->State());
    const auto press = [&](const auto& button)
    {
        Press(button->Button);
        return world.TurnNumber();
    };
    EXPECT_EQ(press(bar.RaiseTerrainButton), 0);
    Frames(120);
    EXPECT_EQ(press(bar.RaiseTerrainButton), 0) << "forgotten by now";
    EXPECT_EQ(press(bar.RaiseTerrainButton), 1);
    Frames(200);
    ASSERT_TRUE(bar.LowerTerrainButton->WayOnToggle->State());
    const auto colours = engine::Scenes::Get().FindAll<SkarnChangeColorButton>();
    const auto idle =
        std::ranges::find_if(colours, [](const auto* colour) { return colour->ButtonToggleList->State(); });
    ASSERT_NE(idle, colours.end());
    EXPECT_EQ(press(*idle), 1);
    EXPECT_EQ(press(*idle), 2);
    Frames(200);
    EXPECT_EQ(press(bar.LowerTerrainButton), 3);
}

/// After the last move for three stars the next one costs a star.
TEST_F(HudTest, PauseTellsTheStarsThatTheLevelShows)
{
    Service<SkarnLevelManager>().GenerateLevel(0, 39, true);
    Frames(200);
    const auto& rules = OnScreen<SkarnGameStateController>();
    auto& bus = Service<vexa::IMapEventAggregator>();
    bus.Trigger(PlayerMovesChangedEvent(rules.CurrentPlayer(), rules.GetCompletionTurns(), false));
    bus.Trigger(TurnEndedEvent(false));
    const auto& top = OnScreen<SkarnIngameTopUI>();
    EXPECT_EQ(top.ShownStars(), 2);
    // A fast player does not wait until the star has paid.
    Frames(10);
    EXPECT_GT(top.PayingStar->GetColor().a, 0);
    bus.Trigger(PlayerMovesChangedEvent(rules.CurrentPlayer(), 1, false));
    EXPECT_EQ(top.PayingStar->GetColor().a, 0);
    EXPECT_EQ(top.TurnText->Text(), std::to_string(rules.GetRemainingTurns(2)));
    Windows().OpenWindowOnRoot(engine::Content::Get().Find<vexa::WindowDefinition>("Pause"));
    Frames(40);
    const auto& paused = OnScreen<PausedLevelDisplay>();
    EXPECT_EQ(paused.TurnsText->Text(), top.TurnText->Text());
    EXPECT_EQ(std::ranges::count(paused.Stars, paused.FullStar, [](const auto& star) { return star->GetSprite(); }), 2);
}

/// A potion is no move, so the star that paid for more of them counts after all.
TEST_F(HudTest, AWinByPotionGivesTheStarBack)
{
    Service<SkarnLevelManager>().GenerateLevel(0, 39, true);
    Frames(200);
    const auto& rules = OnScreen<SkarnGameStateController>();
    const auto& top = OnScreen<SkarnIngameTopUI>();
    const engine::Sprite* calm = Badge();
    auto& bus = Service<vexa::IMapEventAggregator>();
    bus.Trigger(PlayerMovesChangedEvent(rules.CurrentPlayer(), rules.GetCompletionTurns() - 1, false));
    Frames(10);
    EXPECT_NE(Badge(), calm) << "one move left";
    bus.Trigger(PlayerMovesChangedEvent(rules.CurrentPlayer(), 1, false));
    bus.Trigger(TurnEndedEvent(false));
    Frames(100);
    const int left = top.ShownMoves();
    ASSERT_GT(left, top.WarningAtRemaining);
    bus.Trigger(PlayerMovesChangedEvent(rules.CurrentPlayer(), 0, false));
    EXPECT_EQ(top.ShownMoves(), left) << "a potion has won some land";
    EXPECT_EQ(Badge(), calm);
    const engine::Sprite* lost = top.Stars[2]->GetSprite().Get();
    bus.Trigger(LevelEndedEvent(true));
    Frames(10);
    EXPECT_EQ(top.ShownStars(), 3);
    EXPECT_NE(top.Stars[2]->GetSprite().Get(), lost);
}

TEST_F(HudTest, ShowsAllMovesThatWereBought)
{
    StartLevel({6, 7}, 127, 3, 2, 9);
    Frames(200);
    const auto& rules = OnScreen<SkarnGameStateController>();
    const engine::Sprite* calm = Badge();
    auto& bus = Service<vexa::IMapEventAggregator>();
    bus.Trigger(PlayerMovesChangedEvent(rules.CurrentPlayer(), rules.GetOneStarTurns(), false));
    bus.Trigger(TurnEndedEvent(false));
    Frames(100);
    bus.Trigger(PlayerMovesChangedEvent(rules.CurrentPlayer(), -3, true));
    bus.Trigger(TurnEndedEvent(true));
    ASSERT_EQ(rules.GetStarsCount(rules.GetTotalTurns() + 1), 2) << "the next star would pay before the last of them";
    EXPECT_EQ(OnScreen<SkarnIngameTopUI>().TurnText->Text(), "3");
    EXPECT_EQ(OnScreen<SkarnIngameTopUI>().ShownStars(), 2);
    Frames(100);
    EXPECT_EQ(Badge(), calm) << "there are plenty";
}

} // namespace
} // namespace skarn
