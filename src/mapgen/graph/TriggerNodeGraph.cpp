#include "mapgen/graph/TriggerNodeGraph.h"

#include "engine/base/Log.h"
#include "engine/describe/TypeDescription.h"

#include <algorithm>
#include <unordered_set>
#include <vector>

namespace vexa
{

namespace
{

/// Follows the links behind a node; `way` led to it. Gives the names along a circle, or nothing.
std::string FindCircle(const engine::GraphNode& node, std::vector<const engine::GraphNode*>& way,
                       std::unordered_set<const engine::GraphNode*>& seen)
{
    if (auto back = std::ranges::find(way, &node); back != way.end())
    {
        std::string circle;
        for (; back != way.end(); ++back)
            circle += (*back)->Name + " -> ";
        return circle + node.Name;
    }
    if (!seen.insert(&node).second)
        return {};
    way.push_back(&node);
    for (const auto& port : node.Ports())
        if (port->IsOutput())
            for (const engine::GraphPort* next : port->Connections())
                if (std::string circle = FindCircle(next->Node(), way, seen); !circle.empty())
                    return circle;
    way.pop_back();
    return {};
}

} // namespace

template <class Spread>
std::int32_t TriggerNodeGraph::NewStamp(Spread spread)
{
    // An exception in a node must not leave the graph closed for good.
    struct Updating
    {
        explicit Updating(bool& flag) : _flag(flag) { _flag = true; }
        ~Updating() { _flag = false; }
        bool& _flag;
    } updating(_updatingStamp);
    const std::int32_t stamp = ++_nodeStateStamp;
    spread(stamp);
    return stamp;
}

bool TriggerNodeGraph::IsUpdatingStamp(std::string_view operation) const
{
    if (_updatingStamp)
        engine::LogError(
            "[TriggerNodeGraph] Stamp is currently being updated - new stamp can be created after previous "
            "update ends! (in {})",
            operation);
    return _updatingStamp;
}

bool TriggerNodeGraph::HasNoCycle() const
{
    std::vector<const engine::GraphNode*> way;
    std::unordered_set<const engine::GraphNode*> seen;
    for (const auto& node : Nodes())
        if (const std::string circle = FindCircle(*node, way, seen); !circle.empty())
        {
            engine::LogError("[{}] These nodes wait for each other: {}", Name(), circle);
            return false;
        }
    return true;
}

std::int32_t TriggerNodeGraph::InvalidateAndUpdate(TriggerNode& node)
{
    if (IsUpdatingStamp("InvalidateAndUpdate") || !HasNoCycle())
        return -1;
    const std::int32_t stamp = NewStamp([&](std::int32_t stamp) { node.SetNodeStampAndPropagate(stamp); });
    node.ValidateData();
    return stamp;
}

std::int32_t TriggerNodeGraph::InvalidateAndTriggerNodes(std::span<TriggerNode* const> nodes)
{
    const std::int32_t stamp = InvalidateNodes(nodes);
    for (TriggerNode* node : nodes)
        node->ValidateData();
    return stamp;
}

std::int32_t TriggerNodeGraph::InvalidateNodes(std::span<TriggerNode* const> nodes)
{
    return NewStamp(
        [&](std::int32_t stamp)
        {
            for (TriggerNode* node : nodes)
                node->SetNodeStampAndPropagate(stamp);
        });
}

std::int32_t TriggerNodeGraph::ClearAndInvalidateAll()
{
    if (IsUpdatingStamp("ClearAndInvalidateAll"))
        return -1;
    return NewStamp(
        [&](std::int32_t stamp)
        {
            for (const auto& each : Nodes())
                if (auto* node = dynamic_cast<TriggerNode*>(each.get()))
                {
                    node->Clear();
                    node->SetNodeStamp(stamp);
                }
        });
}

void TriggerNodeGraph::UpdateAllNodes()
{
    if (!HasNoCycle())
        return;
    for (const auto& each : Nodes())
        if (auto* node = dynamic_cast<TriggerNode*>(each.get()))
            node->ValidateData();
}

void TriggerNodeGraph::Describe(engine::TypeDescription<TriggerNodeGraph>& type)
{
    type.Extends<NodeGraph>();
    type.Field("AsyncProcessing", &TriggerNodeGraph::AsyncProcessing);
}

} // namespace vexa
