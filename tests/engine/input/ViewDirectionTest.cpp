#include "engine/input/ViewDirection.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/base/Screen.h"
#include "engine/input/Input.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(ViewDirectionTest, FollowsTheDeviceOrTheMouse)
{
    Context::Reset();
    Screen::Get().SetSize({100, 200});
    Input& input = Input::Get();
    ViewDirection view;
    EXPECT_FALSE(view.Update());
    input.SetMousePosition(glm::vec2(75, 0));
    EXPECT_EQ(view.Update(), glm::vec2(0.5f, -1));

    const auto tilted = [](float degrees) { return glm::angleAxis(glm::radians(degrees), glm::vec3(0, 1, 0)); };
    input.SetAttitude(tilted(40));
    EXPECT_EQ(view.Update(), glm::vec2(0));
    input.SetAttitude(tilted(50));
    EXPECT_NEAR(view.Update()->x, 0.5f, 0.01f);
    input.SetAttitude(tilted(10));
    EXPECT_EQ(view.Update()->x, -1);
    // After some seconds the new posture is straight ahead.
    for (int i = 0; i < 200; ++i)
    {
        FrameLoop::Get().Run(0.1);
        view.Update();
    }
    EXPECT_NEAR(view.Update()->x, 0, 0.02f);
    Context::Reset();
}
