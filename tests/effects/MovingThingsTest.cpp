#include "effects/decorations/AnimationBasic.h"
#include "effects/decorations/ParticleSea.h"
#include "effects/decorations/PointsMove.h"
#include "effects/decorations/SpriteSheet.h"
#include "effects/decorations/StarAnimation.h"
#include "effects/scaling/CanvasScalerCustom.h"
#include "effects/scaling/ScaledObjects.h"
#include "effects/timing/MathHelper.h"
#include "effects/transforms/TransformAnimatorUltimate.h"
#include "engine/app/EngineTypes.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/base/Screen.h"
#include "engine/describe/TypeRegistry.h"

#include <glm/geometric.hpp>
#include <gtest/gtest.h>

using namespace engine;
using namespace pellmore;

namespace
{

class MovingThingsTest : public testing::Test
{
protected:
    MovingThingsTest()
    {
        Context::Reset();
        RegisterEngineTypes(TypeRegistry::Get());
    }
    ~MovingThingsTest() override { Context::Reset(); }

    static void Frames(int count, double seconds = 0.125)
    {
        for (int i = 0; i < count; ++i)
            FrameLoop::Get().Run(seconds);
    }
    /// On an object that is switched on once the component has its settings.
    template <class T>
    static T& Make(const std::function<void(T&)>& settings)
    {
        SceneObject& object = SceneObject::Create("Moved");
        object.SetActive(false);
        T& component = object.AddComponent<T>();
        settings(component);
        object.SetActive(true);
        return component;
    }
};

TEST_F(MovingThingsTest, CallsInThreePasses)
{
    struct Told : UpdateInEditorCore
    {
        Told(std::string& order, char letter, UpdateExecutionOrder when) : Order(order), Letter(letter), When(when) {}
        UpdateExecutionOrder OnUpdateExecutionOrder() const override { return When; }
        void OnUpdate() override { Order += Letter; }
        std::string& Order;
        char Letter;
        UpdateExecutionOrder When;
    };
    std::string order;
    SceneObject& object = SceneObject::Create("Object");
    const auto add = [&](char letter, UpdateExecutionOrder when) -> Component&
    { return object.AddComponent(std::make_unique<Told>(order, letter, when)); };
    add('4', UpdateExecutionOrder::OnAfterUpdate);
    Component& again = add('3', UpdateExecutionOrder::OnUpdate);
    add('2', UpdateExecutionOrder::OnUpdate);
    Component& gone = add('0', UpdateExecutionOrder::OnUpdate);
    add('1', UpdateExecutionOrder::OnBeforeUpdate);
    again.SetEnabled(false);
    again.SetEnabled(true);
    gone.SetEnabled(false);
    Frames(2);
    EXPECT_EQ(order, "12341234");
}

TEST_F(MovingThingsTest, RunsAroundShapes)
{
    const std::vector<glm::vec3> path{{0, 0, 0}, {2, 0, 0}, {2, 0, 0}, {2, 2, 0}};
    const auto on = [&](float t) { return glm::vec2(MathHelper::GetLinePosition(path, t, true)); };
    const std::pair<glm::vec2, glm::vec2> cases[] = {
        {MathHelper::GetCirclePosition(1, 2, 0), {0, 2}},
        {MathHelper::GetCirclePosition(1, 2, 0.25f), {1, 0}},
        // Perimeter 12: a third for the upper side, a sixth for the right one.
        {MathHelper::GetRectPosition(4, 2, 0.25f), {3, 0}},
        {MathHelper::GetRectPosition(4, 2, 5 / 12.0f), {4, -1}},
        {MathHelper::GetRectPosition(4, 2, 0.75f), {1, -2}},
        {MathHelper::GetRectPosition(4, 2, 11 / 12.0f), {0, -1}},
        {MathHelper::GetRectPosition(4, 2, 1), {0, 0}},
        {MathHelper::GetRectPositionUniform(4, 2, 0.375f), {4, -1}},
        {MathHelper::GetRectPositionUniform(4, 2, 0.625f), {2, -2}},
        {on(0), {0, 0}},
        {on(0.25f), {1, 0}},
        {on(0.75f), {2, 1}},
        {on(1), {2, 2}},
        {on(1.25f), {1, 0}},
        {glm::vec2(MathHelper::GetLinePosition({}, 0.5f, true)), {0, 0}},
    };
    for (const auto& [found, expected] : cases)
        EXPECT_LT(glm::distance(found, expected), 0.01f) << found.x << ", " << found.y;
    EXPECT_EQ(MathHelper::Modulo(2, 1), 1);
    EXPECT_EQ(MathHelper::Modulo(0, 1), 0);
}

TEST_F(MovingThingsTest, TurnsScalesAndMoves)
{
    auto& animator = Make<TransformAnimatorUltimate>(
        [](TransformAnimatorUltimate& made)
        {
            made.GlobalTimeSettings.EaseFunction = EaseFunctions::Linear;
            made.Rotation = made.Scale = made.Position = true;
            made.ScaleSettings.ScaleMode = ScaleMode::x;
            made.ScaleSettings.ScaleRangeX = {1, 3};
            made.PositionSettings.Range = {2, 4};
            made.PositionSettings.StartPosition = {1, 0};
            // Rests for a second before it moves.
            made.PositionSettings.AdvancedTiming = true;
            made.PositionSettings.TimeSettings.FirstDelay = 1;
        });
    Transform& moved = animator.GetTransform();
    Frames(2);
    EXPECT_NEAR(moved.EulerAngles().z, 270, 0.01f) << "with the clock";
    EXPECT_EQ(moved.LocalScale(), glm::vec3(1.5f, 1, 1.5f));
    EXPECT_EQ(moved.LocalPosition(), glm::vec3(0));

    animator.PositionSettings.AdvancedTiming = false;
    Frames(2);
    // Half way from a whole range below to half a range above.
    EXPECT_LT(glm::distance(moved.LocalPosition(), glm::vec3(0.5f, -1, 0)), 0.01f);
}

TEST_F(MovingThingsTest, LooksWhereItGoes)
{
    auto& animator = Make<TransformAnimatorUltimate>(
        [](TransformAnimatorUltimate& made)
        {
            made.GlobalTimeSettings.EaseFunction = EaseFunctions::Linear;
            made.Position = true;
            made.PositionSettings.Shape = Shape::Position;
            made.PositionSettings.To = {0, 2};
            made.PositionSettings.RotationByDirection = true;
        });
    Frames(1);
    EXPECT_NEAR(animator.GetTransform().EulerAngles().z, 0, 0.01f) << "not far enough yet";
    Frames(2);
    EXPECT_NEAR(animator.GetTransform().EulerAngles().z, 90, 0.01f);
}

TEST_F(MovingThingsTest, ActionsSetOtherAnimatorsOff)
{
    auto& waiting = Make<TransformAnimatorUltimate>(
        [](TransformAnimatorUltimate& made)
        {
            made.GlobalTimeSettings.PlayMode = PlayMode::OnPlay;
            made.Scale = true;
        });
    auto& first = Make<TransformAnimatorUltimate>(
        [&](TransformAnimatorUltimate& made)
        {
            made.GlobalTimeSettings.Loops = 1;
            made.Scale = true;
            TransformAction next;
            next.Event = Events::End;
            next.Target = Targets::Scale;
            next.ActionType = ActionTypes::Play;
            next.AnimatorsPlay = {&waiting};
            TransformAction anew;
            anew.Target = Targets::Scale;
            anew.AnimatorToReset = {&made};
            TransformAction off = next;
            off.Target = Targets::Rotation;
            off.ActionType = ActionTypes::Position;
            off.Position = {5, 5};
            made.Actions = {next, anew, off};
        });
    Frames(3);
    EXPECT_FALSE(waiting.GlobalTimeSettings.IsLoopingProgressing());
    EXPECT_EQ(waiting.GetTransform().LocalScale().x, 1.25f) << "it rests at its end";
    Frames(9);
    EXPECT_TRUE(waiting.GlobalTimeSettings.IsLoopingProgressing());
    EXPECT_EQ(first.GetTransform().LocalPosition(), glm::vec3(0)) << "its channel is off";
}

TEST_F(MovingThingsTest, ActionsFollowTheSharedTimingAndThatOfTheirChannel)
{
    int told = 0;
    auto& animator = Make<TransformAnimatorUltimate>(
        [](TransformAnimatorUltimate& made)
        {
            made.Rotation = made.RotationSettings.AdvancedTiming = true;
            made.GlobalTimeSettings.Loops = made.RotationSettings.TimeSettings.Loops = 1;
            made.RotationSettings.TimeSettings.Duration = 2;
        });
    animator.AddActionAnimation(Targets::Rotation, {nullptr, [&](BasicT::ActionTypes) { ++told; }});
    Frames(40);
    EXPECT_EQ(told, 4) << "the end of a loop and of all, from both";
}

TEST_F(MovingThingsTest, FitsACanvasToEveryScreen)
{
    CanvasScalerSettings settings;
    settings.MinimumAspectRatio = 0.5f;
    settings.MaximumAspectRatio = 0.6f;
    settings.BlackBorder = true;
    auto& camera = SceneObject::Create("Camera").AddComponent<Camera>();
    SceneObject& canvas = SceneObject::Create("Canvas", nullptr, std::make_unique<RectTransform>());
    canvas.AddComponent<Canvas>().SetMode(CanvasMode::World);
    auto& scaler = SceneObject::Create("Scaler").AddComponent<CanvasScalerCustom>();
    scaler.Camera = &camera;
    scaler.Canvas = canvas.GetComponent<Canvas>();
    scaler.Settings = &settings;
    // One thing on it covers the screen, another one keeps its proportions.
    SceneObject& picture = SceneObject::Create("Picture", &canvas, std::make_unique<RectTransform>());
    picture.AddComponent<Image>();
    picture.AddComponent<ScaleImageFullscreen>();
    Transform& square = SceneObject::Create("Square", &canvas).GetTransform();
    square.GetSceneObject().AddComponent<ScaleConstantRatio>();

    const struct
    {
        glm::vec2 Screen;
        float Bottom;
        glm::vec2 Scale, Offset;
        float Shift;
        const char* Border;
        glm::vec2 BorderSize;
    } cases[] = {
        {{1080, 1920}, 0, {2, 2}, {0, 0}, 0, nullptr, {}},
        {{1080, 2400}, 0, {2, 2.25f}, {0, 120}, 0, "~Top", {540, 53.33f}},
        {{1440, 1920}, 0, {2.133f, 2}, {144, 0}, 0, "~Left", {67.5f, 960}},
        {{1080, 1920}, 100, {2, 1820 / 960.0f}, {0, 50}, 50, "~Bottom", {540, 52.75f}},
    };
    for (const auto& [screen, bottom, scale, offset, shift, border, size] : cases)
    {
        settings.ShiftYBottom = bottom;
        Screen::Get().SetSize(screen);
        scaler.Refresh();
        Frames(1);
        EXPECT_LT(glm::distance(glm::vec2(canvas.GetTransform().LocalScale()), scale), 0.001f) << screen.y;
        EXPECT_NEAR(scaler.DefaultOffsetX(), offset.x, 0.01f);
        EXPECT_NEAR(scaler.DefaultOffsetY(), offset.y, 0.01f);
        EXPECT_EQ(scaler.ShiftY(), shift);
        EXPECT_EQ(canvas.ChildCount(), border ? (offset.x > 0 || shift == 0 ? 4u : 3u) : 2u);
        const auto corners = RectTransform::On(picture).WorldCorners();
        EXPECT_LT(glm::distance(glm::vec2(corners[0]), -screen * 0.5f), 0.01f);
        EXPECT_LT(glm::distance(glm::vec2(corners[2]), screen * 0.5f), 0.01f);
        EXPECT_NEAR(square.WorldScale().x, square.WorldScale().y, 0.001f);
        if (border)
        {
            EXPECT_LT(glm::distance(glm::vec2(canvas.FindChild(border)->GetTransform().LocalScale()), size), 0.01f);
        }
    }
}

TEST_F(MovingThingsTest, SheetsShowTheirFrames)
{
    Sprite sprites[4];
    auto& renderer = SceneObject::Create("Sheet").AddComponent<SpriteRenderer>();
    renderer.GetSceneObject().SetActive(false);
    auto& sheet = renderer.GetSceneObject().AddComponent<SpriteSheet>();
    for (Sprite& sprite : sprites)
        sheet.Sprites.push_back(&sprite);
    sheet.Fps = 8;
    renderer.GetSceneObject().SetActive(true);
    for (const int shown : {1, 2, 3, 0, 1})
    {
        Frames(1);
        EXPECT_EQ(renderer.Sprite, &sprites[shown]);
    }
    sheet.Loop = false;
    Frames(5);
    EXPECT_EQ(renderer.Sprite, &sprites[3]);
    sheet.EndFrameDisable = true;
    sheet.SetFrame();
    Frames(4);
    EXPECT_FALSE(renderer.Sprite);
}

TEST_F(MovingThingsTest, WalksFromPointToPoint)
{
    Transform& far = SceneObject::Create("Far").GetTransform();
    far.SetPosition({8, 0, 0});
    Transform& near = SceneObject::Create("Near").GetTransform();
    int turns = 0;
    auto& walker = Make<PointsMove>(
        [&](PointsMove& made)
        {
            made.Positions = {&near, &far};
            made.Speed = 8;
            made.Loop = true;
            made.DIRECTION_CHANGE.Add(nullptr, [&](const glm::vec3&) { ++turns; });
        });
    float furthest = 0;
    for (int i = 0; i < 40; ++i)
    {
        Frames(1);
        furthest = std::max(furthest, walker.GetTransform().Position().x);
    }
    EXPECT_GE(furthest, 7);
    EXPECT_GE(turns, 4);
    walker.Loop = false;
    Frames(40);
    const glm::vec3 rests = walker.GetTransform().Position();
    Frames(5);
    EXPECT_EQ(walker.GetTransform().Position(), rests);
}

TEST_F(MovingThingsTest, StarsAppearOneAfterAnother)
{
    std::vector<SpriteRenderer*> stars;
    Make<StarAnimation>(
        [&](StarAnimation& made)
        {
            for (int i = 0; i < 3; ++i)
            {
                stars.push_back(&SceneObject::Create("Star").AddComponent<SpriteRenderer>());
                made.sprites.push_back(stars.back());
            }
            made.StartDelay = 0.5f;
        });
    Frames(4);
    std::string shown;
    for (int frame = 1; frame <= 18; ++frame)
    {
        Frames(1, 1 / 60.0);
        shown += std::to_string(stars[0]->Enabled() + stars[1]->Enabled() + stars[2]->Enabled());
    }
    EXPECT_EQ(shown, "000001111112222223");
    Frames(12, 1 / 60.0);
    EXPECT_EQ(stars[0]->GetTransform().LocalScale().x, 1);
    Frames(6, 1 / 60.0);
    EXPECT_GT(stars[0]->GetTransform().LocalScale().x, 1.1f) << "it twinkles";
}

TEST_F(MovingThingsTest, ASeaRollsAndLiesDown)
{
    auto& particles = SceneObject::Create("Sea").AddComponent<ParticleSystem>();
    auto& sea = particles.GetSceneObject().AddComponent<ParticleSea>();
    Frames(20);
    ASSERT_EQ(particles.Particles().size(), 625u);
    const auto height = [&]
    {
        float highest = 0;
        for (const Particle& particle : particles.Particles())
            highest = std::max(highest, particle.Position.y);
        return highest;
    };
    EXPECT_GT(height(), 1.5f);
    sea.DOPlay(false, 0, 0, 0.5f);
    Frames(6);
    EXPECT_EQ(height(), 0);
}

TEST_F(MovingThingsTest, ClipsPauseWhileTheirObjectIsOff)
{
    AnimationClip clip;
    clip.Tracks = {{.Field = "Transform.Position.x", .Keys = {{0, 0}, {1, 8}}, .Ease = Ease::Linear}};
    int ends = 0;
    auto& player = Make<AnimationBasic>(
        [&](AnimationBasic& made)
        {
            made.Animations = {&clip};
            made.AutoPlayIntex = AutoPlayIndex::IndexOnce;
            made.SIGNAL_ANIMATION_COMPLETED.Add(nullptr, [&](AnimationBasic&) { ++ends; });
        });
    const auto place = [&] { return player.GetTransform().LocalPosition().x; };
    Frames(5);
    EXPECT_EQ(place(), 4);
    player.SetEnabled(false);
    Frames(5);
    player.SetEnabled(true);
    Frames(2);
    EXPECT_EQ(place(), 6);
    Frames(4);
    EXPECT_EQ(place(), 8);
    EXPECT_EQ(ends, 1);

    player.OnComepleteAnimationDefault = true;
    player.PlayOnIndex(0, true);
    Frames(24);
    EXPECT_EQ(ends, 3) << "again and again";
    player.StopCurrentAnimation();
    Frames(2);
    EXPECT_EQ(place(), 0);
    EXPECT_EQ(ends, 3);
}

} // namespace
