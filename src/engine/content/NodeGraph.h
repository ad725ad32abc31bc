#pragma once

#include "engine/content/Asset.h"

#include <any>
#include <concepts>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

namespace engine
{

class GraphNode;
class NodeGraph;

/// Where values enter or leave a node.
class GraphPort
{
public:
    enum class Direction
    {
        Input,
        Output
    };

    const std::string& Name() const { return _name; }
    GraphNode& Node() const { return _node; }
    bool IsInput() const { return _direction == Direction::Input; }
    bool IsOutput() const { return _direction == Direction::Output; }

    /// The ports at the other ends, in the order in which the links were made.
    std::span<GraphPort* const> Connections() const { return _connections; }
    bool IsConnected() const { return !_connections.empty(); }

    /// Links an output and an input and tells both nodes; what is already linked stays as it is. Throws when the two
    /// do not fit.
    void Connect(GraphPort& other);
    void Disconnect(GraphPort& other);

private:
    friend class GraphNode;
    friend class NodeGraph;

    GraphPort(GraphNode& node, std::string name, Direction direction, const std::type_info& carries)
        : _node(node), _name(std::move(name)), _direction(direction), _carries(carries)
    {
    }
    bool Link(GraphPort& other);

    GraphNode& _node;
    std::string _name;
    Direction _direction;
    const std::type_info& _carries;
    std::vector<GraphPort*> _connections;
};

/// A step of a graph. A derived class adds its ports in its constructor, describes its settings, and gives the values
/// of its outputs.
class GraphNode : public Object
{
public:
    GraphNode() = default;
    GraphNode(const GraphNode&) = delete;
    GraphNode& operator=(const GraphNode&) = delete;

    /// What the links call it; unique in its graph.
    std::string Name;

    /// The graph that it is in, or null.
    NodeGraph* Graph() const { return _graph; }
    /// In the order in which they were added.
    std::span<const std::unique_ptr<GraphPort>> Ports() const { return _ports; }
    /// Null when there is none of this name.
    GraphPort* Port(std::string_view name) const;

    /// The value at the first link of an input, as the node there gives it now; `fallback` when the input is free or
    /// the value is no T.
    template <class T>
    T InputValue(std::string_view input, T fallback = {}) const
    {
        const std::any value = InputValue(input);
        const T* typed = std::any_cast<T>(&value);
        return typed ? *typed : std::move(fallback);
    }

    /// Called once, when the node is in its graph with all its settings and links.
    virtual void Init() {}
    /// The present value of one of the node's outputs.
    virtual std::any GetValue(const GraphPort& port) { return {}; }
    /// A link was made while the game runs. Both nodes hear it; loading a graph is silent.
    virtual void OnCreateConnection(GraphPort& from, GraphPort& to) {}
    /// One of this node's ports lost a link.
    virtual void OnRemoveConnection(GraphPort& port) {}

    static void Describe(TypeDescription<GraphNode>& type);

protected:
    /// Ports that name a type are linked only to ports of the same one: `AddInput<HeightMap>("HeightMap")`.
    template <class T = void>
    GraphPort& AddInput(std::string name)
    {
        return AddPort(std::move(name), GraphPort::Direction::Input, typeid(T));
    }
    template <class T = void>
    GraphPort& AddOutput(std::string name)
    {
        return AddPort(std::move(name), GraphPort::Direction::Output, typeid(T));
    }

private:
    friend class NodeGraph;
    GraphPort& AddPort(std::string name, GraphPort::Direction direction, const std::type_info& carries);
    std::any InputValue(std::string_view input) const;

    NodeGraph* _graph = nullptr;
    std::vector<std::unique_ptr<GraphPort>> _ports;
};

/// Nodes and the links between them, made by a designer. In a file the links are texts, in the order in which they are
/// made: "heights.HeightMap -> terrain.HeightMap".
class NodeGraph : public Asset
{
public:
    std::span<const std::unique_ptr<GraphNode>> Nodes() const { return _nodes; }
    /// The first of this class, in the order of the nodes; null when there is none.
    template <class T>
    T* GetNode() const
    {
        for (const auto& node : _nodes)
            if (T* found = dynamic_cast<T*>(node.get()))
                return found;
        return nullptr;
    }
    GraphNode* GetNode(std::string_view name) const;

    template <class T>
    requires std::derived_from<T, GraphNode> T& AddNode(std::string name)
    {
        return static_cast<T&>(AddNode(std::move(name), std::make_unique<T>()));
    }
    GraphNode& AddNode(std::string name, std::unique_ptr<GraphNode> node);
    /// Makes the link that the text describes, silently, as loading does. Throws when there is no such port.
    void Link(std::string_view link);

    static void Describe(TypeDescription<NodeGraph>& type);

private:
    friend class GraphPort;
    GraphPort& FindPort(std::string_view path) const;
    void Wire();

    std::vector<std::unique_ptr<GraphNode>> _nodes;
    /// In the order in which they were made.
    std::vector<std::string> _links;
};

} // namespace engine
