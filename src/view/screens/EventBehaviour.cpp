/*
 * Passes game events up a tree: a parent adds its SendGameEvent_Internal to the child's
 * OnGameEvent, so a dispatch there runs the parent's handling, which dispatches further up. A link
 * has two halves, the entry in _children and the handler on the child, and both are made and
 * removed together.
 */
#include "view/screens/EventBehaviour.h"

#include <algorithm>
#include <typeinfo>

namespace vexa
{

using engine::Value;

void EventBehaviour::SendGameEvent(const std::string& eventID, const Value& param, bool skipSelfHandle)
{
    if (skipSelfHandle)
        OnGameEvent.Dispatch(eventID, param);
    else
        SendGameEvent_Internal(eventID, param);
}

void EventBehaviour::SendGameEventSkipSelf_Internal(const std::string& eventID, const Value& param)
{
    SendGameEvent(eventID, param, true);
}

void EventBehaviour::SendGameEvent_Internal(const std::string& eventID, const Value& param)
{
    // The node that receives this request answers it and ends it: neither HandleGameEvent nor the
    // nodes above see it.
    if (eventID == UNLINK_REQUEST_EVENT)
    {
        auto* child = param.As<EventBehaviour>();
        if (!child)
            throw std::bad_cast();
        RemoveChildBehaviour(child);
        return;
    }
    bool stopPropagation = false;
    HandleGameEvent(eventID, stopPropagation, param);
    if (!stopPropagation)
        OnGameEvent.Dispatch(eventID, param);
}

bool EventBehaviour::AddChildBehaviour(EventBehaviour* child)
{
    // A second link would add the handler again, and the child's events would arrive twice.
    if (!child || std::ranges::find(_children, child) != _children.end())
        return false;
    child->OnGameEvent.Add(this, &EventBehaviour::SendGameEvent_Internal);
    _children.emplace_back(child);
    return true;
}

void EventBehaviour::RemoveChildBehaviour(EventBehaviour* child)
{
    const auto at = std::ranges::find(_children, child);
    if (!child || at == _children.end())
        return;
    _children.erase(at);
    child->OnGameEvent.Remove(this, &EventBehaviour::SendGameEvent_Internal);
}

void EventBehaviour::RemoveFromParent()
{
    OnGameEvent.Dispatch(UNLINK_REQUEST_EVENT, Value(this));
}

void EventBehaviour::OnDestroyed()
{
    // Has to come before Clear, since the request travels through the handlers of OnGameEvent.
    // After it the children lose the handler that points to this dying node.
    RemoveFromParent();
    for (const auto& child : std::exchange(_children, {}))
        if (child)
            child->OnGameEvent.Remove(this, &EventBehaviour::SendGameEvent_Internal);
    OnGameEvent.Clear();
}

} // namespace vexa
