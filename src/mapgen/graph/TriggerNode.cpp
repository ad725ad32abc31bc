#include "mapgen/graph/TriggerNode.h"

#include "engine/base/Log.h"
#include "engine/describe/TypeRegistry.h"
#include "mapgen/graph/TriggerNodeGraph.h"

#include <stdexcept>

namespace vexa
{

namespace
{

void TriggerNodePort(const engine::GraphPort& port, TriggerType type, const std::any& parameter)
{
    for (const engine::GraphPort* other : port.Connections())
        if (auto* node = dynamic_cast<TriggerNode*>(&other->Node()))
            node->OnInputTriggered(other->Name(), type, parameter);
}

} // namespace

void TriggerNode::SetNodeStampAndPropagate(std::int32_t stamp)
{
    _nodeStamp = stamp;
    TriggerAllOutputs(TriggerType::NodeStampChanged, stamp);
}

Stamps TriggerNode::TryGetValidValue(const engine::GraphPort& port, std::any& value)
{
    UpdateDataIfNotValid(port.Name());
    value = GetValue(port);
    return GetStampsForPort(port.Name());
}

std::int32_t TriggerNode::InvalidateAndUpdate()
{
    if (TriggerNodeGraph* graph = CastTriggerNodeGraph())
        return graph->InvalidateAndUpdate(*this);
    engine::LogError("[TriggerNode] graph is not TriggerNodeGraph! (in InvalidateAndUpdate)");
    return -1;
}

void TriggerNode::OnInputTriggered(std::string_view sourcePort, TriggerType type, const std::any& parameter)
{
    if (type == TriggerType::NodeDataChanged)
        return OnInputDataChange(sourcePort, parameter);
    if (type != TriggerType::NodeStampChanged)
        return;

    const auto* stamp = std::any_cast<std::int32_t>(&parameter);
    if (!stamp)
    {
        engine::LogWarning("[{}] Trigger of type NodeStampChanged from port '{}' does not have NodeStamp in param",
                           engine::TypeRegistry::Get().NameOf(typeid(*this)), sourcePort);
        return;
    }
    // Where paths of the graph meet again, the stamp has already been here.
    if (*stamp == _nodeStamp)
        return;
    switch (StampChangeAction)
    {
    case StampChangeAction::PropagateToAllOutputs:
        return SetNodeStampAndPropagate(*stamp);
    case StampChangeAction::DoNotPropagate:
        return SetNodeStamp(*stamp);
    case StampChangeAction::Custom:
        return OnInputNodeStampChange(sourcePort, *stamp);
    }
    throw std::out_of_range("A node does something unknown with a new stamp");
}

void TriggerNode::OnCreateConnection(engine::GraphPort& from, engine::GraphPort& to)
{
    if (&to.Node() != this)
        return;
    for (std::size_t i = 0; i < to.Connections().size(); ++i)
    {
        OnInputTriggered(to.Name(), TriggerType::Connected, {});
        InvalidateAndUpdate();
    }
}

void TriggerNode::OnRemoveConnection(engine::GraphPort& port)
{
    if (!port.IsInput())
        return;
    OnInputTriggered(port.Name(), TriggerType::Disconnected, {});
    InvalidateAndUpdate();
}

bool TriggerNode::PullInput(std::string_view input, std::any& value, Stamps& stamps) const
{
    const engine::GraphPort* port = Port(input);
    if (!port || !port->IsInput() || !port->IsConnected())
        return false;
    const engine::GraphPort& source = *port->Connections().front();
    auto* node = dynamic_cast<TriggerNode*>(&source.Node());
    if (!node)
        return false;
    stamps = node->TryGetValidValue(source, value);
    return true;
}

bool TriggerNode::IsInputConnected(std::string_view input) const
{
    const engine::GraphPort* port = Port(input);
    return port && port->IsConnected();
}

std::int32_t TriggerNode::PullSeed(std::int32_t ownSeed)
{
    std::int32_t seed = 0;
    return Pull("Seed", seed) ? seed : ownSeed;
}

void TriggerNode::TriggerOutputDataChanged(std::string_view port)
{
    TriggerOutput(port, TriggerType::NodeDataChanged, GetStampsForPort(port));
}

void TriggerNode::TriggerOutput(std::string_view port, TriggerType type, const std::any& parameter)
{
    const engine::GraphPort* output = Port(port);
    if (output && output->IsOutput())
        TriggerNodePort(*output, type, parameter);
}

void TriggerNode::TriggerAllOutputs(TriggerType type, const std::any& parameter)
{
    for (const auto& port : Ports())
        if (port->IsOutput())
            TriggerNodePort(*port, type, parameter);
}

TriggerNodeGraph* TriggerNode::CastTriggerNodeGraph() const
{
    return dynamic_cast<TriggerNodeGraph*>(Graph());
}

void TriggerNode::Describe(engine::TypeDescription<TriggerNode>& type)
{
    type.Extends<GraphNode>();
    type.Field("StampChangeAction", &TriggerNode::StampChangeAction);
}

bool InputTriggerNode::ValidateData()
{
    UpdateData({});
    TriggerAllOutputs(TriggerType::NodeDataChanged, {});
    return true;
}

bool InputTriggerNode::UpdateData(std::string_view)
{
    SetDataStamp(NodeStamp());
    return true;
}

} // namespace vexa
