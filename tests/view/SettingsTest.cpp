#include "core/DefaultGame.h"
#include "engine/app/Application.h"
#include "engine/app/FrameLoop.h"
#include "engine/motion/Animator.h"
#include "engine/object/Scene.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/display/DynamicResolution.h"
#include "foundation/variables/Variables.h"
#include "support/SaveFolder.h"
#include "view/settings/DynamicResolutionController.h"
#include "view/settings/FrameRateAnimatedToggleDisplay.h"
#include "view/settings/VariableDisplay.h"

#include <gtest/gtest.h>

using namespace vexa;
using engine::Animator;
using engine::SceneObject;

namespace
{

class SettingsViews : public testing::Test
{
protected:
    SettingsViews()
        : Object(SceneObject::Create("Setting")), Label(Object.AddComponent<engine::Label>()),
          Button(Object.AddComponent<engine::Button>())
    {
    }
    static void Frame() { engine::FrameLoop::Get().Run(0.1); }

    SaveFolder Folder;
    SceneObject& Object;
    engine::Label& Label;
    engine::Button& Button;
};

TEST_F(SettingsViews, TheFrameRateSwitchesAndShowsIt)
{
    engine::AnimatorController states;
    for (const char* name : {"To60", "To30", "At60", "At30"})
        states.States[name].Length = 1;
    states.Entry = "At60";
    auto& animator = Object.AddComponent<Animator>();
    animator.SetController(&states);
    auto& toggle = Object.AddComponent<FrameRateAnimatedToggleDisplay>();
    toggle.Animator = &animator;
    toggle.Button = &Button;
    toggle.ToggleAnimation1ID = "To60";
    toggle.ToggleAnimation2ID = "To30";
    toggle.ToggleAnimation1EndID = "At60";
    toggle.ToggleAnimation2EndID = "At30";
    const auto shows = [&](const char* state)
    {
        Frame();
        return animator.CurrentState().Name == Animator::Id(state);
    };

    toggle.OnShowView(nullptr);
    EXPECT_TRUE(shows("At30")); // Nothing is chosen yet.
    Button.Press();
    EXPECT_EQ(engine::Application::Get().TargetFrameRate(), 60);
    EXPECT_TRUE(shows("To60"));
    Button.Press();
    EXPECT_TRUE(shows("To30"));
    toggle.OnHideView(nullptr);
    Button.Press();
    EXPECT_EQ(engine::Application::Get().TargetFrameRate(), 30);
    engine::DestroyNow(&Object);
}

TEST_F(SettingsViews, TheResolutionStepsDownAndRound)
{
    SceneObject::Create("Game").AddComponent<DefaultGame>();
    auto& controller = Object.AddComponent<DynamicResolutionController>();
    controller.StateText = &Label;
    controller.Button = &Button;
    controller.OnShowView(nullptr);
    Button.Press();
    EXPECT_EQ(Label.Text(), "Unavailable");
    Object.AddComponent<DynamicResolution>();
    Frame();
    for (const char* expected : {"Half", "Quarter", "Full"})
    {
        Button.Press();
        EXPECT_EQ(Label.Text(), expected);
    }
}

TEST_F(SettingsViews, ALabelFollowsItsVariable)
{
    FloatVariable speed;
    speed.SetValue(1.5f);
    Object.SetActive(false);
    auto& display = Object.AddComponent<VariableDisplay>();
    display.PropertyToDisplay = &speed;
    display.UseTextAdditions = true;
    display.Suffix = "x";
    Object.SetActive(true);
    EXPECT_EQ(Label.Text(), "1.50x");
    speed.SetValue(2);
    EXPECT_EQ(Label.Text(), "2.00x");
    Object.SetActive(false);
    speed.SetValue(3);
    EXPECT_EQ(Label.Text(), "2.00x");
    display.FormatString = "0";
    Object.SetActive(true);
    EXPECT_EQ(Label.Text(), "3x");
    EXPECT_EQ(speed.OnChanged.Count(), 1u);
    engine::DestroyNow(&Object);
}

} // namespace
