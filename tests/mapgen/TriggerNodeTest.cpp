#include "mapgen/graph/AsyncData.h"
#include "mapgen/graph/ResultTriggerNode.h"
#include "mapgen/graph/ThreadedJobTriggerNode.h"
#include "mapgen/graph/TriggerNodeGraph.h"

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"

#include <gtest/gtest.h>

using namespace vexa;

namespace
{

class Number : public InputTriggerNode
{
public:
    Number() { AddOutput<int>("Out"); }
    std::any GetValue(const engine::GraphPort&) override { return Value; }
    int Value = 1;
};

/// Adds what arrives at A and B, and counts how often it had to.
class Sum : public ResultTriggerNode<int>
{
public:
    Sum() : ResultTriggerNode("Out")
    {
        AddInput<int>("A");
        AddInput<int>("B");
    }
    int Total() const { return Result(); }
    int Runs = 0;

protected:
    std::optional<int> Compute() override
    {
        int a = 0;
        int b = 0;
        if (!Pull("A", a) || (IsInputConnected("B") && !Pull("B", b)))
            return {};
        ++Runs;
        return a + b;
    }
};

/// one -> (left, right) -> both
struct Diamond : TriggerNodeGraph
{
    Number& One = AddNode<Number>("one");
    Sum& Left = AddNode<Sum>("left");
    Sum& Right = AddNode<Sum>("right");
    Sum& Both = AddNode<Sum>("both");
    Diamond()
    {
        for (const char* link :
             {"one.Out -> left.A", "one.Out -> right.A", "left.Out -> both.A", "right.Out -> both.B"})
            Link(link);
    }
};

TEST(TriggerNodeGraph, WorksOutEverythingBehindAChangeOnce)
{
    Diamond graph;
    EXPECT_FALSE(graph.Both.IsDataValid());
    const int first = graph.One.InvalidateAndUpdate();
    EXPECT_EQ(graph.Both.Total(), 2);
    graph.One.Value = 5;
    EXPECT_EQ(graph.One.InvalidateAndUpdate(), first + 1);
    EXPECT_EQ(graph.Both.Total(), 10);
    EXPECT_EQ(graph.Both.Runs, 2);
    EXPECT_EQ(graph.Both.NodeStamp(), first + 1);

    graph.Left.StampChangeAction = StampChangeAction::DoNotPropagate;
    graph.Right.StampChangeAction = StampChangeAction::DoNotPropagate;
    graph.One.Value = 6;
    graph.One.InvalidateAndUpdate();
    EXPECT_EQ(graph.Left.Total(), 6);
    EXPECT_EQ(graph.Both.Total(), 10);
}

TEST(TriggerNodeGraph, PullsWhatWasOnlyInvalidated)
{
    Diamond graph;
    TriggerNode* changed[] = {&graph.One};
    graph.InvalidateNodes(changed);
    EXPECT_EQ(graph.Both.Runs, 0);
    EXPECT_TRUE(graph.Both.UpdateData("Out"));
    EXPECT_EQ(graph.Both.Total(), 2);
    graph.ClearAndInvalidateAll();
    EXPECT_FALSE(graph.One.IsDataValid() || graph.Both.IsDataValid());
}

TEST(TriggerNodeGraph, FollowsLinksThatAreMadeAndCut)
{
    Diamond graph;
    graph.One.InvalidateAndUpdate();
    graph.Left.Port("A")->Disconnect(*graph.One.Port("Out"));
    EXPECT_FALSE(graph.Both.IsDataValid());
    graph.Left.Port("A")->Connect(*graph.Right.Port("Out"));
    EXPECT_EQ(graph.Both.Total(), 2);

    engine::LogCapture log;
    graph.Right.Port("B")->Connect(*graph.Both.Port("Out"));
    EXPECT_TRUE(log.Has("wait for each other")) << "left -> both -> right -> left";
    EXPECT_EQ(graph.One.InvalidateAndUpdate(), -1);
    graph.UpdateAllNodes(); // must come back
}

/// Squares its input, beside the game when the graph says so.
class Square : public ThreadedJobTriggerNode<ResultTriggerNode<int>>
{
public:
    Square() : ThreadedJobTriggerNode("Out") { AddInput<int>("A"); }

protected:
    std::function<int()> PrepareJob() override
    {
        int a = 0;
        if (!Pull("A", a))
            return {};
        return [a]
        {
            if (a < 0)
                throw std::runtime_error("no negative numbers");
            return a * a;
        };
    }
};

TEST(ThreadedJobTriggerNode, WorksAtOnceOrBesideTheGame)
{
    TriggerNodeGraph graph;
    auto& number = graph.AddNode<Number>("number");
    auto& square = graph.AddNode<Square>("square");
    auto& sum = graph.AddNode<Sum>("sum");
    graph.Link("number.Out -> square.A");
    graph.Link("square.Out -> sum.A");
    number.Value = 3;
    number.InvalidateAndUpdate();
    EXPECT_EQ(sum.Total(), 9);

    graph.AsyncProcessing = true;
    const auto runUntil = [](auto done)
    {
        while (!done())
        {
            std::this_thread::yield();
            engine::MainThread::RunPosted();
        }
    };
    number.Value = 4;
    number.InvalidateAndUpdate();
    EXPECT_FALSE(sum.IsDataValid());
    // Only the newest change counts.
    number.Value = 5;
    number.InvalidateAndUpdate();
    runUntil([&] { return sum.IsDataValid(); });
    EXPECT_EQ(sum.Total(), 25);

    engine::LogCapture log;
    number.Value = -1;
    number.InvalidateAndUpdate();
    runUntil([&] { return log.Has("no negative numbers"); });
    EXPECT_FALSE(square.IsDataValid());
}

TEST(AsyncData, TellsOnceOrEachTime)
{
    AsyncData<int> data;
    std::string heard;
    data.OnDataAvailableOnce.Add(nullptr, [&] { heard += 'o'; });
    data.OnDataAvailable.Add(nullptr, [&] { heard += std::to_string(data.Value()); });
    data.SetValue(1);
    data.SetValue(2);
    EXPECT_EQ(heard, "o12");

    auto dropped = std::make_unique<AsyncData<int>>();
    dropped->OnDataAvailableOnce.Add(nullptr, [&] { dropped = nullptr; });
    dropped->OnDataAvailable.Add(nullptr, [&] { heard += "gone"; });
    dropped->SetValue(3);
    EXPECT_EQ(heard, "o12");
}

} // namespace
