#include "mapgen/graph/TriggerNodeGraph.h"

#include "engine/base/Log.h"
#include "engine/describe/TypeDescription.h"

#include <fmt/format.h>
#include <unordered_map>

namespace vexa
{

namespace
{

/// Follows the links from a node. Gives the names along a circle, or nothing.
class CycleSearch
{
public:
    std::string From(const engine::GraphNode& node)
    {
        bool& open = _open.try_emplace(&node, true).first->second;
        for (const auto& port : node.Ports())
            for (const engine::GraphPort* next : port->IsOutput() ? port->Connections() : NoPorts)
            {
                const auto seen = _open.find(&next->Node());
                if (seen != _open.end() && !seen->second)
                    continue;
                const std::string circle = seen == _open.end() ? From(next->Node()) : next->Node().Name;
                if (!circle.empty())
                    return node.Name + " -> " + circle;
            }
        open = false;
        return {};
    }
    bool HasSeen(const engine::GraphNode& node) const { return _open.contains(&node); }

private:
    static constexpr std::span<engine::GraphPort* const> NoPorts{};
    /// True while the search is behind the node.
    std::unordered_map<const engine::GraphNode*, bool> _open;
};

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
    CycleSearch search;
    for (const auto& node : Nodes())
        if (!search.HasSeen(*node))
            if (const std::string circle = search.From(*node); !circle.empty())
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
