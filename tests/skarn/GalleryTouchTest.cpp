#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/base/Screen.h"
#include "engine/input/Input.h"
#include "engine/object/Scene.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/widgets/InputField.h"
#include "engine/ui/widgets/Slider.h"
#include "engine/ui/widgets/Toggle.h"
#include "skarn/GameContent.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// The gallery of the interface under a finger, without a display.
class GalleryTouchTest : public testing::Test
{
protected:
    void SetUp() override
    {
        Context::Reset();
        Screen::Get().SetSize({540, 1170});
        Input::Get();
        skarn::OpenGameContent();
        const Scene* scene = Scenes::Get().LoadNow("GalleryInterface");
        ASSERT_TRUE(scene);
        content = scene->RootObjects()[0]->FindChild("Safe/Panel/Controls/View/Content");
        ASSERT_TRUE(content);
        Frame();
    }
    void TearDown() override { Context::Reset(); }

    void Frame() { FrameLoop::Get().Run(1 / 60.0); }
    glm::vec2 Middle(const char* path) const
    {
        const auto corners = dynamic_cast<RectTransform&>(content->FindChild(path)->GetTransform()).WorldCorners();
        return (corners[0] + corners[2]) / 2.0f;
    }
    void Drag(glm::vec2 from, glm::vec2 to)
    {
        constexpr int steps = 8;
        Input::Get().TouchDown(1, from);
        for (int i = 1; i <= steps; ++i, Frame())
            Input::Get().TouchMoved(1, from + (to - from) * (static_cast<float>(i) / steps));
        Input::Get().TouchLifted(1, to);
        Frame();
    }
    void Tap(const char* path) { Drag(Middle(path), Middle(path)); }

    SceneObject* content = nullptr;
};

TEST_F(GalleryTouchTest, ClicksDragsTypesAndScrolls)
{
    const auto& sound = *content->FindChild("Sound/Switch")->GetComponentInChildren<Toggle>();
    const bool wasOn = sound.IsOn();
    Tap("Sound/Switch");
    EXPECT_NE(sound.IsOn(), wasOn);

    const auto& volume = *content->FindChild("Sound/Slider")->GetComponentInChildren<Slider>();
    const glm::vec2 slider = Middle("Sound/Slider");
    Drag(slider, slider + glm::vec2(400, 0));
    EXPECT_EQ(volume.Value(), 1);

    Tap("Fields/Name");
    Input::Get().Type("Mira");
    Input::Get().KeyDown(Key::Backspace);
    Input::Get().Type("o");
    Frame();
    const auto& field = *content->FindChild("Fields/Name")->GetComponentInChildren<InputField>();
    EXPECT_EQ(field.Text(), "Miro");
    // Left alone, a long name shows its start again, and the caret stands where the finger was.
    Input::Get().Type("slava of the Three Valleys");
    Frame();
    Tap("Fields/Code");
    const glm::vec2 start = Middle("Fields/Name") - glm::vec2(80, 0);
    Drag(start, start);
    Input::Get().Type("King ");
    Frame();
    EXPECT_EQ(field.Text(), "King Miroslava of the Three Valleys");

    const float before = Middle("Gift").y;
    Drag({270, 450}, {270, 550});
    EXPECT_GT(Middle("Gift").y, before + 50);
    const float dragged = Middle("Gift").y;
    Input::Get().Wheel({270, 450}, 3);
    for (int i = 0; i < 60; ++i)
        Frame();
    EXPECT_LT(Middle("Gift").y, dragged);
}

} // namespace
