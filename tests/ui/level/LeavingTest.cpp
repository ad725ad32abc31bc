#include "campaign/SkarnLevelManager.h"
#include "level/heroes/SkarnPlayerMana.h"
#include "ui/level/ASkarnGameController.h"
#include "ui/PlayedGame.h"
#include "ui/screens/SkarnCustomGameScreenController.h"
#include "view/windows/BaseWindowController.h"

#include <gmock/gmock.h>

namespace skarn
{
namespace
{

using LeavingTest = PlayedGame;

/// In the middle of a move, and of the spell that follows it.
TEST_F(LeavingTest, IsPossibleAtAnyTime)
{
    const engine::LogCapture log;
    Service<SkarnLevelManager>().GenerateLevel(0, 11, true);
    Frames(500);
    for (const int frames : {1, 20, 60, 120, 240, 360})
    {
        auto& rules = OnScreen<SkarnGameStateController>();
        SkarnGameWorld& world = *rules.World();
        ASSERT_TRUE(rules.IsInState<vexa::WaitingForInputState>());
        ASSERT_EQ(world.TurnNumber(), 0);
        auto& bus = Service<vexa::IMapEventAggregator>();
        world.PlayerMana->CellsToCastSpell = 5;
        for (const auto& [biome, cells] : world.CountEdge())
            if (cells.at(static_cast<std::size_t>(world.CurrentHeightLevel())) > 0)
                bus.Trigger(PlayerChangedBiomeEvent(world.CurrentPlayer(), const_cast<SkarnBiomePreset*>(biome)));
        Frames(frames);
        // The pause window takes the focus.
        OnScreen<ASkarnGameController>().OnBackKeyPressed();
        Frames(40);
        Windows().GetTopWindow()->WindowController()->CloseWindow();
        bus.Trigger(SkarnRestartLevelEvent());
        Frames(500);
    }
    EXPECT_THAT(log.Lines(), testing::Each(testing::StartsWith("Analytics:")));
}

TEST_F(LeavingTest, AMapOfThePlayersOwnBeginsAgain)
{
    Service<vexa::ScreenManager>().ChangeScreen("SkarnCustomGame");
    Frames(60);
    Press(OnScreen<SkarnCustomGameScreenController>().NewGameButton);
    Frames(200);
    const auto terrain = []
    {
        std::vector<const vexa::TerrainTilePreset*> found;
        for (const auto& cell : OnScreen<SkarnGameWorld>().Data().GetCellData())
            found.push_back(cell->GetTerrainTilePreset().Get());
        return found;
    };
    const auto first = terrain();
    for (int time = 0; time < 2; ++time)
    {
        const engine::Ref<SkarnGameWorld> world = &OnScreen<SkarnGameWorld>();
        Service<vexa::IMapEventAggregator>().Trigger(SkarnRestartLevelEvent());
        Frames(200);
        EXPECT_FALSE(world);
        EXPECT_EQ(terrain(), first);
    }
}

} // namespace
} // namespace skarn
