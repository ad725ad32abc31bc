#include "campaign/SkarnLevelManager.h"
#include "economy/CurrencyManager.h"
#include "engine/ui/Image.h"
#include "level/Moves.h"
#include "ui/level/BoosterButtonController.h"
#include "ui/level/SkarnGameUIController.h"
#include "ui/level/SkarnNavigationUIController.h"
#include "ui/menu/SkarnMenuScreenController.h"
#include "ui/PlayedGame.h"
#include "view/controls/RefusedTap.h"
#include "view/windows/WindowWidgets.h"

namespace skarn
{
namespace
{

/// Thumbs tap on and on, to hurry what plays.
class HurryTest : public PlayedGame
{
protected:
    static glm::vec2 PlaceOfGoodMove()
    {
        const SkarnGameWorld& world = OnScreen<SkarnGameWorld>();
        const Move move = GreedyMove(world);
        const auto& bar = OnScreen<SkarnNavigationUIController>();
        const AMoveButton* button = move.HeightDelta > 0 ? bar.RaiseTerrainButton.Get() : bar.LowerTerrainButton.Get();
        for (const SkarnChangeColorButton* biome : engine::Scenes::Get().FindAll<SkarnChangeColorButton>())
            if (move.Biome && biome->BiomeToChangeTo == move.Biome)
                button = biome;
        return MiddleOf(button->GetSceneObject());
    }
    static bool IsWaiting() { return OnScreen<SkarnGameStateController>().IsInState<vexa::WaitingForInputState>(); }
};

TEST_F(HurryTest, OnlyMeantTapsAreMoves)
{
    Service<SkarnLevelManager>().GenerateLevel(0, 100, true);
    Frames(20);
    const SkarnGameWorld& world = OnScreen<SkarnGameWorld>();
    int refused = 0;
    std::vector<glm::vec2> buttons;
    for (const AMoveButton* button : engine::Scenes::Get().FindAll<AMoveButton>())
    {
        button->GetSceneObject().GetComponent<vexa::RefusedTap>()->OnRefused.Add(vexa::AGame::Instance(),
                                                                                 [&] { ++refused; });
        buttons.push_back(MiddleOf(button->GetSceneObject()));
    }
    // As many thumbs as there are buttons.
    const auto tapAll = [&]
    {
        for (const glm::vec2 button : buttons)
            Tap(button);
    };

    const auto& cover = OnScreen<SkarnGameUIController>().ScreenCover;
    ASSERT_TRUE(cover->IsActiveAndEnabled());
    while (cover->IsActiveAndEnabled())
        tapAll();
    Frames(10);
    tapAll();
    EXPECT_EQ(world.TurnNumber(), 0) << "nobody saw the land";
    Frames(30);
    Tap(PlaceOfGoodMove());
    EXPECT_EQ(world.TurnNumber(), 1) << "whoever taps on wants to go on";

    const auto& potion = OnScreen<BoosterButtonController>();
    for (const glm::vec2 hurry : {glm::vec2(180, 600), glm::vec2(180, 50), MiddleOf(potion.GetSceneObject())})
    {
        while (!IsWaiting())
            Tap({180, 400});
        Frames(20);
        const int turn = world.TurnNumber() + 1;
        Tap(PlaceOfGoodMove());
        EXPECT_EQ(world.TurnNumber(), turn) << "a tap elsewhere is meant at once";
        Frames(10);
        EXPECT_FALSE(world.IsSpedUp());
        Tap(hurry);
        EXPECT_TRUE(world.IsSpedUp()) << "a tap at " << hurry.x << ", " << hurry.y;
        while (!IsWaiting())
            tapAll();
        Frames(10);
        tapAll();
        EXPECT_EQ(world.TurnNumber(), turn);
        Frames(80);
    }
    EXPECT_EQ(refused, 0) << "a thumb that hurries asks for nothing";
}

/// A move has won all land of its colour, so the next one would bring nothing.
TEST_F(HurryTest, WhoTapsOnWhereHeMovedLosesNoMove)
{
    for (const int pace : {8, 24, 45})
    {
        SCOPED_TRACE(std::to_string(pace) + " frames from tap to tap");
        StartLevel({6, 7}, 127, 3, 2, 9);
        Frames(200);
        const SkarnGameWorld& world = OnScreen<SkarnGameWorld>();
        const glm::vec2 place = PlaceOfGoodMove();
        for (int frame = 0; frame < 500; frame += pace)
        {
            Tap(place);
            Frames(pace - 2);
        }
        EXPECT_EQ(world.TurnNumber(), 1);
        Frames(60);
        Tap(place);
        Frames(15);
        Tap(place);
        EXPECT_EQ(world.TurnNumber(), 2) << "whoever has rested may want it all the same";
    }
}

TEST_F(HurryTest, WhoClosesAWindowOpensNothingBelow)
{
    const auto& play = OnScreen<SkarnMenuScreenController>().PlayButton;
    const auto& shop = Open<vexa::BaseWindowController>("Shop");
    Frames(60);
    // On the menu it is Play that lies there.
    const glm::vec2 place =
        MiddleOf(shop.GetSceneObject().GetComponentInChildren<vexa::CloseWindowButton>()->GetSceneObject());
    for (int i = 0; i < 3; ++i)
    {
        Tap(place);
        Frames(16);
    }
    Frames(60);
    EXPECT_FALSE(Windows().GetTopWindow());
    EXPECT_TRUE(Reaches(*play)) << "the menu has left";
    Tap(place);
    Frames(20);
    EXPECT_FALSE(Reaches(*play));
}

TEST_F(HurryTest, OnePotionIsDrunkAtATime)
{
    Service<SkarnLevelManager>().GenerateLevel(0, 100, true);
    Frames(200);
    const auto& boosters = Service<BoosterManager>();
    const ABaseBoosterPreset& potion = *boosters.Boosters.front();
    Service<vexa::ICurrencyManager>().AddCurrency(*potion.BoosterCurrency, 3, vexa::DirtyFlag::Manual);
    const int had = boosters.GetBoosterRemaining(potion);
    const auto tap = [] { Tap(MiddleOf(OnScreen<BoosterButtonController>().GetSceneObject())); };
    for (int i = 0; i < 30; ++i)
    {
        tap();
        Frames(20);
    }
    EXPECT_TRUE(IsWaiting());
    EXPECT_EQ(boosters.GetBoosterRemaining(potion), had - 1);
    Frames(60);
    tap();
    EXPECT_EQ(boosters.GetBoosterRemaining(potion), had - 2);
}

} // namespace
} // namespace skarn
