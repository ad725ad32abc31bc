#include "engine/input/Gestures.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/base/Screen.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/MeshCollider.h"
#include "engine/input/Input.h"
#include "engine/object/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/widgets/Button.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// The gestures of a level: 100 pixels an inch, so 6 pixels begin a pan, a pinch or a turn, and 20 a pan of two.
class GesturesTest : public testing::Test, public Object
{
protected:
    void SetUp() override
    {
        Context::Reset();
        Screen::Get().SetSize({1000, 2000});
        Screen::Get().SetDensity(100);
        Gestures& gestures = Gestures::Get();
        pan.Threshold = 0.06f;
        pan.MaximumTouches = 1;
        panOfTwo.MinimumTouches = 2;
        for (Gesture* gesture : std::initializer_list<Gesture*>{&tap, &pan, &scale, &rotate, &panOfTwo})
        {
            gesture->StateChanged.Add(this, &GesturesTest::Hear);
            gestures.Add(*gesture);
        }
        gestures.AllowTogether(panOfTwo, scale);
        gestures.AllowTogether(panOfTwo, rotate);
        gestures.AllowTogether(scale, rotate);
    }
    void TearDown() override { Context::Reset(); }

    void Hear(Gesture& gesture)
    {
        const int others = Input::Get().TouchCount() - 1;
        const bool ended = gesture.State() == GestureState::Ended;
        if (gesture.State() == GestureState::Begun || gesture.State() == GestureState::Failed)
            return;
        if (&gesture == &tap && ended)
            heard += fmt::format("tap {:.0f},{:.0f} ", tap.FocusPoint().x, tap.FocusPoint().y);
        else if (&gesture == &pan)
            heard += ended ? fmt::format("pan over {} ", others)
                           : fmt::format("pan {:.0f},{:.0f} ", pan.Delta().x, pan.Delta().y);
        else if (&gesture == &panOfTwo && !ended)
            heard += fmt::format("tilt {:.0f},{:.0f} ", panOfTwo.Delta().x, panOfTwo.Delta().y);
        else if (&gesture == &scale && !ended)
            heard += fmt::format("scale {:.2f} ", scale.Factor());
        else if (&gesture == &rotate && !ended)
            heard += fmt::format("turn {:.0f} ", rotate.Degrees());
    }

    std::string Frame()
    {
        heard.clear();
        FrameLoop::Get().Run(1 / 60.0);
        return heard;
    }

    Input& input() { return Input::Get(); }

    TapGesture tap;
    PanGesture pan;
    ScaleGesture scale;
    RotateGesture rotate;
    PanGesture panOfTwo;
    std::string heard;
};

TEST_F(GesturesTest, OneFingerTapsOrPans)
{
    // Down and up between two frames still is a tap.
    input().TouchDown(1, {100, 100});
    input().TouchMoved(1, {103, 100});
    input().TouchLifted(1, {103, 100});
    EXPECT_EQ(Frame(), "tap 103,100 ");
    EXPECT_EQ(input().TouchCount(), 1);
    EXPECT_EQ(Frame(), "");
    EXPECT_EQ(input().TouchCount(), 0);

    input().TouchDown(1, {100, 100});
    EXPECT_EQ(Frame(), "");
    input().TouchMoved(1, {105, 100});
    EXPECT_EQ(Frame(), "");
    input().TouchMoved(1, {120, 100});
    input().TouchMoved(1, {130, 100});
    EXPECT_EQ(Frame(), "pan 24,0 ");
    input().TouchMoved(1, {130, 90});
    EXPECT_EQ(Frame(), "pan 0,-10 ");
    input().TouchLifted(1, {130, 90});
    EXPECT_EQ(Frame(), "pan over 0 ");
}

TEST_F(GesturesTest, TwoFingersPinchTurnAndTiltButDoNotPan)
{
    input().TouchDown(1, {400, 500});
    input().TouchDown(2, {600, 500});
    EXPECT_EQ(Frame(), "");
    input().TouchMoved(1, {300, 500});
    input().TouchMoved(2, {700, 500});
    // 206 to 400: the six pixels that it took to be recognised don't count.
    EXPECT_EQ(Frame(), "scale 1.94 ");
    input().TouchMoved(1, {300, 400});
    input().TouchMoved(2, {700, 400});
    EXPECT_EQ(Frame(), "tilt 0,-80 ");
    input().TouchMoved(1, {500, 200});
    input().TouchMoved(2, {500, 600});
    EXPECT_EQ(Frame(), "turn 89 ");
    input().TouchLifted(2, {500, 600});
    EXPECT_EQ(Frame(), "");
    // The finger that stays goes on as a pan.
    input().TouchMoved(1, {500, 216});
    EXPECT_EQ(Frame(), "pan 0,10 ");
    input().TouchLifted(1, {500, 216});
    EXPECT_EQ(Frame(), "pan over 0 ");
}

TEST_F(GesturesTest, ASecondFingerTakesOverOnlyWhenItMoves)
{
    input().TouchDown(1, {100, 100});
    Frame();
    input().TouchMoved(1, {116, 100});
    EXPECT_EQ(Frame(), "pan 10,0 ");
    input().TouchDown(2, {300, 100});
    input().TouchMoved(1, {120, 100});
    EXPECT_EQ(Frame(), "pan 4,0 ");
    input().TouchLifted(1, {120, 100});
    EXPECT_EQ(Frame(), "pan over 1 ");

    input().TouchMoved(2, {316, 100});
    EXPECT_EQ(Frame(), "pan 10,0 ");
    input().TouchDown(1, {116, 100});
    input().TouchMoved(1, {16, 100});
    EXPECT_EQ(Frame(), "pan over 1 scale 1.46 tilt -30,0 ");
}

TEST_F(GesturesTest, TheMouseZoomsAndTurnsWithoutFingers)
{
    input().Wheel({500, 500}, 1);
    float zoomed = 1;
    for (int i = 0; i < 60; ++i)
        if (!Frame().empty())
            zoomed *= scale.Factor();
    EXPECT_NEAR(zoomed, 1.15f, 1e-4f);
    input().SecondaryDown({500, 500});
    input().SecondaryMoved({600, 530});
    EXPECT_EQ(Frame(), "turn 18 tilt 0,30 ");
}

TEST_F(GesturesTest, TheInterfaceKeepsTouchesUnlessTheCaptureHandlerKnowsBetter)
{
    // The lower half of the screen is a button.
    SceneObject& canvas = SceneObject::Create("Canvas", nullptr, std::make_unique<RectTransform>());
    canvas.AddComponent<Canvas>();
    SceneObject& object = SceneObject::Create("Button", &canvas, std::make_unique<RectTransform>());
    auto& area = static_cast<RectTransform&>(object.GetTransform());
    area.SetAnchors({0, 0}, {1, 0.5f});
    area.SetSizeDelta({0, 0});
    object.AddComponent<TapArea>();
    auto& button = object.AddComponent<Button>();
    button.Hears = HeardTaps::All;
    Event<>& clicked = button.OnClick;
    int clicks = 0;
    clicked.Add(Delegate<>(this, [&] { ++clicks; }));

    const auto tapAt = [&](glm::vec2 position)
    {
        input().TouchDown(1, position);
        input().TouchLifted(1, position);
        return Frame();
    };
    EXPECT_EQ(tapAt({5, 5}), "");
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(tapAt({5, 1005}), "tap 5,1005 ");
    EXPECT_EQ(clicks, 1);

    std::optional<bool> answer = false;
    Gestures::Get().SetCaptureHandler(
        [&](SceneObject& asked)
        {
            EXPECT_EQ(&asked, &object);
            return answer;
        });
    EXPECT_EQ(tapAt({5, 5}), "tap 5,5 ");
    EXPECT_EQ(clicks, 2);
    answer = std::nullopt;
    EXPECT_EQ(tapAt({5, 5}), "");
}

TEST_F(GesturesTest, ThingsOfTheWorldLetTouchesThroughUnlessTheCaptureHandlerKnowsBetter)
{
    SceneObject::Create("Camera").AddComponent<Camera>();
    SceneObject& rock = SceneObject::Create("Rock");
    rock.GetTransform().SetPosition({0, 0, 10});
    Mesh mesh;
    mesh.SetVertices({{-1, -1, 0}, {-1, 1, 0}, {1, 1, 0}});
    mesh.SetIndices({0, 1, 2});
    rock.AddComponent<MeshCollider>().CollisionMesh = &mesh;

    SceneObject* asked = nullptr;
    std::optional<bool> answer;
    Gestures::Get().SetCaptureHandler(
        [&](SceneObject& object)
        {
            asked = &object;
            return answer;
        });
    const auto tapInTheMiddle = [&]
    {
        input().TouchDown(1, {499, 1001});
        input().TouchLifted(1, {499, 1001});
        return Frame();
    };
    EXPECT_EQ(tapInTheMiddle(), "tap 499,1001 ");
    EXPECT_EQ(asked, &rock);
    answer = true;
    EXPECT_EQ(tapInTheMiddle(), "");
}

TEST_F(GesturesTest, KeysAreHeardInTheirFrameUnlessSomebodyTookThem)
{
    input().KeyDown(Key::Back);
    Frame();
    EXPECT_TRUE(input().IsPressed(Key::Back));
    input().KeyUp(Key::Back);
    Frame();
    EXPECT_TRUE(input().IsReleased(Key::Back) && !input().IsPressed(Key::Back));

    input().KeyDown(Key::Back);
    Frame();
    input().Take(Key::Back);
    EXPECT_FALSE(input().IsPressed(Key::Back));
    input().KeyUp(Key::Back);
    Frame();
    EXPECT_FALSE(input().IsReleased(Key::Back));
}

} // namespace
