/*
 * Plays short scripts on a sequencer and compares what was heard with an expected list in which
 * "|" closes a frame, so the order of steps, callbacks and frames is checked together. Routines
 * say their name and the time passed at each step, callbacks say a name, and listeners add how an
 * action ended. They write to one shared list, which is emptied before each script. A random
 * stress run then checks only that the sequencer comes to rest, and the last test goes through the
 * game's service and the frame loop.
 */
#include "foundation/sequencing/Sequencer.h"
#include "core/DefaultGame.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Clock.h"
#include "engine/base/Context.h"
#include "engine/base/Random.h"
#include "engine/object/Scene.h"
#include "foundation/sequencing/ARoutineSequenceAction.h"
#include "foundation/sequencing/CallbackSequenceAction.h"
#include "foundation/sequencing/RegisterISequencer.h"
#include "foundation/sequencing/WaitForSequenceEnd.h"

#include <gtest/gtest.h>

using namespace vexa;
using engine::Clock;

namespace
{

using Lines = std::vector<std::string>;
Lines heard;

void Tell(const std::shared_ptr<ASequenceAction>& action, const std::string& name)
{
    // Each line is put together here and stored by value, since the listeners outlive this call.
    const auto say = [name](const char* what)
    { return [line = name + what](ISequenceAction&) { heard.push_back(line); }; };
    // A typed null, so that Add is given an object pointer; these listeners belong to no object.
    const engine::Object* noOwner = nullptr;
    action->OnComplete().Add(noOwner, say(" complete"));
    action->OnKill().Add(noOwner, say(" kill"));
    action->OnDisposed().Add(noOwner, say(" gone"));
}

/// Says its name and the time that has passed, as often as told.
class Wave : public ARoutineSequenceAction
{
public:
    Wave(std::string name, int steps) : Name(std::move(name)), Steps(steps) {}

    std::string Name;
    int Steps;
    std::function<void()> InStep;

protected:
    // A wave of n steps needs n + 1 updates, because the loop ends only when it is resumed after
    // its last wait. With two steps it speaks in updates 1 and 2 and is over in update 3, where
    // the next action can already start. With none it ends without a word.
    engine::Routine RoutineMethod() override
    {
        for (int i = 0; i < Steps; ++i)
        {
            heard.push_back(fmt::format("{} {:.1f}", Name, DeltaTime));
            // Copied before the call, because the function may end this very action while it is
            // still running.
            if (const auto inStep = InStep)
                inStep();
            co_await engine::NextFrame();
        }
    }
};

// Never finishes by itself, so a sequence that kept it after the exception would be stuck.
class Broken : public ASequenceAction
{
public:
    void Update(float) override { throw std::runtime_error("broken"); }
};

std::shared_ptr<Wave> MakeWave(std::string name, int steps = 1)
{
    return std::make_shared<Wave>(std::move(name), steps);
}

// The delay is handed on as it is, and its type decides the meaning: float for seconds,
// std::uint16_t for frames, nothing for no delay.
template <class... Delay>
std::shared_ptr<CallbackSequenceAction> Say(std::string name, Delay... delay)
{
    return std::make_shared<CallbackSequenceAction>(
        nullptr, [name] { heard.push_back(name); }, delay...);
}

std::shared_ptr<CallbackSequenceAction> Do(std::function<void()> what)
{
    return std::make_shared<CallbackSequenceAction>(nullptr, std::move(what));
}

// Play is a plain function pointer, so a script captures nothing and works only on the sequencer
// it is given.
struct Case
{
    const char* Name;
    void (*Play)(Sequencer&);
    Lines Expected;
};

/// A frame of a tenth of a second; "|" marks its end.
void Frame(Sequencer& sequencer, double seconds = 0.1)
{
    // The update takes no time as an argument, so the clock has to be set before it.
    Clock::Get().BeginFrame(seconds);
    sequencer.OnUpdate();
    heard.push_back("|");
}

const Case cases[] = {
    {"what needs no time runs in one frame, also what it adds",
     [](Sequencer& s)
     {
         s.Append(Say("a"), "T");
         // Runs while T is being updated: c lands behind b and is still reached in the same
         // update.
         s.Append(Do([&] { s.Append(Say("c"), "T"); }), "T");
         s.Append(Say("b"), "T");
         Frame(s);
         // A track that has run empty is dropped, so asking for it gives null.
         EXPECT_EQ(s.GetTrackSequence("T"), nullptr);
     },
     {"a", "b", "c", "|"}},
    {"what starts gets no time in its first frame; one after another",
     [](Sequencer& s)
     {
         s.Append(MakeWave("a", 2));
         s.Append(MakeWave("b", 1));
         // The wave a ends in update 3, where b starts and gets the full 0.1. Only the start of
         // the sequence itself passes no time.
         for (int i = 0; i < 4; ++i)
             Frame(s);
     },
     {"a 0.0", "|", "a 0.1", "|", "b 0.1", "|", "|"}},
    {"tracks run side by side, at their own speed",
     [](Sequencer& s)
     {
         s.SetTimeScale(2);
         s.Append(MakeWave("a", 2), "A");
         s.Append(MakeWave("b", 2), "A.B");
         s.GetTrackSequence("A")->GetTrackSequence("B")->SetLocalTimeScale(3);
         // Scales multiply down the nesting, 2 * 3 = 6, so a frame of 0.1 counts as 0.2 in A and
         // 0.6 in B.
         EXPECT_EQ(s.GetTrackSequence("A")->GetTrackSequence("B")->Actions()[0]->TimeScale(), 6);
         // Adding understands the dotted path, but a lookup takes one name at a time.
         EXPECT_EQ(s.GetTrackSequence("A.B"), nullptr);
         Frame(s);
         Frame(s);
     },
     {"a 0.0", "b 0.0", "|", "a 0.2", "b 0.6", "|"}},
    {"seconds of a delay first, then its frames; the update in which it ends does not start",
     [](Sequencer& s)
     {
         // Two frames of 0.1 pass the 0.15, frame 3 is the one that is counted, and so it speaks
         // in frame 4.
         auto both = Say("both", 0.15f);
         both->SetFrameDelay(1);
         s.AddSingleImmediate(both);
         s.AddSingleImmediate(Say("frames", std::uint16_t{2}));
         // Frame 1 alone gives 0.1 * 3 = 0.3, more than the 0.25, yet it speaks only in frame 2.
         auto fast = Say("fast", 0.25f);
         fast->SetLocalTimeScale(3);
         s.AddSingleImmediate(fast);
         for (int i = 0; i < 4; ++i)
             Frame(s);
     },
     {"|", "fast", "|", "frames", "|", "both", "|"}},
    {"put behind the playing one, the newest first",
     [](Sequencer& s)
     {
         s.Append(MakeWave("a", 2));
         s.Append(Say("d"));
         Frame(s);
         // With true the action goes right behind the playing one, so b, put there later, comes
         // before c.
         s.MainSequence->Prepend(Say("c"), {}, true);
         s.MainSequence->Prepend(Say("b"), {}, true);
         // Without the flag it goes to the front and interrupts a, which later goes on with its
         // second step instead of starting over.
         s.MainSequence->Prepend(MakeWave("first"));
         for (int i = 0; i < 4; ++i)
             Frame(s);
     },
     {"a 0.0", "|", "first 0.1", "|", "a 0.1", "|", "b", "c", "d", "|", "|"}},
    {"side by side in one list, also when one of them adds and removes",
     [](Sequencer& s)
     {
         s.MainSequence->RunActionsInParallel = true;
         auto b = MakeWave("b", 3);
         auto a = MakeWave("a", 1);
         // Runs in the middle of the update. The removed b has not had its turn and never speaks,
         // end lies ahead and is still reached, while front lies behind the current place and
         // waits for the next frame.
         a->InStep = [&s, b = b.get()]
         {
             s.MainSequence->RemoveAction(*b);
             s.MainSequence->Prepend(Say("front"));
             s.Append(Say("end"));
         };
         s.Append(a);
         s.Append(b);
         s.Append(MakeWave("c", 1));
         Frame(s);
         Frame(s);
     },
     {"a 0.0", "c 0.0", "end", "|", "front", "|"}},
    {"killed: each says so once and the list is empty",
     [](Sequencer& s)
     {
         auto a = MakeWave("a", 3);
         auto b = Say("b");
         Tell(a, "a");
         Tell(b, "b");
         s.Append(a, "T");
         s.Append(b, "T");
         Frame(s);
         // Not yet started, b is told as well. Without completion nobody hears a complete.
         s.GetTrackSequence("T")->Kill(false);
         Frame(s);
         s.Append(Say("next"), "T");
         Frame(s);
     },
     {"a 0.0", "|", "a kill", "a gone", "b kill", "b gone", "|", "next", "|"}},
    {"killed with completion, and given something new before the next frame",
     [](Sequencer& s)
     {
         auto a = MakeWave("a", 3);
         Tell(a, "a");
         s.Append(a, "T");
         Frame(s);
         Tell(s.GetTrackSequence("T"), "track");
         // The action inside ends before its track, and with true each says kill, complete and
         // gone in that order.
         s.GetTrackSequence("T")->Kill(true);
         s.Append(Say("new"), "T");
         Frame(s);
     },
     {"a 0.0", "|", "a kill", "a complete", "a gone", "track kill", "track complete", "track gone", "new", "|"}},
    {"a track that is given something new while it ends goes on",
     [](Sequencer& s)
     {
         s.Append(Say("a"), "T");
         // T is updated before U, so b arrives when T has already said that it is complete. The
         // same listener is heard again in frame 2, so T was kept and not replaced by a new
         // sequence.
         s.Append(Do([&] { s.Append(Say("b"), "T"); }), "U");
         s.GetTrackSequence("T")->OnComplete().Add(&s, [&](ISequenceAction&) { heard.push_back("T complete"); });
         Frame(s);
         Frame(s);
     },
     {"a", "T complete", "|", "b", "T complete", "|"}},
    {"a tap cuts short what plays and nothing else",
     [](Sequencer& s)
     {
         auto a = MakeWave("a", 9);
         Tell(a, "a");
         s.Append(a, "T");
         s.Append(MakeWave("b", 9), "T");
         Frame(s);
         // Ends a alone; b stays in the list and starts in the next frame.
         s.GetTrackSequence("T")->CompleteOnlyPlayingSequences();
         Frame(s);
     },
     {"a 0.0", "|", "a complete", "a gone", "b 0.1", "|"}},
    {"what was cut short and then killed in the same frame is gone as well",
     [](Sequencer& s)
     {
         auto a = MakeWave("a", 9);
         Tell(a, "a");
         s.Append(a, "T");
         Frame(s);
         s.GetTrackSequence("T")->CompleteOnlyPlayingSequences();
         // No frame has run since a was completed. The kill must add neither a kill nor a second
         // complete for it.
         s.GetTrackSequence("T")->Kill(true);
     },
     {"a 0.0", "|", "a complete", "a gone"}},
    {"completed without callbacks: functions are not called",
     [](Sequencer& s)
     {
         auto a = Say("a");
         Tell(a, "a");
         s.Append(a);
         // Listeners still hear the completion; false only keeps the action's own function from
         // being called.
         s.MainSequence->Complete(false);
         EXPECT_TRUE(s.IsCompleted());
         s.Append(Say("b"));
         EXPECT_FALSE(s.IsCompleted());
         s.MainSequence->Complete(true);
     },
     {"a complete", "a gone", "b"}},
    {"a function may complete, and another one end, the sequence that it is in",
     [](Sequencer& s)
     {
         s.Append(Do(
             [&]
             {
                 heard.push_back("a");
                 // Completes the sequence from inside its first action: b is called from here, and
                 // neither of them a second time when the update goes on.
                 s.MainSequence->Complete(true);
             }));
         s.Append(Say("b"));
         Frame(s);
         auto suicide = MakeWave("c", 2);
         suicide->InStep = [&] { s.MainSequence->Kill(true); };
         Tell(suicide, "c");
         s.Append(suicide);
         // Leaves the sequence as the only holder, so the action is killed inside its own step
         // with no other reference to it.
         suicide.reset();
         Frame(s);
     },
     {"a", "b", "|", "c 0.0", "c kill", "c complete", "c gone", "|"}},
    {"paused, nothing moves; what goes on starts without its delay",
     [](Sequencer& s)
     {
         s.Append(MakeWave("a", 3));
         s.AddSingleImmediate(MakeWave("side", 3));
         Frame(s);
         s.Pause(true);
         // While paused it still counts as playing, because there is work left.
         EXPECT_TRUE(s.IsPlaying() && s.IsPaused());
         Frame(s);
         // After the pause a gets the full 0.1, as the start without time is not repeated.
         // Immediate actions get their time from the first frame on.
         s.Pause(false);
         Frame(s);
     },
     {"a 0.0", "side 0.1", "|", "|", "a 0.1", "side 0.1", "|"}},
    {"paused, and something put before it: both go on",
     [](Sequencer& s)
     {
         s.Append(MakeWave("a", 2), "T");
         Frame(s);
         s.Pause(true);
         // The flag asks for the place behind the playing action, but a is paused and does not
         // count as playing, so b goes first.
         s.MainSequence->Prepend(MakeWave("b", 1), "T", true);
         s.Pause(false);
         for (int i = 0; i < 3; ++i)
             Frame(s);
     },
     {"a 0.0", "|", "b 0.1", "|", "a 0.1", "|", "|"}},
    {"an immediate action that was killed ends the round",
     [](Sequencer& s)
     {
         auto b = MakeWave("b", 3);
         s.AddSingleImmediate(MakeWave("a", 3));
         s.AddSingleImmediate(b);
         s.AddSingleImmediate(MakeWave("c", 3));
         Frame(s);
         // Immediate actions are updated from the newest to the oldest. The round stops at the
         // killed b, so a misses frame 2 and goes on in frame 3.
         b->Kill(false);
         Frame(s);
         Frame(s);
     },
     {"c 0.1", "b 0.1", "a 0.1", "|", "c 0.1", "|", "c 0.1", "a 0.1", "|"}},
    {"killed and begun anew in the same frame, it still takes one step a frame",
     [](Sequencer& s)
     {
         auto a = MakeWave("a", 3);
         s.AddSingleImmediate(a);
         Frame(s);
         a->Kill(false);
         EXPECT_TRUE(a->Reset(0, false, false));
         // Added again before any update has followed the kill; even so it must not get two steps
         // in one frame.
         s.AddSingleImmediate(a);
         Frame(s);
     },
     {"a 0.1", "|", "a 0.1", "|"}},
    {"kept and used again",
     [](Sequencer& s)
     {
         auto a = MakeWave("a", 2);
         Tell(a, "a");
         s.Append(a);
         Frame(s);
         // False means that the sequence still holds the action, so it must not be added again.
         // The interrupted run is completed, which is the one complete heard. The listeners are
         // dropped with it, so the later end is silent.
         EXPECT_FALSE(a->Reset(0, true, true));
         Frame(s);
         Frame(s);
         Frame(s);
         // The sequence has let go of it by now, and true tells the caller to add it again.
         EXPECT_TRUE(a->Reset(0, true, true));
         s.Append(a);
         Frame(s);
     },
     {"a 0.0", "|", "a complete", "a 0.1", "|", "a 0.1", "|", "|", "a 0.0", "|"}},
    {"begun anew while its sequence was killed, it belongs to that one no more",
     [](Sequencer& s)
     {
         auto killed = Sequence::GetSequence();
         auto a = MakeWave("a");
         killed->Append(a);
         a->OnKill().Add(a.get(), [](ISequenceAction& wave) { dynamic_cast<Wave&>(wave).Reset(0, false, false); });
         killed->Kill(false);
         a->Reset(0, false, false);
         Tell(a, "a");
         s.Append(a);
         // The old sequence is destroyed after the wave has moved to another one, and must not end
         // it there.
         killed.reset();
         Frame(s);
         Frame(s);
     },
     {"a 0.0", "|", "a complete", "a gone", "|"}},
    {"a call goes with whom it belongs to",
     [](Sequencer& s)
     {
         auto bar = std::make_unique<engine::Object>();
         s.Append(std::make_shared<CallbackSequenceAction>(
             bar.get(), [] { heard.push_back("bar"); }, 0.2f));
         s.Append(Say("next"));
         Frame(s);
         // The owner goes during the delay. The 0.2 s still run out in frame 3, and in frame 4 the
         // action ends without its call and lets next through.
         bar.reset();
         for (int i = 0; i < 3; ++i)
             Frame(s);
     },
     {"|", "|", "|", "next", "|"}},
    {"what throws ends there, and nothing has to wait for it",
     [](Sequencer& s)
     {
         const engine::LogCapture log;
         for (const char* track : {"", "T"})
         {
             s.Append(Do([] { throw std::runtime_error("no such cell"); }), track);
             auto broken = std::make_shared<Broken>();
             Tell(broken, "broken");
             // The exception is logged and the action killed with completion, so next follows in
             // the same frame.
             s.Append(broken, track);
             s.Append(Say("next"), track);
         }
         s.AddSingleImmediate(Say("side"));
         // The newest goes first, so this one throws before side has had its turn, which it must
         // still get.
         s.AddSingleImmediate(std::make_shared<Broken>());
         Frame(s);
         EXPECT_TRUE(log.Has("no such cell") && log.Has("Broken"));
     },
     {"broken kill", "broken complete", "broken gone", "next", "broken kill", "broken complete", "broken gone", "next",
      "side", "|"}},
};

class Sequencing : public testing::Test
{
protected:
    void SetUp() override
    {
        engine::Context::Reset();
        heard.clear();
    }
    void TearDown() override { engine::Context::Reset(); }
};

TEST_F(Sequencing, RunsAsItsTableSays)
{
    for (const Case& each : cases)
    {
        SCOPED_TRACE(each.Name);
        heard.clear();
        // A new one for each script, so that nothing left over reaches the next.
        Sequencer sequencer;
        each.Play(sequencer);
        EXPECT_EQ(heard, each.Expected);
    }
}

/// A level where everything happens at once: actions add, kill, complete, pause and reuse each other, from inside their
/// own steps too. Whatever they do, the level must not wait for ever.
class Tumult
{
public:
    explicit Tumult(int seed) : _random(seed) {}

    /// False when there is still something to run after a hundred quiet frames.
    bool ComesToAnEnd()
    {
        for (int frame = 0; frame < 120; ++frame)
        {
            // Only the calls from outside stop here; those made by actions go on until the limit
            // in DoSomething.
            if (frame < 20)
                DoSomething();
            Clock::Get().BeginFrame(0.1);
            _sequencer.OnUpdate();
        }
        return !_sequencer.IsPlaying();
    }

private:
    // Next(3) gives 0, 1 or 2, so Chance(1, 3) holds only for the 0.
    bool Chance(int one, int in) { return _random.Next(in) < one; }

    // Gives a callback, a nested sequence or a wave of 0 to 3 steps. Callbacks and waves call
    // DoSomething again when they run, and a third of all actions also do so on completion.
    std::shared_ptr<ASequenceAction> Make()
    {
        std::shared_ptr<ASequenceAction> action;
        if (Chance(1, 3))
            action = std::make_shared<CallbackSequenceAction>(
                nullptr, [this] { DoSomething(); }, 0.1f * _random.Next(3));
        else if (Chance(1, 4))
        {
            action = Sequence::GetSequence();
            static_cast<Sequence&>(*action).Append(MakeWave("inner", 2));
        }
        else
        {
            const auto wave = MakeWave("wave", _random.Next(4));
            wave->InStep = [this] { DoSomething(); };
            action = wave;
        }
        if (Chance(1, 3))
            action->OnComplete().Add(&_sequencer, [this](ISequenceAction&) { DoSomething(); });
        _made.push_back(action);
        return action;
    }

    void DoSomething()
    {
        // Actions made below may call this again and make still more, so without a limit the run
        // might never become quiet.
        if (++_done > 100)
            return;
        Sequence& main = *_sequencer.MainSequence;
        const char* track = Chance(1, 2) ? "A" : "A.B";
        // Picks among the actions made so far, finished ones included, and is null when the pick
        // has been freed. The strong reference keeps it alive during the call.
        const auto any =
            _made.empty() ? nullptr : _made[static_cast<std::size_t>(_random.Next(int(_made.size())))].lock();
        const auto running = _sequencer.GetTrackSequence("A");
        switch (_random.Next(10))
        {
        case 0:
            return main.Prepend(Make(), track, Chance(1, 2));
        case 1:
            return _sequencer.AddSingleImmediate(Make());
        case 2:
            return any ? any->Kill(Chance(1, 2)) : void();
        case 3:
            return any ? any->Complete(Chance(1, 2)) : void();
        case 4:
            // Appended only when Reset says that no sequence holds it; otherwise it would be
            // listed twice.
            return any && any->Reset(0, Chance(1, 2), true) ? _sequencer.Append(any, track) : void();
        case 5:
            return running ? running->Kill(Chance(1, 2)) : void();
        case 6:
            return running ? running->CompleteOnlyPlayingSequences() : void();
        case 7:
            // What is added during a pause has to be released with the rest, or the sequencer
            // would never finish.
            _sequencer.Pause(true);
            main.Prepend(Make(), track, Chance(1, 2));
            return _sequencer.Pause(false);
        // Takes 8 and 9, so a plain append is twice as likely as each other move.
        default:
            return _sequencer.Append(Make(), track);
        }
    }

    engine::Random _random;
    Sequencer _sequencer;
    // Weak, so that remembering an action does not keep it alive.
    std::vector<std::weak_ptr<ASequenceAction>> _made;
    int _done = 0;
};

TEST_F(Sequencing, NeverWaitsForEver)
{
    // The seed is printed on failure, so that the run can be picked out and played alone.
    for (int seed = 0; seed < 500; ++seed)
        EXPECT_TRUE(Tumult(seed).ComesToAnEnd()) << seed;
}

TEST_F(Sequencing, IsAServiceThatARoutineCanWaitFor)
{
    auto& game = engine::SceneObject::Create("Game").AddComponent<DefaultGame>();
    // With no sequencer registered yet, the wait fails at once instead of never ending.
    EXPECT_THROW(WaitForSequenceEnd<ISequencer>(), std::runtime_error);
    engine::SceneObject::Create("Sequencer").AddComponent<RegisterISequencer>();
    engine::FrameLoop::Get().Run(0.1);
    auto* sequencer = AGame::Service<ISequencer>();
    ASSERT_NE(sequencer, nullptr);

    sequencer->Append(MakeWave("a", 2), "T");
    // The function captures nothing: its closure is gone before the routine is resumed, and
    // captures would be gone with it.
    game.StartRoutine(
        []() -> engine::Routine
        {
            co_await WaitForSequenceEnd<ISequencer>("T");
            heard.push_back("track");
            co_await WaitForSequenceEnd<ISequencer>();
            heard.push_back("all");
        }());
    // The wave speaks in frames 1 and 2 and ends in frame 3, so both waits must be over within
    // these three frames.
    for (int i = 0; i < 3; ++i)
        engine::FrameLoop::Get().Run(0.1);
    EXPECT_EQ(heard, (Lines{"a 0.0", "a 0.1", "track", "all"}));
}

} // namespace
