/*
 * Links the ports of graph nodes and fetches values along the links. A link in a graph is kept
 * twice, as pointers in both ports and as a text in the graph, and Link and Disconnect change both
 * together. The ports and their pointers are not described, so after reading or copying, Wire
 * makes the links anew from the texts. Values are not pushed: a node asks for an input, and the
 * node at the other end answers.
 */
#include "engine/content/NodeGraph.h"

#include "engine/describe/TypeDescription.h"

#include <algorithm>
#include <fmt/format.h>
#include <stdexcept>
#include <utility>

namespace engine
{
namespace
{

std::string PathOf(const GraphPort& port)
{
    return port.Node().Name + "." + port.Name();
}

// Disconnect finds a link's text by comparing it with this one, so a node's Name must stay the
// same while it has links.
std::string LinkText(const GraphPort& from, const GraphPort& to)
{
    return PathOf(from) + " -> " + PathOf(to);
}

std::string_view Trimmed(std::string_view text)
{
    const std::size_t first = text.find_first_not_of(' ');
    return first == std::string_view::npos ? std::string_view{}
                                           : text.substr(first, text.find_last_not_of(' ') - first + 1);
}

} // namespace

// --- Ports ---

bool GraphPort::Link(GraphPort& other)
{
    if (_direction == other._direction)
        throw std::invalid_argument(
            fmt::format("a link goes from an output to an input: {}, {}", PathOf(*this), PathOf(other)));
    // A port that names no type carries void and fits any other.
    if (_carries != other._carries && _carries != typeid(void) && other._carries != typeid(void))
        throw std::invalid_argument(fmt::format("{} and {} carry different things", PathOf(*this), PathOf(other)));
    if (std::ranges::find(_connections, &other) != _connections.end())
        return false;
    _connections.push_back(&other);
    other._connections.push_back(this);
    if (NodeGraph* graph = _node.Graph())
        graph->_links.push_back(IsOutput() ? LinkText(*this, other) : LinkText(other, *this));
    return true;
}

void GraphPort::Connect(GraphPort& other)
{
    if (!Link(other))
        return;
    GraphPort& from = IsOutput() ? *this : other;
    GraphPort& to = IsOutput() ? other : *this;
    from._node.OnCreateConnection(from, to);
    // A node linked to itself hears of it once here, while Disconnect tells it twice, once for
    // each port.
    if (&from._node != &to._node)
        to._node.OnCreateConnection(from, to);
}

void GraphPort::Disconnect(GraphPort& other)
{
    if (std::erase(_connections, &other) == 0)
        return;
    std::erase(other._connections, this);
    if (NodeGraph* graph = _node.Graph())
        std::erase(graph->_links, IsOutput() ? LinkText(*this, other) : LinkText(other, *this));
    _node.OnRemoveConnection(*this);
    other._node.OnRemoveConnection(other);
}

// --- Nodes ---

GraphPort* GraphNode::Port(std::string_view name) const
{
    const auto at = std::ranges::find(_ports, name, [](const auto& port) -> std::string_view { return port->Name(); });
    return at == _ports.end() ? nullptr : at->get();
}

GraphPort& GraphNode::AddPort(std::string name, GraphPort::Direction direction, const std::type_info& carries)
{
    if (Port(name))
        throw std::logic_error(fmt::format("Two ports are called \"{}\"", name));
    // The constructor is private, which keeps make_unique out.
    return *_ports.emplace_back(new GraphPort(*this, std::move(name), direction, carries));
}

std::any GraphNode::InputValue(std::string_view input) const
{
    const GraphPort* port = Port(input);
    // An empty value makes the public InputValue give its fallback. Of several links only the
    // first counts.
    if (!port || !port->IsInput() || !port->IsConnected())
        return {};
    GraphPort& source = *port->Connections().front();
    return source.Node().GetValue(source);
}

void GraphNode::Describe(TypeDescription<GraphNode>& type)
{
    type.Field("Name", &GraphNode::Name);
}

// --- Graphs ---

GraphNode* NodeGraph::GetNode(std::string_view name) const
{
    const auto at = std::ranges::find(_nodes, name, [](const auto& node) -> std::string_view { return node->Name; });
    return at == _nodes.end() ? nullptr : at->get();
}

GraphNode& NodeGraph::AddNode(std::string name, std::unique_ptr<GraphNode> node)
{
    if (GetNode(name))
        throw std::invalid_argument(fmt::format("two nodes are called \"{}\"", name));
    node->Name = std::move(name);
    node->_graph = this;
    GraphNode& added = *_nodes.emplace_back(std::move(node));
    added.Init();
    return added;
}

GraphPort& NodeGraph::FindPort(std::string_view path) const
{
    // Split at the last dot, so a node's name may hold dots but a port's may not: "noise.low.Out"
    // is port Out of node noise.low.
    const std::size_t dot = path.rfind('.');
    const GraphNode* node = dot == std::string_view::npos ? nullptr : GetNode(path.substr(0, dot));
    GraphPort* port = node ? node->Port(path.substr(dot + 1)) : nullptr;
    if (!port)
        throw std::invalid_argument(fmt::format("there is no port \"{}\"", path));
    return *port;
}

void NodeGraph::Link(std::string_view link)
{
    const std::size_t arrow = link.find("->");
    if (arrow == std::string_view::npos)
        throw std::invalid_argument(
            fmt::format("a link looks like \"node.Output -> node.Input\", not like \"{}\"", link));
    GraphPort& from = FindPort(Trimmed(link.substr(0, arrow)));
    GraphPort& to = FindPort(Trimmed(link.substr(arrow + 2)));
    // GraphPort::Link takes either order, so a text written backwards has to be refused here.
    if (!from.IsOutput())
        throw std::invalid_argument(fmt::format("{} is no output", PathOf(from)));
    from.Link(to);
}

void NodeGraph::Wire()
{
    for (std::size_t i = 0; i < _nodes.size(); ++i)
    {
        // GetNode gives the first node of a name: with nodes a, b, a it gives the first one for
        // the third, and the two differ.
        if (GetNode(_nodes[i]->Name) != _nodes[i].get())
            throw std::invalid_argument(fmt::format("two nodes are called \"{}\"", _nodes[i]->Name));
        _nodes[i]->_graph = this;
    }
    // Each Link adds its text again, so the list is emptied first. This also evens out the spaces
    // and drops repeated links.
    for (const std::string& link : std::exchange(_links, {}))
        Link(link);
    // Waits for the last link, so that Init finds them all in place.
    for (const auto& node : _nodes)
        node->Init();
}

void NodeGraph::Describe(TypeDescription<NodeGraph>& type)
{
    type.Field("Nodes", &NodeGraph::_nodes);
    type.Field("Links", &NodeGraph::_links);
    type.AfterRead(&NodeGraph::Wire);
}

} // namespace engine
