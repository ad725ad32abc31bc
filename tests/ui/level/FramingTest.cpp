#include "campaign/SkarnLevelManager.h"
#include "engine/ui/CanvasGroup.h"
#include "level/Moves.h"
#include "level/SkarnGame.h"
#include "ui/level/SkarnIngameTopUI.h"
#include "ui/level/SkarnMapUI.h"
#include "ui/PlayedGame.h"

namespace skarn
{
namespace
{

using FramingTest = PlayedGame;

/// Also when the hero stands at the upper edge of a high map, on every shape of screen.
TEST_F(FramingTest, ShowsAllLandAndTheManaBarBetweenTheButtons)
{
    for (const glm::vec2 size : {glm::vec2(360, 640), glm::vec2(390, 844), glm::vec2(768, 1024)})
    {
        engine::Screen::Get().SetSize(size);
        StartLevel({9, 11}, 86045, 3, 3, 16);
        Frames(400);
        for (int move = 0; move < 4; ++move)
        {
            const auto& rules = OnScreen<SkarnGameStateController>();
            const auto& mana = OnScreen<SkarnMapUI>().CharacterUI()->Group->GetTransform();
            const auto& progress = OnScreen<SkarnProgressController>().GetSceneObject();
            const float below = MiddleOf(progress).y - SkarnGame::ToViewportPosition(mana.Position()).y * size.y;
            EXPECT_GT(below, 25) << size.x << ", move " << move;
            for (const SkarnHexCell* cell : rules.LevelWorld->Cells())
                if (cell->IsRevealedForPlayer(rules.LevelWorld->CurrentPlayerNumber()))
                {
                    const glm::vec3 place = SkarnGame::ToViewportPosition(cell->GetTransform().Position());
                    const auto* over = engine::Pointers::Get().GraphicAt(glm::vec2(place) * size);
                    EXPECT_TRUE(!over && engine::Rect(0, 0, 1, 1).Contains(place))
                        << size.x << ", move " << move << (over ? ", under " + over->Name() : "");
                }
            const Move next = GreedyMove(*rules.LevelWorld);
            auto& bus = Service<vexa::IMapEventAggregator>();
            if (next.Biome)
                bus.Trigger(PlayerChangedBiomeEvent(rules.CurrentPlayer(), next.Biome));
            else
                bus.Trigger(PlayerChangedHeightEvent(rules.CurrentPlayer(), next.HeightDelta));
            Frames(500);
        }
    }
}

} // namespace
} // namespace skarn
