/*
 * Drives sequence actions that animate a scene object, then checks where the object stands and
 * which callbacks were heard. The fixture owns the object, a sequencer and the list of heard
 * lines. Its frame helper sets the clock, updates the sequencer and then runs the tweens, so a
 * tween started by an action already moves in that same frame. The last test leaves the sequencer
 * out and steps a flight directly through the tween runner.
 */
#include "engine/base/Clock.h"
#include "engine/base/Context.h"
#include "engine/object/SceneObject.h"
#include "engine/ui/Image.h"
#include "foundation/sequencing/GraphicColorSequenceAction.h"
#include "foundation/sequencing/Sequencer.h"
#include "foundation/sequencing/TweenSequenceAction.h"
#include "foundation/tweens/TweenExtensions.h"

#include <gtest/gtest.h>

using namespace vexa;
using engine::SceneObject;
using engine::TweenHandle;

namespace
{

using Lines = std::vector<std::string>;

class Rise : public CustomTweenSequenceAction
{
public:
    Rise(std::function<TweenHandle()> make, Lines& heard) : Make(std::move(make)), Heard(heard) {}
    std::function<TweenHandle()> Make;
    Lines& Heard;

protected:
    // Without a function this gives null, and the action then completes as if its animation were
    // over.
    TweenHandle GetAnimation() override { return Make ? Make() : nullptr; }
    void HandleActionCompleted() override { Heard.push_back("arrived"); }
};

class Animations : public testing::Test
{
protected:
    void SetUp() override
    {
        engine::Context::Reset();
        Object = &SceneObject::Create("Object").GetTransform();
    }
    void TearDown() override { engine::Context::Reset(); }

    void Frame(double seconds = 0.25)
    {
        engine::Clock::Get().BeginFrame(seconds);
        Sequence.OnUpdate();
        engine::Tweens::Get().Run();
    }
    /// One second up to height 1.
    TweenHandle Lift() { return engine::TweenPosition(*Object, {0, 1, 0}, 1)->SetEase(engine::Ease::Linear); }
    void Listen(ASequenceAction& action)
    {
        action.OnComplete().Add(&Heard, [this](ISequenceAction&) { Heard.push_back("complete"); });
    }
    float Height() const { return Object->Position().y; }

    engine::Transform* Object = nullptr;
    Sequencer Sequence;
    Lines Heard;
};

TEST_F(Animations, ATweenRunsAtTheSpeedOfItsActionAndEndsIt)
{
    Sequence.SetTimeScale(2);
    const auto lift = std::make_shared<TweenSequenceAction>(Lift(), 0.5f);
    Listen(*lift);
    Sequence.AddSingleImmediate(std::make_shared<TweenSequenceAction>(engine::TweenScale(*Object, 2, 1)));
    Sequence.MainSequence->RunActionsInParallel = true;
    Sequence.Append(std::make_shared<TweenSequenceAction>(engine::TweenScale(*Object, 2, 1)));
    Sequence.Append(lift);
    Frame();
    Frame();
    // At scale 2 a frame of 0.25 s counts as 0.5 s. The first frame passes no time for what starts
    // and the second uses up the delay of 0.5 s, so nothing has moved yet.
    EXPECT_EQ(Height(), 0);
    Frame();
    EXPECT_EQ(Height(), 0.5f);
    Sequence.Pause(true);
    lift->Pause();
    Frame();
    EXPECT_EQ(Height(), 0.5f);
    Sequence.Pause(false);
    lift->Play();
    Frame();
    EXPECT_EQ(Height(), 1);
    // Running the tweens is the last step of a frame, so the end is reported from there and not
    // one update later.
    EXPECT_EQ(Heard, Lines{"complete"});

    // Kept, and used for another one; cut short.
    EXPECT_FALSE(lift->Reset(engine::TweenPosition(*Object, {0, 3, 0}, 1), 0, true, true));
    Listen(*lift);
    // Completing puts the tween at its end at once, from height 1 to 3 with no frame in between.
    lift->Complete(true);
    EXPECT_EQ(Height(), 3);
    EXPECT_EQ(Heard, (Lines{"complete", "complete"}));
    EXPECT_THROW(lift->InitTween(nullptr), std::invalid_argument);
}

TEST_F(Animations, AnActionEndsWithWhatItMoves)
{
    const auto lift = std::make_shared<Rise>([this] { return Lift(); }, Heard);
    Sequence.Append(lift);
    Frame();
    // The object goes when its tween is a quarter through. The action must still end, or the
    // sequence would wait for it for ever.
    engine::DestroyNow(&Object->GetSceneObject());
    Frame();
    Frame();
    EXPECT_TRUE(Sequence.IsCompleted());
    EXPECT_EQ(Heard, Lines{"arrived"});
}

TEST_F(Animations, ATweenThatIsMadeLateEndsOnceHoweverItDoes)
{
    const struct
    {
        const char* Name;
        bool HasTween;
        // Called after the first frame, when a tween of one second stands at 0.25.
        void (*End)(ASequenceAction&);
        Lines Expected;
        float Height;
    } cases[] = {
        {"nothing to animate", false, [](ASequenceAction&) {}, {"arrived", "complete"}, 0},
        {"completed early", true, [](ASequenceAction& a) { a.Complete(true); }, {"arrived", "complete"}, 1},
        {"killed at its end", true, [](ASequenceAction& a) { a.Kill(true); }, {"arrived", "complete"}, 1},
        {"killed", true, [](ASequenceAction& a) { a.Kill(false); }, {}, 0.25f},
    };
    for (const auto& each : cases)
    {
        SCOPED_TRACE(each.Name);
        Heard.clear();
        // The cases share the object and the sequencer, so the height goes back to 0 and each case
        // must leave the sequence completed.
        Object->SetPosition({0, 0, 0});
        const auto rise =
            std::make_shared<Rise>(each.HasTween ? [this] { return Lift(); } : std::function<TweenHandle()>(), Heard);
        Listen(*rise);
        Sequence.Append(rise);
        Frame();
        each.End(*rise);
        Frame();
        EXPECT_EQ(Heard, each.Expected);
        EXPECT_EQ(Height(), each.Height);
        EXPECT_TRUE(Sequence.IsCompleted());
    }
}

TEST_F(Animations, AColourFades)
{
    auto& cover = SceneObject::Create("Cover").AddComponent<engine::Image>();
    cover.SetColor(engine::Color::Black());
    Sequence.AddSingleImmediate(
        std::make_shared<GraphicColorSequenceAction>(cover, engine::Color::Clear(), 1.0f, true));
    // Two frames make 0.8 of the second, which leaves an alpha of 0.2. The third goes past the end
    // and must land on the exact colour.
    Frame(0.4);
    Frame(0.4);
    EXPECT_NEAR(cover.GetColor().a, 0.2f, 1e-6);
    Frame(0.4);
    EXPECT_EQ(cover.GetColor(), engine::Color::Clear());
    EXPECT_FALSE(cover.Enabled());
    // Without any time, also in a sequence that starts with none.
    Sequence.Append(std::make_shared<GraphicColorSequenceAction>(cover, engine::Color::White(), 0.0f, false));
    Frame();
    EXPECT_EQ(cover.GetColor(), engine::Color::White());
}

TEST_F(Animations, AFlightBendsAndArrivesWhereItsGoalHasGone)
{
    auto& goal = SceneObject::Create("Goal").GetTransform();
    goal.SetPosition({4, 0, 0});
    // The first vector is added to the goal's position, so this flight ends at z 1. The bend of -2
    // lifts the middle of the way to height 2.
    const auto flight = DOMoveParabola(*Object, goal, {0, 0, 1}, {0, 0, 1}, -2, 1)->SetEase(engine::Ease::Linear);
    engine::Clock::Get().BeginFrame(0.5);
    engine::Tweens::Get().Run();
    EXPECT_NEAR(Object->Position().x, 2, 1e-5);
    EXPECT_NEAR(Height(), 2, 1e-5);
    // The goal's position is read again at each step. The clock still gives 0.5 s, so the next run
    // finishes the flight at the new place.
    goal.SetPosition({8, 8, 0});
    engine::Tweens::Get().Run();
    EXPECT_EQ(Object->Position(), glm::vec3(8, 8, 1));

    // There long before its time is over.
    DOMoveParabola(*Object, goal, {0, 0, 0}, {0, 0, 1}, 0, 1)->SetEase([](float) { return 1.0f; });
    // This run reaches the goal after half the time; the second one must leave the object there.
    engine::Tweens::Get().Run();
    engine::Tweens::Get().Run();
    EXPECT_EQ(Object->Position(), glm::vec3(8, 8, 0));
    // One unit away from the goal, so that a step towards it would show.
    Object->SetPosition({8, 8, 1});

    DOMoveParabola(*Object, goal, {0, 0, 0}, {0, 0, 1}, 0, 1);
    engine::DestroyNow(&goal.GetSceneObject());
    engine::Tweens::Get().Run();
    EXPECT_EQ(Object->Position(), glm::vec3(8, 8, 1));
}

} // namespace
