#include "engine/app/FrameLoop.h"
#include "engine/base/Clock.h"
#include "engine/base/Context.h"
#include "engine/base/Screen.h"
#include "engine/graphics/Display.h"
#include "engine/graphics/Graphics.h"
#include "engine/input/Input.h"
#include "engine/object/Scene.h"
#include "engine/ui/widgets/InputField.h"
#include "engine/ui/widgets/ScrollArea.h"
#include "engine/ui/widgets/Slider.h"
#include "skarn/GameContent.h"
#include "support/Pictures.h"

using namespace engine;

class GalleryInterface : public testing::TestWithParam<glm::ivec2>
{
protected:
    void SetUp() override
    {
        Context::Reset();
        Clock::Get().SetManual(0);
        skarn::OpenGameContent();
        Screen::Get().SetSize(GetParam());
        Unit = static_cast<float>(GetParam().x) / 360;
        Scene* scene = Scenes::Get().LoadNow("GalleryInterface");
        ASSERT_TRUE(scene);
        Safe = scene->RootObjects()[0]->FindChild("Safe");
        Frames(2);
    }
    void TearDown() override { Context::Reset(); }

    static void Frames(int count)
    {
        for (int i = 0; i < count; ++i)
            FrameLoop::Get().Run(1.0 / 60);
    }
    /// From one point to another; both in units from the upper left.
    void Touch(glm::vec2 from, glm::vec2 to, int frames = 1)
    {
        const auto at = [&](float share)
        {
            const glm::vec2 point = glm::mix(from, to, share) * Unit;
            return glm::vec2(point.x, static_cast<float>(GetParam().y) - point.y);
        };
        Input::Get().TouchDown(1, at(0));
        for (int i = 1; i <= frames; ++i)
        {
            Frames(1);
            Input::Get().TouchMoved(1, at(static_cast<float>(i) / static_cast<float>(frames)));
        }
        Input::Get().TouchLifted(1, at(1));
        Frames(1);
    }
    void Tap(float x, float y) { Touch({x, y}, {x, y}); }
    testing::AssertionResult Looks(const std::string& page)
    {
        // Whatever slides has come to rest. Only the frame that is looked at is drawn.
        Frames(20);
        if (!Display::Get().Open({.Size = GetParam(), .Offscreen = true}))
            return testing::AssertionFailure() << "nothing can be drawn here";
        Frames(1);
        const Bitmap picture = Display::Get().Capture();
        Display::Get().Close();
        return LooksAsKept(picture, "GalleryInterface" + page + std::to_string(GetParam().x));
    }

    float Unit = 1;
    SceneObject* Safe = nullptr;
};

TEST_P(GalleryInterface, LooksAsKeptAndFollowsTheFinger)
{
    EXPECT_TRUE(Looks("Controls"));
    EXPECT_LE(Graphics::Get().LastFrame().Calls, 30);

    const auto* slider = Safe->FindChild("Panel/Controls/View/Content/Sound/Slider")->GetComponent<Slider>();
    Touch({226, 190}, {120, 195}, 8);
    EXPECT_NEAR(slider->Value(), 0.24f, 0.01f);

    Tap(110, 341);
    Input::Get().Type("Mira");
    Frames(2);
    const auto* field = Safe->FindChild("Panel/Controls/View/Content/Fields/Name")->GetComponent<InputField>();
    EXPECT_EQ(field->Text(), "Mira");
    EXPECT_TRUE(Looks("Typed"));
    // Left alone, a long name shows its start again, and the caret stands where the finger was.
    Input::Get().Type("slava of the Three Valleys");
    Frames(2);
    Tap(300, 341);
    Tap(45, 341);
    Input::Get().Type("King ");
    Frames(2);
    EXPECT_EQ(field->Text(), "King Miraslava of the Three Valleys");

    const auto* scroll = Safe->FindChild("Panel/Controls")->GetComponent<ScrollArea>();
    EXPECT_NEAR(scroll->Position().y, 1, 0.001f);
    Touch({180, 420}, {180, 200}, 5);
    Frames(120);
    EXPECT_NEAR(scroll->Position().y, 0, 0.001f);
    Input::Get().Wheel(glm::vec2(GetParam()) / 2.0f, 3);
    Frames(60);
    EXPECT_GT(scroll->Position().y, 0.1f);

    Tap(180, 90);
    EXPECT_TRUE(Looks("Texts"));
    Tap(274, 90);
    EXPECT_TRUE(Looks("Pictures"));
}

INSTANTIATE_TEST_SUITE_P(Sizes, GalleryInterface, testing::Values(glm::ivec2(540, 960), glm::ivec2(1080, 2340)),
                         [](const auto& info) { return std::to_string(info.param.x); });
