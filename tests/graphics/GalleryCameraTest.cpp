/*
 * Sends simulated touches to a camera that looks down at 45 degrees and checks that the ground
 * points under the fingers are still there after the move. One finger drags and is lifted, then
 * two fingers pinch and turn. Each reference point is read only after a short opening move has
 * been played through a frame, since that move is what starts the gesture.
 */
#include "graphics/gallery/GalleryCamera.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/base/Screen.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/object/SceneObject.h"

#include <gtest/gtest.h>

using namespace engine;

/// The map stays under the fingers that drag, pinch and turn it.
TEST(GalleryCameraTest, TheMapFollowsTheFingers)
{
    Context::Reset();
    Screen::Get().SetSize({500, 1000});
    Screen::Get().SetDensity(200);
    SceneObject& object = SceneObject::Create("Camera");
    object.GetTransform().SetPosition({0, 100, -100});
    object.GetTransform().SetRotation(glm::angleAxis(glm::radians(45.0f), glm::vec3(1, 0, 0)));
    Camera& camera = object.AddComponent<Camera>();
    camera.FieldOfView = 30;
    object.AddComponent<skarn::GalleryCamera>();
    Input& input = Input::Get();
    const auto frame = [] { FrameLoop::Get().Run(0.1); };
    const auto groundAt = [&](glm::vec2 screen)
    {
        // Solves Origin.y + t * Direction.y = 0 for the plane y = 0, so the ray must not run level
        // with the ground.
        const Ray ray = camera.ScreenToRay(screen);
        return ray.At(-ray.Origin.y / ray.Direction.y);
    };
    frame();

    input.TouchDown(1, {200, 300});
    frame();
    input.TouchMoved(1, {220, 300}); // Where it is recognised.
    frame();
    const glm::vec3 held = groundAt({220, 300});
    input.TouchMoved(1, {350, 650});
    frame();
    EXPECT_NEAR(glm::distance(groundAt({350, 650}), held), 0, 0.05f);
    input.TouchLifted(1, {350, 650});
    frame();

    input.TouchDown(1, {150, 500});
    input.TouchDown(2, {350, 500});
    frame();
    input.TouchMoved(2, {363, 500});
    frame();
    const glm::vec3 left = groundAt({150, 500});
    const glm::vec3 right = groundAt({363, 500});
    // The fingers go from 213 to about 329 pixels apart and their line turns by about 18 degrees.
    input.TouchMoved(1, {100, 550});
    input.TouchMoved(2, {413, 450});
    frame();
    input.TouchMoved(2, {413, 451});
    frame();
    // Nearer, and turned with the fingers; the ground lies aslant, so only about there.
    EXPECT_NEAR(glm::distance(groundAt({100, 550}), left), 0, 2.5f);
    EXPECT_NEAR(glm::distance(groundAt({413, 450}), right), 0, 2.5f);
    Context::Reset();
}
