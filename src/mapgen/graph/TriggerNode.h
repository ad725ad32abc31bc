#pragma once

#include "engine/content/NodeGraph.h"

#include <any>
#include <cstdint>
#include <string_view>
#include <type_traits>

namespace vexa
{

class TriggerNodeGraph;

/// Says for which change of the graph a node has its value: `Node` is the newest change that reached it, `Data` the one
/// for which it was last worked out.
struct Stamps
{
    std::int32_t Node = 0;
    std::int32_t Data = 0;

    bool IsValid() const { return Node == Data; }
    /// What an input without a source answers.
    static constexpr Stamps GetInvalid() { return {0, -1}; }
    bool operator==(const Stamps&) const = default;
};

enum class TriggerType
{
    Connected = 0,
    Disconnected = 1,
    NodeStampChanged = 2, ///< carries the new stamp, an std::int32_t
    NodeDataChanged = 3,  ///< carries the Stamps of the output
    Manual = 4
};

/// What a node does with a new stamp from one of its inputs.
enum class StampChangeAction
{
    PropagateToAllOutputs = 0,
    DoNotPropagate = 1, ///< the nodes behind it keep what they have
    Custom = 2          ///< the node decides in OnInputNodeStampChange
};

/// A node that keeps its result until something before it changes. A change first spreads a new stamp to everything
/// behind it, which makes all of that invalid; then values are worked out again, each once: pushed from a node that has
/// news to those behind it, or pulled by a node that needs its inputs.
class TriggerNode : public engine::GraphNode
{
public:
    /// Set by the designer.
    vexa::StampChangeAction StampChangeAction = vexa::StampChangeAction::PropagateToAllOutputs;

    std::int32_t NodeStamp() const { return _nodeStamp; }
    std::int32_t DataStamp() const { return _dataStamp; }
    bool IsDataValid() const { return _nodeStamp == _dataStamp; }
    void SetNodeStamp(std::int32_t stamp) { _nodeStamp = stamp; }
    void SetNodeStampAndPropagate(std::int32_t stamp);

    /// Brings the node up to date and tells those behind it. False when it has no valid result.
    virtual bool ValidateData() = 0;
    /// Brings the node up to date. True when that output is valid afterwards.
    virtual bool UpdateData(std::string_view outputPort) = 0;
    bool UpdateDataIfNotValid(std::string_view port) { return GetStampsForPort(port).IsValid() || UpdateData(port); }

    virtual Stamps GetStampsForPort(std::string_view port) const { return {_nodeStamp, _dataStamp}; }
    /// Brings one of the node's outputs up to date and gives its value.
    virtual Stamps TryGetValidValue(const engine::GraphPort& port, std::any& value);

    /// Gives the node and everything behind it a new stamp, then works them out again. The new stamp, or -1 when that
    /// is not possible now.
    std::int32_t InvalidateAndUpdate();

    virtual void OnInputTriggered(std::string_view sourcePort, TriggerType type, const std::any& parameter);
    void OnCreateConnection(engine::GraphPort& from, engine::GraphPort& to) override;
    void OnRemoveConnection(engine::GraphPort& port) override;

    static void Describe(engine::TypeDescription<TriggerNode>& type);

protected:
    /// Takes the value of an input from the node at its first link, which works it out when it has to. Without a valid
    /// source the value is the fallback; a value of another type reads as an empty one.
    template <class T>
    Stamps TryGetValidInputValue(std::string_view input, T& value, T fallback = {})
    {
        std::any any;
        Stamps stamps;
        if (!PullInput(input, any, stamps))
        {
            value = std::move(fallback);
            return Stamps::GetInvalid();
        }
        T* typed = std::any_cast<T>(&any);
        value = typed ? std::move(*typed) : T{};
        return stamps;
    }
    /// The same in short: false when there is no valid source, or when what it gives is empty.
    template <class T>
    bool Pull(std::string_view input, T& value)
    {
        const bool isValid = TryGetValidInputValue(input, value).IsValid();
        if constexpr (std::is_class_v<T> && std::is_constructible_v<bool, const T&>)
            return isValid && static_cast<bool>(value);
        else
            return isValid;
    }
    bool IsInputConnected(std::string_view input) const;
    /// What the input "Seed" gives, or the node's own seed when nothing valid comes from there.
    std::int32_t PullSeed(std::int32_t ownSeed);

    /// Tells the nodes behind an output that it has a new value.
    void TriggerOutputDataChanged(std::string_view port);
    void TriggerOutput(std::string_view port, TriggerType type, const std::any& parameter);
    void TriggerAllOutputs(TriggerType type, const std::any& parameter);

    virtual void OnInputNodeStampChange(std::string_view sourcePort, std::int32_t stamp) { _nodeStamp = stamp; }
    virtual void OnInputDataChange(std::string_view sourcePort, const std::any& parameter) { ValidateData(); }

    /// Drops the kept results; the graph makes the node invalid as well.
    virtual void Clear() {}

    void SetDataStamp(std::int32_t stamp) { _dataStamp = stamp; }

    /// Null when the node is in no graph, or in one of another kind.
    TriggerNodeGraph* CastTriggerNodeGraph() const;

private:
    friend class TriggerNodeGraph;
    bool PullInput(std::string_view input, std::any& value, Stamps& stamps) const;

    std::int32_t _nodeStamp = 1;
    std::int32_t _dataStamp = 0;
};

/// A node whose outputs are what a designer or the game set.
class InputTriggerNode : public TriggerNode
{
public:
    bool ValidateData() override;
    bool UpdateData(std::string_view outputPort) override;
};

} // namespace vexa
