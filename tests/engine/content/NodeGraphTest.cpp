#include "engine/content/NodeGraph.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

struct Number : GraphNode
{
    Number() { AddOutput<int>("Out"); }
    std::any GetValue(const GraphPort&) override { return Value; }
    int Value = 3;
};

struct Sum : GraphNode
{
    Sum()
    {
        AddInput<int>("A");
        AddInput<int>("B");
        AddOutput<float>("Out");
    }
    std::any GetValue(const GraphPort&) override { return InputValue<int>("A") + InputValue<int>("B", 10); }
    void OnCreateConnection(GraphPort&, GraphPort& to) override { Heard += to.Name(); }
    void OnRemoveConnection(GraphPort& port) override { Heard += "-" + port.Name(); }
    std::string Heard;
};

TEST(NodeGraph, ValuesRunAlongTheLinks)
{
    NodeGraph graph;
    Number& number = graph.AddNode<Number>("number");
    Sum& sum = graph.AddNode<Sum>("sum");
    graph.Link("number.Out -> sum.A");
    EXPECT_EQ(std::any_cast<int>(sum.GetValue(*sum.Port("Out"))), 13);
    EXPECT_EQ(sum.Heard, "");
    sum.Port("B")->Connect(*number.Port("Out"));
    EXPECT_EQ(std::any_cast<int>(sum.GetValue(*sum.Port("Out"))), 6);
    sum.Port("A")->Disconnect(*number.Port("Out"));
    EXPECT_EQ(sum.Heard, "B-A");
    EXPECT_EQ(graph.GetNode<Sum>(), &sum);

    EXPECT_THROW(graph.Link("number.Out -> sum.C"), std::invalid_argument);
    EXPECT_THROW(graph.Link("sum.Out -> sum.A"), std::invalid_argument);
    EXPECT_THROW(graph.Link("sum.A -> number.Out"), std::invalid_argument);
    EXPECT_THROW(graph.AddNode<Sum>("sum"), std::invalid_argument);
}

} // namespace
