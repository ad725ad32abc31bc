/*
 * Keeps an ordered list of linked child views and passes this view's showing, hiding and
 * destruction on to them. OnShowView and OnHideView go through ChangeState, while OnShow and
 * OnHide walk the list with TellChildren. The callbacks of that walk may link or unlink children,
 * so Link, UnlinkViewBehavior and the walk share _currentIndex and _tellsChildrenLater.
 */
#include "view/screens/ParentViewBehaviour.h"

#include <algorithm>
#include <typeinfo>

namespace vexa
{

using engine::Ref;
using engine::Value;

BaseParentViewBehaviour::BaseParentViewBehaviour()
{
    _linkedViewBehaviors.reserve(10);
}

void BaseParentViewBehaviour::OnCreated()
{
    ABaseViewBehaviour::OnCreated();
    Init();
}

void BaseParentViewBehaviour::Init()
{
    if (_initialized)
        return;
    // Set before the loop, because a child whose OnLinked calls LinkViewBehavior on this parent
    // would otherwise enter Init again.
    _initialized = true;
    for (const Ref<ABaseViewBehaviour>& view : std::exchange(ManualChildViewBehaviours, {}))
        if (view)
            Link(view.Get());
}

bool BaseParentViewBehaviour::LinkViewBehavior(ABaseViewBehaviour* view)
{
    // The designer's children go in first, so a view linked from code before OnCreated lands
    // behind them.
    Init();
    return Link(view);
}

// Returns true when the view was linked already and false when this call linked it. A new child is
// brought in line with a parent that is already shown or hidden.
bool BaseParentViewBehaviour::Link(ABaseViewBehaviour* view)
{
    if (IsViewBehaviorLinked(view))
        return true;
    AddChildBehaviour(view);
    _linkedViewBehaviors.emplace_back(view);
    view->OnViewDestroyed.Add(this, &BaseParentViewBehaviour::ChildDestroyed);
    view->OnLinked(this);

    // The walk over the children will reach the new one too.
    if (_tellsChildrenLater)
        return false;
    if (GetShowState() == ShowState::Shown)
        view->OnShowView(this);
    if (GetShowState() == ShowState::Hidden)
        view->OnHideView(this);
    return false;
}

bool BaseParentViewBehaviour::IsViewBehaviorLinked(const ABaseViewBehaviour* view) const
{
    return view && std::ranges::any_of(_linkedViewBehaviors, [&](const auto& linked) { return linked == view; });
}

bool BaseParentViewBehaviour::UnlinkViewBehavior(ABaseViewBehaviour* view)
{
    const auto at = std::ranges::find(_linkedViewBehaviors, view);
    if (!view || at == _linkedViewBehaviors.end())
        return false;
    view->OnViewDestroyed.Remove(this, &BaseParentViewBehaviour::ChildDestroyed);
    // A walk that is under way must not skip the one behind the gap.
    if (static_cast<std::size_t>(at - _linkedViewBehaviors.begin()) < _currentIndex)
        --_currentIndex;
    // Erased before OnUnlinked is called, so that callback already finds the view no longer
    // linked.
    _linkedViewBehaviors.erase(at);
    RemoveChildBehaviour(view);
    view->OnUnlinked();
    return true;
}

void BaseParentViewBehaviour::ChildDestroyed(ABaseViewBehaviour* child)
{
    // Unlinking leaves the visibility alone, so a visible child must be hidden first.
    if (child->IsViewVisible())
        child->OnHideView(this);
    UnlinkViewBehavior(child);
}

void BaseParentViewBehaviour::OnShowView(BaseParentViewBehaviour*)
{
    ChangeState(true);
}

void BaseParentViewBehaviour::OnHideView(BaseParentViewBehaviour*)
{
    ChangeState(false);
}

void BaseParentViewBehaviour::ChangeState(bool visible)
{
    SetIsViewVisible(visible);
    // With no children the flag stays false, and a child linked during the change is told by Link
    // itself.
    _tellsChildrenLater = !_linkedViewBehaviors.empty();
    UpdateVisibility(visible ? ShowState::Shown : ShowState::Hidden);
    _tellsChildrenLater = false;
}

void BaseParentViewBehaviour::OnShow()
{
    TellChildren(&ABaseViewBehaviour::OnShowView);
}

void BaseParentViewBehaviour::OnHide()
{
    TellChildren(&ABaseViewBehaviour::OnHideView);
}

void BaseParentViewBehaviour::TellChildren(void (ABaseViewBehaviour::*word)(BaseParentViewBehaviour*))
{
    // The index moves on before the call and the size is read anew each time. With A, B, C, the
    // index is 1 while A is told; if A unlinks itself, it drops to 0, where B now stands.
    for (_currentIndex = 0; _currentIndex < _linkedViewBehaviors.size();)
        if (ABaseViewBehaviour* child = _linkedViewBehaviors[_currentIndex++].Get())
            (child->*word)(this);
    _tellsChildrenLater = false;
}

void BaseParentViewBehaviour::SendGameEvent_Internal(const std::string& eventID, const Value& param)
{
    if (eventID != UNLINK_VIEW_REQUEST_EVENT)
    {
        ABaseViewBehaviour::SendGameEvent_Internal(eventID, param);
        return;
    }
    auto* view = param.As<ABaseViewBehaviour>();
    if (!view)
        throw std::bad_cast();
    UnlinkViewBehavior(view);
}

void BaseParentViewBehaviour::OnDestroyed()
{
    ABaseViewBehaviour::OnDestroyed();
    // The list is emptied first, so callbacks that try to unlink a child here find nothing to
    // remove.
    for (const Ref<ABaseViewBehaviour>& view : std::exchange(_linkedViewBehaviors, {}))
    {
        if (!view)
            continue;
        view->OnHideView(this);
        view->OnViewDestroyed.Remove(this, &BaseParentViewBehaviour::ChildDestroyed);
        view->OnUnlinked();
    }
}

} // namespace vexa
