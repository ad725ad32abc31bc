#pragma once

#include "engine/base/Described.h"
#include "engine/base/Signal.h"
#include "engine/base/Value.h"
#include "engine/object/SceneObject.h"

#include <string>
#include <vector>

namespace vexa
{

/// A node that game events pass on their way up: from a widget to its window or screen, and on to the root. An event is
/// a text and one value. Derived classes override the engine's hooks and call the base class's.
class EventBehaviour : public engine::Component
{
public:
    /// Asks every event parent to let go of the node that comes as parameter.
    static constexpr const char* UNLINK_REQUEST_EVENT = "__UNLINK__";

    /// Sends an event up the tree, beginning with this node or, with `skipSelfHandle`, with its parents.
    void SendGameEvent(const std::string& eventID, const engine::Value& param = {}, bool skipSelfHandle = false);
    void SendGameEventSkipSelf_Internal(const std::string& eventID, const engine::Value& param);

    /// Makes this node the next stop of the child's events; false when it already is.
    bool AddChildBehaviour(EventBehaviour* child);
    void RemoveChildBehaviour(EventBehaviour* child);
    void RemoveFromParent();

    const std::vector<engine::Ref<EventBehaviour>>& ChildEventBehaviors() const { return _children; }
    /// The event child nearest the end of the list that is a T, or null.
    template <class T>
    T* GetLastChildBehaviourOfType() const
    {
        for (auto child = _children.rbegin(); child != _children.rend(); ++child)
            if (T* found = dynamic_cast<T*>(child->Get()))
                return found;
        return nullptr;
    }

    /// The handlers of the event parents.
    engine::Event<const std::string&, const engine::Value&> OnGameEvent;

protected:
    /// Handles the event here, then passes it on unless it was stopped.
    virtual void SendGameEvent_Internal(const std::string& eventID, const engine::Value& param);
    /// Where a node reacts to events; one that sets `stopPropagation` is the last to see this one.
    virtual void HandleGameEvent(const std::string& eventID, bool& stopPropagation, const engine::Value& param) {}

    void OnCreated() override {}
    void OnEnabled() override {}
    void OnDisabled() override {}
    void OnDestroyed() override;
    void OnParentChanged() override {}

private:
    std::vector<engine::Ref<EventBehaviour>> _children;
};

} // namespace vexa
