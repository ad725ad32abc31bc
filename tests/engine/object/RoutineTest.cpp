#include "engine/app/FrameLoop.h"
#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/object/Scene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

class Walker : public Component
{
public:
    std::string Path;
    bool GoOn = false;

    Routine Inner()
    {
        Path += "i";
        co_await NextFrame();
        Path += "j";
    }
    Routine Instant()
    {
        Path += "!";
        co_return;
    }
    Routine Walk()
    {
        Path += "a";
        co_await Inner();
        Path += "b";
        co_await Instant();
        co_await Until([this] { return GoOn; });
        Path += "c";
        co_await EndOfFrame();
        Path += "d";
        co_await EndOfFrame();
        Path += "e";
        co_await Seconds(0.25);
        Path += "f";
    }
    Routine Follow(RoutineHandle other)
    {
        co_await other;
        Path += "F";
    }
    Routine Fail()
    {
        co_await NextFrame();
        throw std::runtime_error("tripped");
    }
    Routine Counter()
    {
        for (int i = 1; i < 3; ++i)
            co_yield i;
    }
};

class RoutineTest : public testing::Test
{
protected:
    void SetUp() override
    {
        Context::Reset();
        walker = &SceneObject::Create("walker").AddComponent<Walker>();
    }
    void TearDown() override { Context::Reset(); }
    std::string Frame()
    {
        walker->Path.clear();
        FrameLoop::Get().Run(0.1);
        return walker->Path;
    }
    Walker* walker = nullptr;
};

TEST_F(RoutineTest, GoesOnFrameByFrame)
{
    const auto walk = walker->StartRoutine(walker->Walk());
    walker->StartRoutine(walker->Follow(walk));
    EXPECT_EQ(walker->Path, "ai");
    EXPECT_EQ(Frame(), "jb!");
    EXPECT_EQ(Frame(), "");
    walker->GoOn = true;
    EXPECT_EQ(Frame(), "cd");
    EXPECT_EQ(Frame(), "e");
    EXPECT_EQ(Frame(), "");
    EXPECT_EQ(Frame(), "");
    EXPECT_EQ(Frame(), "fF");
    EXPECT_TRUE(walk->Done());
    EXPECT_EQ(Routines::Get().Count(), 0u);
}

TEST_F(RoutineTest, EndsWithItsOwnerItsObjectOrAnException)
{
    const auto first = walker->StartRoutine(walker->Walk());
    walker->GetSceneObject().SetActive(false);
    EXPECT_TRUE(first->Done());
    walker->GetSceneObject().SetActive(true);

    LogCapture log;
    const auto fail = walker->StartRoutine(walker->Fail());
    const auto follow = walker->StartRoutine(walker->Follow(fail));
    EXPECT_EQ(Frame(), "");
    EXPECT_TRUE(fail->Failed() && follow->Failed());
    EXPECT_TRUE(log.Has("walker: tripped"));
}

/// Waits until it has been asked three times.
struct ThreeQuestions : AWait
{
    int Left = 3;
    bool KeepWaiting() override { return --Left > 0; }
};

class Stopper : public Component
{
public:
    std::string Path;
    RoutineHandle Own;

    Routine StopsItself()
    {
        co_await NextFrame();
        Own->Stop();
        Path += "s";
        co_await NextFrame();
        Path += "never";
    }
    Routine Switches()
    {
        co_await NextFrame();
        GetSceneObject().SetActive(false);
        Path += "o";
        co_await NextFrame();
        Path += "never";
    }
    Routine Awaits(RoutineHandle other, char letter)
    {
        co_await other;
        Path += letter;
    }
    Routine Throws()
    {
        co_await NextFrame();
        throw std::runtime_error("tripped");
    }
    Routine Catches()
    {
        try
        {
            co_await Throws();
        }
        catch (const std::runtime_error&)
        {
            Path += "c";
        }
        co_await ThreeQuestions();
        Path += "3";
        co_await Seconds(0);
        Path += "0";
    }
};

TEST_F(RoutineTest, CanBeStoppedAnywhereAndCatchWhatItAwaited)
{
    auto& stopper = SceneObject::Create("stopper").AddComponent<Stopper>();
    const auto frame = [&]
    {
        stopper.Path.clear();
        FrameLoop::Get().Run(0.1);
        return stopper.Path;
    };
    stopper.Own = stopper.StartRoutine(stopper.StopsItself());
    stopper.StartRoutine(stopper.Awaits(stopper.Own, 'a'));
    const RoutineHandle waits = stopper.StartRoutine(stopper.Awaits(walker->StartRoutine(walker->Walk()), 'w'));
    EXPECT_EQ(frame(), "sa");
    waits->Stop();
    EXPECT_TRUE(waits->Done());

    stopper.StartRoutine(stopper.Catches());
    EXPECT_EQ(frame(), "c");
    EXPECT_EQ(frame(), "");
    EXPECT_EQ(frame(), "3");
    EXPECT_EQ(frame(), "0");

    const RoutineHandle switches = stopper.StartRoutine(stopper.Switches());
    EXPECT_EQ(frame(), "o");
    EXPECT_TRUE(switches->Done());
    LogCapture log;
    EXPECT_TRUE(stopper.StartRoutine(stopper.Catches())->Done());
    EXPECT_TRUE(log.Has("stopper"));
}

TEST_F(RoutineTest, IsSteppedByHand)
{
    RoutineRun run(walker->Counter());
    EXPECT_TRUE(run.Step());
    EXPECT_EQ(*run.Yielded<int>(), 1);
    EXPECT_TRUE(run.Step());
    EXPECT_EQ(*run.Yielded<int>(), 2);
    EXPECT_FALSE(run.Step());
    RoutineRun dropped(walker->Walk());
    dropped.Step();
}

} // namespace
