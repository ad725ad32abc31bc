#include "engine/app/FrameLoop.h"
#include "engine/base/Clock.h"
#include "engine/base/Context.h"
#include "engine/motion/TransformTweens.h"
#include "engine/motion/UiTweens.h"
#include "engine/object/SceneObject.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/layout/LayoutElement.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

/// Frames are a quarter of a second long, so that all sums are exact.
class TweenTest : public testing::Test
{
protected:
    void SetUp() override { Context::Reset(); }
    void TearDown() override { Context::Reset(); }

    void Frames(int count)
    {
        for (int i = 0; i < count; ++i)
            FrameLoop::Get().Run(0.25);
    }

    /// From 0 to 8 in one second, 2 a frame, and writes down what is told.
    TweenHandle Number(float& value, char letter = 'n')
    {
        TweenHandle tween = TweenValue<float>([&value] { return value; }, [&value](float v) { value = v; }, 8, 1);
        tween->SetEase(Ease::Linear);
        const auto note = [this, letter](char what) {
            return [this, letter, what] { told += std::string{letter, what, ' '}; };
        };
        tween->OnStart.Add(this, note('s'));
        tween->OnComplete.Add(this, note('c'));
        tween->OnRewind.Add(this, note('r'));
        return tween;
    }

    std::string told;
};

struct Case
{
    const char* Name;
    void (*Prepare)(Tween&);
    void (*AfterTwoFrames)(Tween&);
    float Then;
    float AtLast;
    const char* Told;
};

TEST_F(TweenTest, DoesWhatItIsTold)
{
    const auto nothing = [](Tween&) {};
    const Case cases[] = {
        {"plays", nothing, nothing, 4, 8, "ns nc "},
        {"waits", [](Tween& t) { t.SetDelay(0.25f); }, nothing, 2, 8, "ns nc "},
        {"paused start", [](Tween& t) { t.Pause(); }, nothing, 0, 0, ""},
        {"paused, then played", [](Tween& t) { t.Pause(); }, [](Tween& t) { t.Play(); }, 0, 8, "ns nc "},
        {"stands still", [](Tween& t) { t.SetTimeScale(0); }, nothing, 0, 0, ""},
        {"twice as fast", [](Tween& t) { t.SetTimeScale(2); }, nothing, 8, 8, "ns nc "},
        {"completed", nothing, [](Tween& t) { t.Complete(), t.Complete(), t.Kill(true); }, 8, 8, "ns nc "},
        {"completed silently", nothing, [](Tween& t) { t.Complete(false); }, 8, 8, "ns "},
        {"completed before it began", [](Tween& t) { t.SetDelay(9), t.Complete(); }, nothing, 8, 8, "ns nc "},
        {"killed", nothing, [](Tween& t) { t.Kill(), t.Kill(true), t.Play(), t.PlayBackwards(); }, 4, 4, "ns "},
        {"killed at its end", nothing, [](Tween& t) { t.Kill(true); }, 8, 8, "ns nc "},
        {"turned round", nothing, [](Tween& t) { t.PlayBackwards(); }, 4, 0, "ns nr "},
        {"turned round, then completed", nothing, [](Tween& t) { t.PlayBackwards(1)->Complete(); }, 0, 0, "ns nr "},
        {"shown at its end, then played backwards after a delay",
         [](Tween& t) { t.SetReusable(), t.Complete(false), t.PlayBackwards(0.5f), t.SetReusable(false); }, nothing, 8,
         0, "nr "},
        {"the same, killed at its end",
         [](Tween& t) { t.SetReusable(), t.Complete(false), t.PlayBackwards(), t.Kill(true); }, nothing, 0, 0, "nr "},
        {"there and back", [](Tween& t) { t.SetLoops(2, LoopMode::Yoyo); }, nothing, 4, 0, "ns nc "},
        {"again and again", [](Tween& t) { t.SetLoops(-1); }, nothing, 4, 4, "ns "},
        {"without end, completed", [](Tween& t) { t.SetLoops(-1); }, [](Tween& t) { t.Complete(); }, 8, 8, "ns nc "},
        {"by a curve",
         [](Tween& t) {
             t.SetEase(Curve({{0, 1, -1, -1}, {1, 0, -1, -1}}));
         },
         nothing, 4, 0, "ns nc "},
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.Name);
        told.clear();
        float value = 0;
        const TweenHandle tween = Number(value);
        c.Prepare(*tween);
        Frames(2);
        c.AfterTwoFrames(*tween);
        EXPECT_EQ(value, c.Then);
        Frames(8);
        EXPECT_EQ(value, c.AtLast);
        EXPECT_EQ(told, c.Told);
        tween->Kill();
    }
}

TEST_F(TweenTest, ZeroLengthEndsInItsFirstFrame)
{
    float value = 3;
    const TweenHandle tween = TweenValue<float>([&] { return value; }, [&](float v) { value = v; }, 5, 0);
    tween->SetLoops(-1)->SetReusable();
    Frames(1);
    EXPECT_EQ(value, 5);
    EXPECT_FALSE(tween->Playing());
    tween->PlayBackwards();
    Frames(1);
    EXPECT_EQ(value, 3);
}

TEST_F(TweenTest, FollowsScaledOrRealTime)
{
    float scaled = 0;
    float real = 0;
    Number(scaled);
    Number(real)->SetUnscaledTime();
    Clock::Get().SetTimeScale(0);
    Frames(2);
    EXPECT_EQ(scaled, 0);
    EXPECT_EQ(real, 4);
}

TEST_F(TweenTest, EndsWithItsOwnerAndIsFoundByTarget)
{
    SceneObject& object = SceneObject::Create("moved");
    Transform& transform = object.GetTransform();
    const TweenHandle move = TweenPosition(transform, {8, 0, 0}, 1)->SetEase(Ease::Linear);
    float other = 0;
    const TweenHandle owned = Number(other)->SetOwner(&object);
    const TweenHandle named = Number(other, 'm')->SetId("name");
    EXPECT_EQ(Tweens::Get().Find(&transform), std::vector{move});

    Frames(1);
    EXPECT_EQ(transform.Position().x, 2);
    named->Pause();
    Tweens::Get().Kill("name", true);
    EXPECT_EQ(other, 8);
    DestroyNow(&object);
    Frames(1);
    EXPECT_FALSE(move->Active() || owned->Active());
    EXPECT_EQ(told, "ns ms mc ");
    EXPECT_EQ(Tweens::Get().Count(), 0u);
}

TEST_F(TweenTest, SurvivesWhatItsOwnCallbacksDo)
{
    float value = 0;
    const TweenHandle killsItself = Number(value, 'a');
    killsItself->OnStep.Add(this, [&] { killsItself->Kill(); });
    float second = 0;
    const TweenHandle completesItself = Number(second, 'b')->SetReusable();
    completesItself->OnStep.Add(this, [&] { completesItself->Complete(); });
    const TweenHandle broken =
        TweenValue<float>([] { return 0.0f; }, [](float) { throw std::runtime_error("jam"); }, 1, 1);
    LogCapture log;
    Frames(2);
    EXPECT_EQ(value, 2);
    EXPECT_EQ(second, 8);
    EXPECT_EQ(told, "as bs bc ");
    EXPECT_FALSE(broken->Active());
    EXPECT_TRUE(log.Has("jam"));
}

TEST_F(TweenTest, SequencesPlayTheirPartsInTime)
{
    float a = 0;
    float b = 0;
    float meanwhile = 0;
    const auto sequence = TweenSequence::Make();
    const TweenHandle first = Number(a, 'a');
    sequence->Append(first).InsertCallback(1, {this, [&] { told += "call "; }}).AppendInterval(0.5f);
    sequence->Append(Number(b, 'b')->SetDelay(0.25f)).Insert(0.5f, Number(meanwhile, 'm'));
    sequence->OnComplete.Add(this, [&] { told += "end"; });
    EXPECT_EQ(sequence->Duration(), 2.75f);

    Frames(3);
    EXPECT_EQ(a, 6);
    EXPECT_EQ(meanwhile, 2);
    first->Complete();
    first->Pause();
    Frames(5);
    EXPECT_EQ(told, "as ms ac call mc bs ");
    EXPECT_EQ(b, 2);
    Frames(3);
    EXPECT_EQ(b, 8);
    EXPECT_EQ(told, "as ms ac call mc bs bc end");
    EXPECT_FALSE(first->Active());
    EXPECT_THROW(sequence->AppendInterval(1).Append(Number(a)), std::logic_error);
}

TEST_F(TweenTest, SequencesLoopTurnRoundAndComplete)
{
    // Two parts that move the same thing.
    float value = 0;
    const auto make = [&]
    {
        auto sequence = TweenSequence::Make();
        sequence->Append(Number(value));
        sequence->Append(
            TweenValue<float>([&] { return value; }, [&](float v) { value = v; }, 0, 0.5f)->SetEase(Ease::Linear));
        return sequence;
    };
    const auto looping = make();
    looping->SetLoops(2);
    Frames(8);
    EXPECT_EQ(value, 4);
    looping->PlayBackwards();
    Frames(3);
    EXPECT_EQ(value, 4);
    Frames(5);
    EXPECT_EQ(value, 0);
    EXPECT_FALSE(looping->Active());

    const auto inOneFrame = make();
    inOneFrame->SetLoops(3);
    told.clear();
    FrameLoop::Get().Run(10);
    EXPECT_EQ(told, "ns nc nc nc ");
    EXPECT_EQ(value, 0);

    const auto killed = make();
    killed->Kill(true);
    EXPECT_EQ(value, 0);
}

TEST_F(TweenTest, PunchesEndAtExactlyTheStart)
{
    SceneObject& object = SceneObject::Create("punched");
    Transform& transform = object.GetTransform();
    for (const float elasticity : {0.0f, 1.0f})
    {
        glm::vec3 value(0);
        float most = 0;
        float least = 0;
        TweenPunch([&] { return value; },
                   [&](const glm::vec3& v)
                   {
                       value = v;
                       most = std::max(most, v.x);
                       least = std::min(least, v.x);
                   },
                   {1, 0, 0}, 1, 4, elasticity);
        transform.SetPosition({0, 0, 0});
        TweenPosition(transform, {5, 0, 0}, 1);
        TweenPunchPosition(transform, {0, 10, 0}, 1, 4, elasticity);
        TweenPunchRotation(transform, {0, 0, 30}, 1, 4, elasticity);
        for (int i = 0; i < 65; ++i)
            FrameLoop::Get().Run(1 / 64.0);
        EXPECT_EQ(value, glm::vec3(0));
        EXPECT_GT(most, 0.9f);
        EXPECT_EQ(least<0, elasticity> 0);
        EXPECT_EQ(transform.Position().x, 5);
        EXPECT_NEAR(transform.Position().y, 0, 1e-4f);
        EXPECT_NEAR(std::abs(transform.Rotation().w), 1, 1e-4f);
    }

    // Alone they leave no trace at all, however often a button is pressed.
    transform.SetLocalScale({0.7f, 1.1f, 1});
    transform.SetLocalEulerAngles({10, 20, 30});
    const glm::vec3 position = transform.Position(), scale = transform.LocalScale();
    const glm::quat rotation = transform.LocalRotation();
    TweenPunchPosition(transform, {0.3f, 0.1f, 0}, 1);
    TweenPunchScale(transform, {0.3f, 0.1f, 0}, 1);
    TweenPunchRotation(transform, {3, 7, 13}, 1);
    for (int i = 0; i < 65; ++i)
        FrameLoop::Get().Run(1 / 64.0);
    EXPECT_EQ(transform.Position(), position);
    EXPECT_EQ(transform.LocalScale(), scale);
    EXPECT_EQ(transform.LocalRotation(), rotation);
}

TEST_F(TweenTest, TurnsTheShorterWayAndRoundsIntegers)
{
    std::int32_t number = 10;
    TweenValue<std::int32_t>([&] { return number; }, [&](std::int32_t v) { number = v; }, 15, 1)->SetEase(Ease::Linear);
    Transform& transform = SceneObject::Create("turned").GetTransform();
    transform.SetLocalEulerAngles({0, 350, 0});
    TweenLocalRotation(transform, {0, 10, 0}, 1)->SetEase(Ease::Linear);
    Frames(2);
    EXPECT_EQ(number, 12);
    EXPECT_NEAR(transform.Forward().z, 1, 1e-6f);
    Frames(2);
    EXPECT_EQ(number, 15);
}

TEST_F(TweenTest, MovesTheUserInterface)
{
    SceneObject& object = SceneObject::Create("panel", nullptr, std::make_unique<RectTransform>());
    auto& rect = static_cast<RectTransform&>(object.GetTransform());
    auto& group = object.AddComponent<CanvasGroup>();
    auto& image = object.AddComponent<Image>();
    image.SetColor({0.5f, 0, 1, 1});
    TweenAnchoredPosition(rect, {8, 4}, 0.5f);
    TweenAlpha(group, 0, 0.5f);
    TweenAlpha(image, 0.25f, 0.5f);
    TweenFillAmount(image, 0.5f, 0.5f);
    auto& element = object.AddComponent<LayoutElement>();
    element.SetPreferredSize({0, 0});
    TweenPreferredSize(element, {140, 70}, 0.5f);
    Frames(2);
    EXPECT_EQ(rect.AnchoredPosition(), glm::vec2(8, 4));
    EXPECT_EQ(group.Alpha(), 0);
    EXPECT_EQ(image.GetColor(), (Color{0.5f, 0, 1, 0.25f}));
    EXPECT_EQ(image.FillAmount(), 0.5f);
    EXPECT_EQ(element.PreferredSize(), glm::vec2(140, 70));

    // A flash that is cut short ends with the colour that it would have ended with.
    const Color before = image.GetColor();
    const auto flash = TweenSequence::Make();
    flash->Append(TweenColor(image, {1, 0, 0, 1}, 0.25f)).Append(TweenColor(image, before, 2)).SetTarget(&image);
    Frames(1);
    EXPECT_EQ(image.GetColor(), (Color{1, 0, 0, 1}));
    Tweens::Get().Kill(&image, true);
    EXPECT_EQ(image.GetColor(), before);
    EXPECT_FALSE(flash->Active());
}

TEST(Ease, CurvesRunFromZeroToOneAndGiveNumbersBeyond)
{
    for (int i = 0; i <= static_cast<int>(Ease::InOutBounce); ++i)
    {
        SCOPED_TRACE(i);
        const Ease ease = static_cast<Ease>(i);
        EXPECT_NEAR(Evaluate(ease, 0), 0, 1e-3f);
        EXPECT_NEAR(Evaluate(ease, 1), 1, 1e-3f);
        EXPECT_NEAR(Evaluate(ease, 0.49999f), Evaluate(ease, 0.50001f), 1e-2f);
        EXPECT_TRUE(std::isfinite(Evaluate(ease, 1.1f)) && std::isfinite(Evaluate(ease, -0.1f)));
    }
    EXPECT_FLOAT_EQ(Evaluate(Ease::OutQuad, 0.5f), 0.75f);
    EXPECT_FLOAT_EQ(Evaluate(Ease::InOutQuad, 0.25f), 0.125f);
    EXPECT_GT(Evaluate(Ease::OutBack, 0.7f), 1);
}

} // namespace
