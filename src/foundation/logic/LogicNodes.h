#pragma once

#include "engine/content/Asset.h"
#include "foundation/logic/LogicGates.h"

namespace vexa
{

/// A condition that designers put together from others.
class BaseLogicNode : public engine::Asset, public ILogicState
{
};

/// Base of conditions about one kind of thing. To ask one about anything but a P is an error.
template <class P>
class LogicNode : public BaseLogicNode
{
public:
    bool GetState(const LogicParams& logicParams) const override { return IsTrue(dynamic_cast<const P&>(logicParams)); }

protected:
    virtual bool IsTrue(const P& logicParams) const = 0;
};

/// Several conditions joined by a gate.
template <class P>
class GateLogicNode : public LogicNode<P>
{
public:
    LogicGate Gate = LogicGate::AND;
    std::vector<engine::Ref<LogicNode<P>>> Inputs;

    static void Describe(engine::TypeDescription<GateLogicNode>& type)
    {
        type.Field("Gate", &GateLogicNode::Gate);
        type.Field("Inputs", &GateLogicNode::Inputs);
    }

protected:
    bool IsTrue(const P& logicParams) const override { return LogicGates::GetState(Gate, Inputs, logicParams); }
};

/// Another condition under a name of its own.
template <class Node, class P>
class SingleLogicNode : public LogicNode<P>
{
public:
    engine::Ref<Node> Logic;

    static void Describe(engine::TypeDescription<SingleLogicNode>& type)
    {
        type.Field("Logic", &SingleLogicNode::Logic);
    }

protected:
    bool IsTrue(const P& logicParams) const override { return Logic->GetState(logicParams); }
};

} // namespace vexa
