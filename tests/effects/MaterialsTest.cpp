#include "effects/animators/ColorBasicAnimator.h"
#include "effects/animators/DynamicMaterialAnimator.h"
#include "effects/animators/ShinyAnimator.h"
#include "effects/materials/DynamicMaterial.h"
#include "effects/pictures/AlphaGroup.h"
#include "effects/scrolling/MaterialEffects.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/ui/Label.h"
#include "skarn/GameContent.h"

#include <gtest/gtest.h>

using namespace engine;
using namespace pellmore;

namespace
{

class MaterialsTest : public testing::Test
{
protected:
    MaterialsTest()
    {
        Context::Reset();
        skarn::OpenGameContent();
        Object = &SceneObject::Create("Picture");
        Picture = &Object->AddComponent<SpriteRenderer>();
    }
    ~MaterialsTest() override { Context::Reset(); }

    static void Frames(int count, double seconds = 0.125)
    {
        for (int i = 0; i < count; ++i)
            FrameLoop::Get().Run(seconds);
    }
    std::string MaterialName() const { return Picture->SharedMaterial() ? Picture->SharedMaterial()->Name() : ""; }

    SceneObject* Object;
    SpriteRenderer* Picture;
};

TEST_F(MaterialsTest, TakesTheCheapestMaterial)
{
    auto& material = Object->AddComponent<DynamicMaterial>();
    EXPECT_EQ(MaterialName(), "Materials/Default/Alpha");
    material.Color = {1, 0, 0, 1};
    Frames(1);
    EXPECT_EQ(MaterialName(), "Materials/Tint/AlphaTint");
    EXPECT_EQ(Picture->Color, (Color{1, 0, 0, 1}));
    material.MaskEnabled = true;
    Frames(1);
    EXPECT_EQ(MaterialName(), "Materials/Tint/Mask/AlphaMask");

    material.Saturation = -0.5f;
    Frames(1);
    const Material* own = material.GetOwnMaterial();
    ASSERT_TRUE(own);
    EXPECT_TRUE(own->IsKeywordEnabled("MASK") && own->IsKeywordEnabled("SATURATION") && own->IsKeywordEnabled("TINT"));
    EXPECT_FALSE(own->IsKeywordEnabled("SHINY"));
    EXPECT_EQ(own->Float("_Saturation"), 0.5f);

    material.SetEnabled(false);
    EXPECT_EQ(MaterialName(), "Materials/Default/Alpha");
    material.SetColor(Color::White());
    material.MaskEnabled = false;
    material.Saturation = 0;
    material.ForceTint = true;
    material.SetEnabled(true);
    EXPECT_EQ(MaterialName(), "Materials/Tint/AlphaTint");
}

TEST_F(MaterialsTest, FollowsTheColorOfItsRenderer)
{
    auto& material = Object->AddComponent<DynamicMaterial>();
    Frames(20);
    Picture->Color = {0, 1, 0, 0.5f};
    Frames(9);
    EXPECT_EQ(material.Color, (Color{0, 1, 0, 0.5f}));
    material.DoAlpha(1, 0.25f);
    Frames(4);
    EXPECT_EQ(Picture->Color, (Color{0, 1, 0, 1}));
}

TEST_F(MaterialsTest, ItsSettingsGoIntoOneLineAndBack)
{
    auto& material = Object->AddComponent<DynamicMaterial>();
    EXPECT_EQ(material.GetColorCode(), "On|Alpha|0|FFFFFFFF|0|0|0|0|Off");
    const std::string code = "Off|lineardodge|0.5|FF800080|-0.25|0|1|0|On";
    material.SetColorCode(code);
    EXPECT_EQ(material.GetColorCode(), "Off|LinearDodge|0.5|FF800080|-0.25|0|1|0|On");

    const LogCapture log;
    for (const char* wrong : {"On|Alpha|1|FFFFFFFF|0|0|0|0", "On|Alpha|1|FFFFFFFF|0|nan|0|0|Off",
                              "On|Nothing|1|FFFFFFFF|0|0|0|0|Off", "On|Alpha|1|red|0|0|0|0|Off"})
    {
        material.SetColorCode(wrong);
        EXPECT_EQ(material.ColorCode, "Off|LinearDodge|0.5|FF800080|-0.25|0|1|0|On");
        EXPECT_TRUE(log.Has(wrong));
    }
}

TEST_F(MaterialsTest, AGroupLeavesOutWhatItIsToldTo)
{
    SceneObject& ignored = SceneObject::Create("Ignored", Object);
    auto& left = ignored.AddComponent<SpriteRenderer>();
    left.Color = {0, 0, 1, 1};
    auto& below = SceneObject::Create("Below", Object).AddComponent<SpriteRenderer>();
    SceneObject& text = SceneObject::Create("Text", Object, std::make_unique<RectTransform>());
    auto& label = text.AddComponent<Label>();

    Object->SetActive(false);
    auto& group = Object->AddComponent<DynamicMaterialGroup>();
    group.IgnoreSceneObjects = {&ignored};
    group.Saturation = -1;
    group.Color = {1, 0.5f, 0, 1};
    Object->SetActive(true);
    EXPECT_EQ(below.SharedMaterial().Get(), group.GetOwnMaterial());
    EXPECT_EQ(below.Color, group.Color);
    EXPECT_EQ(label.GetColor(), group.Color);
    EXPECT_FALSE(label.GetMaterial());
    EXPECT_EQ(left.Color, (Color{0, 0, 1, 1}));
    group.SetEnabled(false);
    EXPECT_EQ(below.Color, Color::White());

    Object->AddComponent<AlphaGroup>().SetAlpha(0.25f);
    Frames(1);
    EXPECT_EQ(below.Color.a, 0.25f);
    EXPECT_EQ(label.Alpha(), 0.25f);
}

TEST_F(MaterialsTest, AnimatorsAddToWhatTheDesignerSetAndTakeItBack)
{
    auto& material = Object->AddComponent<DynamicMaterial>();
    material.Saturation = -0.25f;
    Object->SetActive(false);
    auto& animator = Object->AddComponent<DynamicMaterialAnimator>();
    animator.Transition = MaterialTransition::Saturation;
    animator.FromTo = {0, -0.5f};
    animator.GlobalTimeSettings.Loops = 1;
    animator.GlobalTimeSettings.EaseFunction = EaseFunctions::Linear;
    Object->SetActive(true);
    // The material shows in the next frame what the animator set.
    Frames(5);
    EXPECT_EQ(material.GetOwnMaterial()->Float("_Saturation"), 0.25f + 0.25f);
    Frames(10);
    EXPECT_EQ(material.GetOwnMaterial()->Float("_Saturation"), 0.25f);

    // One that fades leaves nothing behind its end.
    auto& fading = Object->AddComponent<ColorBasicAnimator>();
    EXPECT_EQ(Picture->Color.a, 0);
    Frames(4);
    EXPECT_GT(Picture->Color.a, 0.5f);
    fading.SetEnabled(false);
    EXPECT_EQ(Picture->Color.a, 0);
}

TEST_F(MaterialsTest, ALightSweepsOnlyWhileItsTimeRuns)
{
    auto& material = Object->AddComponent<DynamicMaterial>();
    Object->SetActive(false);
    auto& shiny = Object->AddComponent<ShinyAnimator>();
    shiny.GlobalTimeSettings.Delay = 1;
    shiny.GlobalTimeSettings.EaseFunction = EaseFunctions::Linear;
    Object->SetActive(true);
    Frames(4);
    const Material* own = material.GetOwnMaterial();
    ASSERT_TRUE(own && own->IsKeywordEnabled("SHINY"));
    EXPECT_NEAR(own->Float("_Distortion"), 0.59f, 0.001f);
    EXPECT_EQ(own->GetTexture("_MainTex2"), ShinyShared::Instance().CLASSIC);
    Frames(8);
    EXPECT_EQ(MaterialName(), "Materials/Default/Alpha");
    EXPECT_FALSE(Picture->SharedMaterial()->Properties().Has("_Distortion")) << "others use it too";

    // A texture of one's own is one's own type, until another type is chosen.
    Texture texture(2, 2);
    shiny.ShinyTexture = &texture;
    shiny.SetAllValues();
    EXPECT_EQ(shiny.ShinyType, ShinyType::CUSTOM);
    shiny.ShinyType = ShinyType::TOP;
    shiny.SetAllValues();
    EXPECT_EQ(shiny.ShinyTexture, ShinyShared::Instance().TOP);
    shiny.ShinyType = ShinyType::CUSTOM;
    shiny.SetAllValues();
    EXPECT_EQ(shiny.ShinyTexture, &texture);
}

TEST_F(MaterialsTest, ScrollsInItsZone)
{
    auto& effect = Object->AddComponent<InfiniteMove>();
    for (const auto& [speed, zone, expected] : {std::tuple(0.5f, glm::vec2(1, 0), std::vector{0.5f, 1.0f, 0.0f, 0.5f}),
                                                {-0.5f, glm::vec2(0, 1), std::vector{-0.0f, 1.0f, 0.5f, 0.0f, 1.0f}},
                                                {2.0f, glm::vec2(0), std::vector{2.0f, 4.0f, 6.0f}}})
    {
        effect.OffsetX = speed < 0 ? 0.5f : 0;
        effect.OffsetXSpeed = speed;
        effect.ZoneX = zone;
        for (const float offset : expected)
        {
            Frames(1, 1);
            EXPECT_EQ(effect.OffsetX, offset) << speed;
        }
    }
    const Material* own = Picture->SharedMaterial().Get();
    EXPECT_EQ(own->Int("MyDstMode"), 10);
    EXPECT_EQ(own->Properties().TextureOffset("_MainTex").x, 6);
    effect.BlendModeAdd = true;
    effect.Refresh();
    EXPECT_EQ(own->Int("MyDstMode"), 1);
    effect.SetEnabled(false);
    EXPECT_EQ(MaterialName(), "Materials/Default/Alpha");
}

} // namespace
