/*
 * Builds a small scene with both parallax managers on one object, moves the mouse or calls a layer
 * directly, and checks where layers end up, how large they are and which callbacks come. Frames
 * carry the mouse position to the layers, which move only once the sky is made visible. The depth
 * and scale test sets values and reads them back without a frame.
 */
#include "core/DefaultGame.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/base/Screen.h"
#include "engine/input/Input.h"
#include "engine/ui/RectTransform.h"
#include "graphics/parallax/Parallax2DLayer.h"
#include "graphics/parallax/ParallaxLayerManager.h"
#include "graphics/parallax/ParallaxManager.h"

#include <gtest/gtest.h>

using namespace skarn;
using engine::RectTransform;
using engine::SceneObject;

namespace
{

// The context is reset before and after each test, so the two raw pointers, which own nothing, are
// good only from SetUp to TearDown.
class ParallaxTest : public testing::Test
{
protected:
    void SetUp() override
    {
        engine::Context::Reset();
        engine::Screen::Get().SetSize({400, 800});
        engine::Screen::Get().SetDensity(320);
        SceneObject::Create("Game").AddComponent<vexa::DefaultGame>();
        // The scope lasts to the end of the method, so both managers have their flags before it
        // closes.
        engine::BuildScope build;
        SceneObject& sky = SceneObject::Create("Sky");
        Layers = &sky.AddComponent<ParallaxLayerManager>();
        Layers->RegInGlobalManager = true;
        Sky = &sky.AddComponent<ParallaxManager>();
        Sky->RegInGlobalManager = true;
    }
    void TearDown() override { engine::Context::Reset(); }

    static Parallax2DLayer& Layer(float depth, ParallaxControlType type = ParallaxControlType::CreateParent)
    {
        engine::BuildScope build;
        SceneObject& object = SceneObject::Create("Layer", nullptr, std::make_unique<RectTransform>());
        object.GetTransform().SetLocalPosition({10, 20, 0});
        SceneObject::Create("Inside", &object, std::make_unique<RectTransform>());
        auto& layer = object.AddComponent<Parallax2DLayer>();
        layer.ControlType = type;
        layer.SetDepth(depth);
        return layer;
    }
    static void Run(double seconds)
    {
        // 1/64 has an exact binary value, so the sum does not drift: 0.1 seconds give 7 frames,
        // the last one begun at 0.09375, and 0.5 seconds give 32.
        for (double time = 0; time < seconds; time += 1 / 64.0)
            engine::FrameLoop::Get().Run(1 / 64.0);
    }

    ParallaxLayerManager* Layers = nullptr;
    ParallaxManager* Sky = nullptr;
};

TEST_F(ParallaxTest, LayersFollowTheEyeWhileTheSkyIsShown)
{
    Parallax2DLayer& around = Layer(2);
    Parallax2DLayer& within = Layer(2, ParallaxControlType::CreateChild);
    around.DepthFactor = within.DepthFactor = {1, 0.5f};
    // The path shows that CreateChild puts a holder between the layer and its content: the layer
    // stays put and the content moves.
    SceneObject& inside = *within.GetSceneObject().FindChild("ParallaxHolder/Inside");

    engine::Input::Get().SetMousePosition(glm::vec2(400, 0));
    Run(0.1);
    EXPECT_EQ(around.GetTransform().Position(), glm::vec3(10, 20, 0)) << "hidden";

    Sky->SetVisible(true);
    Run(0.1);
    // Depth 2 gives 6.4 along x; along y it is half of that, 3.2 downwards, by the factor of 0.5.
    EXPECT_NEAR(around.GetTransform().Position().x, 16.4, 0.001);
    EXPECT_NEAR(around.GetTransform().Position().y, 16.8, 0.001);
    EXPECT_EQ(within.GetTransform().Position(), glm::vec3(10, 20, 0));
    EXPECT_NEAR(inside.GetTransform().Position().x, 16.4, 0.001);

    // No value is checked after this: the frames have to run through with one layer gone.
    engine::Destroy(&around.GetSceneObject());
    Run(0.1);
}

TEST_F(ParallaxTest, AnExpandedLayerGoesOnCoveringItsArea)
{
    engine::BuildScope build;
    SceneObject& area = SceneObject::Create("Area", nullptr, std::make_unique<RectTransform>());
    RectTransform::On(area).SetSize({100, 100});
    SceneObject& object = SceneObject::Create("Layer", &area, std::make_unique<RectTransform>());
    RectTransform::On(object).SetSize({100, 100});
    auto& layer = object.AddComponent<Parallax2DLayer>();
    layer.SetDepth(1);
    layer.AutoExpandLeft = layer.AutoExpandRight = 0.5f;
    layer.ConstrainLeft = layer.ConstrainRight = true;

    layer.UpdateLayer({1, 0});
    // The whole shift of 3.2 widens the layer and half of it moves the middle, so the left edge
    // stays at 1.6 - 51.6 = -50.
    EXPECT_NEAR(RectTransform::On(object).Size().x, 103.2, 0.001);
    EXPECT_NEAR(object.GetTransform().LocalPosition().x, 1.6, 0.001);
}

TEST_F(ParallaxTest, TheSkySetsDepthsAndScales)
{
    for (const float depth : {1.0f, 3.0f, 5.0f})
        Sky->Layers.push_back({&Layer(0), depth});
    const auto depths = [this] {
        return std::vector{Sky->Layers[0].Layer->Depth(), Sky->Layers[1].Layer->Depth(), Sky->Layers[2].Layer->Depth()};
    };
    Sky->SetFlipDepth(true);
    EXPECT_EQ(depths(), (std::vector{5.0f, 3.0f, 1.0f}));
    Sky->SetFlipDepth(false);
    EXPECT_EQ(depths(), (std::vector{1.0f, 3.0f, 5.0f}));
    Sky->SetLayerScaleAll(2);
    // The scales fit 1 + 2 / depth: 3 at depth 1 and 1.4 at depth 5.
    EXPECT_EQ(Sky->Layers[0].Layer->GetTransform().LocalScale(), glm::vec3(3));
    EXPECT_EQ(Sky->Layers[2].Layer->GetTransform().LocalScale(), glm::vec3(1.4f));
}

TEST_F(ParallaxTest, AnAnimationThatIsOvertakenTellsNobody)
{
    int arrived = 0, returned = 0, cameDown = 0;
    Sky->AnimateZoomIn({nullptr, [&] { ++arrived; }});
    Run(0.5);
    Sky->AnimateZoomOut({nullptr, [&]
                         {
                             ++returned;
                             // The next one may begin where the last one ends.
                             Sky->AnimateFromStars({nullptr, [&] { ++cameDown; }});
                         }});
    // Long enough for the zoom out to end, but not for the animation that its callback starts, so
    // DepthScale is still low.
    Run(1.2);
    EXPECT_EQ(arrived, 0);
    EXPECT_EQ(returned, 1);
    EXPECT_EQ(Sky->LayerScaleAll(), 0);
    EXPECT_LT(Sky->DepthScale(), 0.5);
    Run(2);
    EXPECT_EQ(cameDown, 1);
    EXPECT_EQ(Sky->DepthScale(), 1);
}

} // namespace
