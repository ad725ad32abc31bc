#include "engine/graphics/MeshCollider.h"
#include "engine/ui/CanvasGroup.h"
#include "hexmap/camera/CameraController.h"
#include "level/Moves.h"
#include "level/SkarnGame.h"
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
        StartLevel({9, 11}, 86083, 3, 3, 16);
        Frames(400);
        for (int move = 0; move < 5; ++move)
        {
            const auto& rules = OnScreen<SkarnGameStateController>();
            const auto& mana = OnScreen<SkarnMapUI>().CharacterUI()->Group->GetSceneObject();
            const glm::vec3 corner = engine::RectTransform::On(mana).WorldCorners()[2];
            const float above = SkarnGame::ToViewportPosition(corner).y * size.y - rules.MapRoom->WorldCorners()[2].y;
            EXPECT_LT(above, 2) << size.x << ", move " << move;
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

/// A hidden column is drawn as haze on the ground, whatever its height: it must not keep taps from the land behind it.
TEST_F(FramingTest, ATapMeetsTheLandThatIsSeen)
{
    StartLevel({9, 11}, 39, 3, 3, 16);
    Frames(400);
    const engine::Camera& camera = *Service<vexa::CameraController>().MainCamera;
    for (const SkarnHexCell* cell : OnScreen<SkarnGameWorld>().Cells())
    {
        const glm::vec3 place = cell->GetTransform().Position() + glm::vec3(1, 0, 0);
        const auto hit = engine::RayCast(camera.ScreenToRay(camera.WorldToScreen(place)));
        EXPECT_TRUE(!cell->IsRevealed() || (hit && hit->Object == &cell->GetSceneObject()));
    }
}

/// Somebody makes the window smaller while he thinks.
TEST_F(FramingTest, FitsTheLandIntoAnotherScreen)
{
    engine::Screen::Get().SetSize({1280, 720});
    StartLevel({9, 11}, 86045, 3, 3, 16);
    Frames(400);
    engine::Screen::Get().SetSize({360, 780});
    Frames(60);
    const float scale = Service<vexa::CameraController>().Scale();
    Service<vexa::IMapEventAggregator>().Trigger(FocusCameraEvent());
    Frames(60);
    EXPECT_NEAR(Service<vexa::CameraController>().Scale(), scale, 0.01f);
}

/// From farther away the land would get small just when something happens on it.
TEST_F(FramingTest, GoesNoFartherAwayThanHome)
{
    StartLevel({9, 11}, 86045, 3, 3, 16);
    Frames(400);
    const auto& camera = Service<vexa::CameraController>();
    const vexa::CameraPreset home = camera.GetCameraPreset();
    const glm::vec3 corner = OnScreen<SkarnGameStateController>().LevelWorld->Cells().back()->GetTransform().Position();
    const vexa::CameraPreset near{{.Scale = 20}, corner};
    for (const auto& [zoom, view] : {std::pair(20.0f, near), {50.0f, home}})
    {
        Service<vexa::IMapEventAggregator>().Trigger(FocusCameraEvent(corner, zoom));
        Frames(60);
        EXPECT_NEAR(camera.Scale(), view.State.Scale, 0.01f);
        EXPECT_NEAR(glm::distance(camera.LookAtPosition(), view.Position), 0, 0.01f);
    }
}

} // namespace
} // namespace skarn
