#include "core/Debug.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Display.h"
#include "engine/graphics/Graphics.h"
#include "engine/object/SceneObject.h"

#include <gtest/gtest.h>

using namespace vexa;

namespace
{

TEST(DebugLines, AreSeenForOneFrameAndByDevelopersOnly)
{
    engine::Context::Reset();
    ASSERT_TRUE(engine::Display::Get().Open({.Size = {64, 64}, .Offscreen = true}));
    auto& camera = engine::SceneObject::Create("Eye").AddComponent<engine::Camera>();
    camera.Orthographic = true;
    camera.OrthographicSize = 0.1f;
    const auto middle = []
    {
        engine::Graphics::Get().DrawFrame();
        return engine::Display::Get().Capture().At(32, 32);
    };
    const auto draw = [] { Debug::DrawRay({-1, 0, 5}, {2, 0, 0}, {0, 1, 0, 1}); };
    draw();
    EXPECT_EQ(middle(), engine::Color32(0, 0, 0));
    Debug::SetVisible(true);
    draw();
    EXPECT_EQ(middle(), engine::Color32(0, 255, 0));
    engine::FrameLoop::Get().Run(0.1);
    EXPECT_EQ(middle(), engine::Color32(0, 0, 0));
    engine::Context::Reset();
}

} // namespace
