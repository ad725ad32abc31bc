#include "campaign/SkarnLevelManager.h"
#include "engine/ui/Image.h"
#include "level/Moves.h"
#include "ui/level/SkarnGameUIController.h"
#include "ui/level/SkarnNavigationUIController.h"
#include "ui/PlayedGame.h"

namespace skarn
{
namespace
{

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

/// Thumbs tap on and on where the last button was.
TEST_F(HurryTest, NeverPlaysAMoveThatWasNotMeant)
{
    Service<SkarnLevelManager>().GenerateLevel(0, 100, true);
    Frames(20);
    const SkarnGameWorld& world = OnScreen<SkarnGameWorld>();
    const auto& cover = OnScreen<SkarnGameUIController>().ScreenCover;
    ASSERT_TRUE(cover->IsActiveAndEnabled());
    for (; cover->IsActiveAndEnabled(); Frames(5))
        Tap(PlaceOfGoodMove());
    const auto tapOn = []
    {
        for (int i = 0; i < 2; ++i)
        {
            Frames(16);
            Tap(PlaceOfGoodMove());
        }
    };
    tapOn();
    EXPECT_EQ(world.TurnNumber(), 0) << "nobody saw the land";

    for (const glm::vec2 hurry : {glm::vec2(180, 600), glm::vec2(180, 400), glm::vec2(180, 50)})
    {
        Frames(60);
        const int turn = world.TurnNumber() + 1;
        const glm::vec2 place = PlaceOfGoodMove();
        Tap(place);
        Frames(10);
        EXPECT_FALSE(world.IsSpedUp());
        Tap(hurry);
        EXPECT_TRUE(world.IsSpedUp()) << "a tap at the height of " << hurry.y;
        while (!IsWaiting())
            Tap(place);
        tapOn();
        EXPECT_EQ(world.TurnNumber(), turn);
    }
}

} // namespace
} // namespace skarn
