#pragma once

#include "mapgen/graph/TriggerNode.h"

#include <span>

namespace vexa
{

/// A graph of trigger nodes; it hands out their stamps.
class TriggerNodeGraph : public engine::NodeGraph
{
public:
    /// Long calculations run on threads of their own while the game goes on. The game itself leaves it off: then
    /// everything is worked out inside the call that changed something.
    bool AsyncProcessing = false;

    /// The newest stamp handed out.
    std::int32_t NodeStateStamp() const { return _nodeStateStamp; }

    /// Makes the node and everything behind it invalid, then works it out again. The new stamp, or -1 with a line in
    /// the log when another change is just being spread or the graph runs in a circle.
    std::int32_t InvalidateAndUpdate(TriggerNode& node);
    /// The same for several at once.
    std::int32_t InvalidateAndTriggerNodes(std::span<TriggerNode* const> nodes);
    /// Only makes them invalid; who needs a result pulls it later.
    std::int32_t InvalidateNodes(std::span<TriggerNode* const> nodes);
    /// Drops all kept results.
    std::int32_t ClearAndInvalidateAll();
    void UpdateAllNodes();

    static void Describe(engine::TypeDescription<TriggerNodeGraph>& type);

protected:
    /// False, with a line in the log, when some node waits for its own result.
    bool HasNoCycle() const;

private:
    bool IsUpdatingStamp(std::string_view operation) const;
    /// Hands out a new stamp and lets `spread` put it on nodes.
    template <class Spread>
    std::int32_t NewStamp(Spread spread);

    std::int32_t _nodeStateStamp = 1;
    bool _updatingStamp = false;
};

} // namespace vexa
