/*
 * Places a 7 by 7 field of hexagonal cells under a camera rig, plays finger movements through
 * frames and checks what the camera and the level make of them. A drag or pinch changes the view
 * that the controller keeps, and a tap comes back as a CellClickedEvent on the bus. Touch plays a
 * whole gesture from first contact to lifting; tests that must look at the ground in mid-gesture
 * call the input themselves, and compare ground points only once the drag has been recognised.
 */
#include "hexmap/LevelTest.h"

#include "engine/base/Clock.h"
#include "engine/base/Screen.h"
#include "engine/graphics/MeshCollider.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "hexmap/camera/CameraController.h"
#include "hexmap/camera/CameraShake.h"
#include "hexmap/camera/LevelControls.h"

using namespace vexa;
using namespace vexa::test;
using engine::SceneObject;

namespace
{

// From the middle of a cell to its corners: columns lie 1.5 * 3 = 4.5 apart, and the cells of one
// column about 5.2.
constexpr float Radius = 3;

/// A field of hexagonal lids under a camera rig, and fingers on it.
class CameraTest : public LevelTest
{
protected:
    // The base has to be set up and the world loaded before the cells can be placed. The rig is
    // built last and wired by hand, with the controller on the rig and the camera on the holder
    // below it.
    void SetUp() override
    {
        LevelTest::SetUp();
        engine::Screen::Get().SetSize({720, 1280});
        Load(7, 7);
        std::vector<glm::vec3> corners{{0, 0, 0}};
        std::vector<std::uint32_t> triangles;
        for (std::uint32_t i = 0; i < 6; ++i)
        {
            const float angle = glm::radians(60.0f * static_cast<float>(i));
            corners.push_back({Radius * std::cos(angle), 0, Radius * std::sin(angle)});
            // A fan around corner 0, closed by the modulo: the last triangle is 0, 1, 6. Each
            // names the next corner before the present one, so that its normal points up.
            triangles.insert(triangles.end(), {0, (i + 1) % 6 + 1, i + 1});
        }
        _lid.SetVertices(corners);
        _lid.SetIndices(triangles);
        for (TestCell* cell : World->Cells())
        {
            const Position2D at = cell->OffsetCoord();
            const float inner = Radius * 0.8660254f;
            // Odd columns are pushed along z by half a cell. The height depends on the row alone,
            // since at.x * 3 drops out of the modulo, and runs 0, 0.3, 0.6. Cell (3, 4) is at x =
            // 13.5, y = 0.3 and z = about 23.4.
            cell->GetTransform().SetLocalPosition({1.5f * Radius * static_cast<float>(at.x),
                                                   0.3f * static_cast<float>((at.x * 3 + at.y) % 3),
                                                   2 * inner * static_cast<float>(at.y) + (at.x % 2 == 1 ? inner : 0)});
            cell->GetSceneObject().AddComponent<engine::MeshCollider>().CollisionMesh = &_lid;
            cell->SetIsRevealed(true);
        }

        engine::BuildScope build;
        SceneObject& rig = SceneObject::Create("rig");
        SceneObject& holder = SceneObject::Create("holder", &rig);
        Camera = &holder.AddComponent<engine::Camera>();
        Controller = &rig.AddComponent<CameraController>();
        Controller->RootCameraTransform = &holder;
        Controller->Cameras = {Camera};
        Controller->MainCamera = Camera;
        rig.AddComponent<LevelControls>();
        rig.AddComponent<TapControlRaycaster>().Camera = Camera;
        Camera->FieldOfView = 22;
    }

    // Plays one gesture: a step holds a position for each finger, and a path of n steps takes n +
    // 2 frames, one more for touching down and one for lifting. The path must not be empty, and
    // its last step needs as many fingers as its first, which says how many are lifted. A tap is a
    // path of one step.
    void Touch(const std::vector<std::vector<glm::vec2>>& path)
    {
        engine::Input& input = engine::Input::Get();
        for (std::size_t finger = 0; finger < path.front().size(); ++finger)
            input.TouchDown(static_cast<int>(finger), path.front()[finger]);
        Frame(1 / 60.0);
        for (const auto& step : path)
        {
            for (std::size_t finger = 0; finger < step.size(); ++finger)
                input.TouchMoved(static_cast<int>(finger), step[finger]);
            Frame(1 / 60.0);
        }
        for (std::size_t finger = 0; finger < path.front().size(); ++finger)
            input.TouchLifted(static_cast<int>(finger), path.back()[finger]);
        Frame(1 / 60.0);
    }

    /// Of the ground under a point of the screen.
    glm::vec3 Ground(glm::vec2 screen) const
    {
        // Meets the plane y = 0, not the lids, which stand up to 0.6 above it.
        const engine::Ray ray = Camera->ScreenToRay(screen);
        return ray.At(-ray.Origin.y / ray.Direction.y);
    }

    engine::Camera* Camera = nullptr;
    CameraController* Controller = nullptr;

private:
    engine::Mesh _lid;
};

TEST_F(CameraTest, AShakeEndsWhereItBegan)
{
    SceneObject& arm = SceneObject::Create("arm", Controller->RootCameraTransform.Get());
    auto& shake = arm.AddComponent<CameraShake>();
    // Compares exactly, so a shake has to put back the resting pose and not just fade towards it.
    const auto isAtRest = [&]
    {
        return arm.GetTransform().LocalPosition() == glm::vec3(0) &&
               arm.GetTransform().LocalRotation() == glm::quat(1, 0, 0, 0);
    };
    CameraShake::ShakeAll(2, 0.35f, 50);
    Frame(0.05);
    EXPECT_FALSE(isAtRest());
    CameraShake::ShakeAll(0.5f, 0.05f, 60);
    Frame(0.05);
    EXPECT_LT(glm::length(arm.GetTransform().LocalPosition()), 1);
    for (int i = 0; i < 12; ++i)
        Frame(0.05);
    EXPECT_TRUE(isAtRest());
    shake.Shake();
    Frame(0.05);
    // Switching off in the middle of a shake has to restore the pose at once, without a further
    // frame.
    arm.SetActive(false);
    EXPECT_TRUE(isAtRest());
}

TEST_F(CameraTest, ATapMeetsTheCellUnderTheFinger)
{
    Frame();
    const ABaseCell* clicked = nullptr;
    engine::Object listener;
    Bus->Register<CellClickedEvent>(
        EventHandler<CellClickedEvent>(&listener, [&](const CellClickedEvent& event) { clicked = event.Cell; }));
    const TestCell* middle = World->GetCell({3, 3});
    for (const bool orthographic : {false, true})
        for (const float tilt : {35.0f, 52.0f, 90.0f})
            for (const float zoom : {70.0f, 120.0f})
            {
                Camera->Orthographic = orthographic;
                Controller->SetCameraPreset({{30, tilt, zoom, zoom / 4}, middle->GetTransform().Position()});
                for (const Position2D at : {Position2D(3, 3), Position2D(2, 3), Position2D(3, 4)})
                {
                    // Cleared so that a failure tells a tap that met nothing from one that met the
                    // wrong cell.
                    clicked = nullptr;
                    const TestCell* cell = World->GetCell(at);
                    // No frame comes between the preset and this projection, so the preset has to
                    // move the camera at once.
                    Touch({{glm::vec2(Camera->WorldToScreen(cell->GetTransform().Position()))}});
                    EXPECT_EQ(clicked, cell) << at.ToString() << " tilt " << tilt << " zoom " << zoom;
                }
            }
}

TEST_F(CameraTest, WhatTheInterfaceTakesNeverReachesTheMap)
{
    const TestCell* middle = World->GetCell({3, 3});
    Controller->SetCameraPreset({{0, 52, 90, 20}, middle->GetTransform().Position()});
    Frame();
    int clicks = 0;
    engine::Object listener;
    Bus->Register<CellClickedEvent>(
        EventHandler<CellClickedEvent>(&listener, [&](const CellClickedEvent&) { ++clicks; }));
    const glm::vec2 finger(Camera->WorldToScreen(middle->GetTransform().Position()));
    Touch({{finger}});
    // Shows that the tap works without a panel; otherwise the unchanged count later on would prove
    // nothing.
    EXPECT_EQ(clicks, 1);

    SceneObject& canvas = SceneObject::Create("hud", nullptr, std::make_unique<engine::RectTransform>());
    canvas.AddComponent<engine::Canvas>();
    SceneObject& panel = SceneObject::Create("panel", &canvas, std::make_unique<engine::RectTransform>());
    panel.AddComponent<engine::Image>();
    engine::RectTransform::On(panel).SetSize({200, 200});
    Frame();
    const glm::vec3 before = Controller->LookAtPosition();
    Touch({{finger}});
    // Begun on the panel, a drag belongs to it to its end, wherever that is.
    Touch({{finger}, {finger + glm::vec2(0, 200)}, {finger + glm::vec2(0, 400)}});
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(Controller->LookAtPosition(), before);
    // Beside the panel the map listens as ever, and through one that a designer named so.
    Touch({{finger + glm::vec2(0, 120)}});
    EXPECT_EQ(clicks, 2);
    panel.SetName("PassThroughPanel");
    Touch({{finger}});
    EXPECT_EQ(clicks, 3);
}

TEST_F(CameraTest, TheMapFollowsTheFingerAndGlidesOn)
{
    Frame();
    Camera->Orthographic = true;
    Controller->SetCameraPreset({{20, 52, 80, 15}, {10, 0, 10}});
    const glm::vec2 from{300, 500};
    // The way to the threshold does not count; from there on the ground stays under the finger.
    engine::Input::Get().TouchDown(0, from);
    Frame(1 / 60.0);
    engine::Input::Get().TouchMoved(0, from + glm::vec2(60, 60));
    Frame(1 / 60.0);
    const glm::vec3 grabbed = Ground(from + glm::vec2(60, 60));
    engine::Input::Get().TouchMoved(0, from + glm::vec2(130, 30));
    Frame(1 / 60.0);
    EXPECT_LT(glm::distance(Ground(from + glm::vec2(130, 30)), grabbed), 0.05f);

    engine::Input::Get().TouchLifted(0, from + glm::vec2(130, 30));
    std::vector<float> steps;
    glm::vec3 last = Controller->LookAtPosition();
    for (int frame = 0; frame < 60; ++frame)
    {
        Frame(1 / 60.0);
        steps.push_back(glm::distance(last, Controller->LookAtPosition()));
        last = Controller->LookAtPosition();
    }
    // The glide slows down and then stops for good: in the 51st frame, about 0.85 seconds after
    // lifting, the step is exactly zero.
    EXPECT_GT(steps[3], steps[20]);
    EXPECT_GT(steps[20], 0);
    EXPECT_EQ(steps[50], 0);
}

TEST_F(CameraTest, AMapThatWasPutDownStaysThere)
{
    engine::Clock::Get().SetManual(0);
    Frame();
    Camera->Orthographic = true;
    Controller->SetCameraPreset({{0, 52, 80, 15}, {10, 0, 10}});
    const glm::vec2 held(500, 800);
    std::vector<std::vector<glm::vec2>> path{{{300, 500}}, {{400, 600}}, {{450, 700}}};
    // Twenty frames at one spot, a third of a second, let the speed of the drag run out before the
    // finger is lifted.
    path.insert(path.end(), 20, {held});
    Touch(path);
    const glm::vec3 put = Controller->LookAtPosition();
    EXPECT_GT(glm::distance(put, {10, 0, 10}), 1);
    for (int frame = 0; frame < 10; ++frame)
        Frame(1 / 60.0);
    EXPECT_EQ(Controller->LookAtPosition(), put);
}

TEST_F(CameraTest, AFlickGoesItsOwnWayAfterAPinch)
{
    engine::Clock::Get().SetManual(0);
    Frame();
    std::vector<std::vector<glm::vec2>> drag, apart;
    for (float i = 0; i < 10; ++i)
    {
        drag.push_back({{50 + 40 * i, 500}});
        apart.push_back({{410 + 10 * i, 500}, {300 - 10 * i, 500}});
    }
    engine::Input& input = engine::Input::Get();
    input.TouchDown(0, drag.front().front());
    for (const auto& step : drag)
    {
        input.TouchMoved(0, step.front());
        Frame(1 / 60.0);
    }
    // Finger 0 was never lifted: the pinch begins at x = 410, where the drag ended, and a second
    // finger joins it.
    Touch(apart);
    Touch({{{300, 500}}, {{260, 500}}, {{230, 500}}});
    const float before = Controller->LookAtPosition().x;
    Frame(1 / 60.0);
    // The flick goes left, so the view moves on to the right. Speed left over from the drag, which
    // went right, would carry it the other way.
    EXPECT_GT(Controller->LookAtPosition().x, before);
}

TEST_F(CameraTest, TheMapFollowsTheFingerInAWindowOfAnySize)
{
    Frame();
    Camera->Orthographic = true;
    Controller->SetCameraPreset({{0, 52, 80, 15}, {10, 0, 10}});
    // Changed after the preset, so that a scale worked out for 720 by 1280 pixels would no longer
    // fit.
    engine::Screen::Get().SetSize({1000, 700});
    Frame();
    engine::Input::Get().TouchDown(0, {300, 300});
    engine::Input::Get().TouchMoved(0, {400, 300});
    Frame(1 / 60.0);
    const glm::vec3 grabbed = Ground({400, 300});
    engine::Input::Get().TouchMoved(0, {700, 500});
    Frame(1 / 60.0);
    EXPECT_LT(glm::distance(Ground({700, 500}), grabbed), 0.05f);
}

TEST_F(CameraTest, TwoFingersZoomAndTiltWithinTheLimits)
{
    Frame();
    Controller->LimitDistance = Controller->LimitAngle = true;
    Controller->DistanceLimits = {50, 100};
    Controller->SetCameraPreset({{0, 60, 80, 18}, {10, 0, 10}});
    std::vector<std::vector<glm::vec2>> apart, up;
    for (float i = 0; i < 20; ++i)
    {
        apart.push_back({{300 - i * 10, 600}, {400 + i * 10, 600}});
        up.push_back({{300, 300 + i * 40}, {400, 300 + i * 40}});
    }
    // The fingers go from 100 to 480 pixels apart, so the distance runs from 80 into its lower
    // limit and stops at exactly 50.
    Touch(apart);
    EXPECT_EQ(Controller->Distance(), 50);
    // Moving side by side from y = 300 to 1060, the two fingers tilt the view, which must not go
    // below 5 degrees.
    Touch(up);
    EXPECT_LT(Controller->VerticalRotation(), 60);
    EXPECT_GE(Controller->VerticalRotation(), 5);
    Controller->Zoom(0);
    EXPECT_EQ(Controller->Distance(), 50);
    // Nor is there a distance that it never leaves.
    Controller->LimitDistance = false;
    Controller->SetDistance(0);
    // Scaling alone could not leave 0, since 0 times any factor is 0.
    Controller->Zoom(0.001f);
    EXPECT_GT(Controller->Distance(), 1);
}

} // namespace
