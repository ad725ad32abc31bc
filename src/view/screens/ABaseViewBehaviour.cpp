#include "view/screens/ABaseViewBehaviour.h"

#include "view/windows/WindowManager.h"

namespace vexa
{

void ABaseViewBehaviour::SetForceHidden(bool hidden)
{
    _isForceHidden = hidden;
    UpdateVisibility(hidden ? ShowState::Hidden : ShowState::Shown);
}

void ABaseViewBehaviour::UpdateVisibility(ShowState desired)
{
    const bool shown = _isViewVisible && GetSceneObject().ActiveInHierarchy() && !_isForceHidden;
    const ShowState computed = shown ? ShowState::Shown : ShowState::Hidden;
    if (desired != computed || desired == _showState)
        return;
    _showState = desired;
    RunHook(shown ? &ABaseViewBehaviour::OnShow : &ABaseViewBehaviour::OnHide);
}

void ABaseViewBehaviour::ReportBrokenHook() const
{
    WindowManager::DispatchException(std::current_exception(), "A hook of " + Name());
}

void ABaseViewBehaviour::OnShowView(BaseParentViewBehaviour*)
{
    _isViewVisible = true;
    UpdateVisibility(ShowState::Shown);
}

void ABaseViewBehaviour::OnHideView(BaseParentViewBehaviour*)
{
    _isViewVisible = false;
    UpdateVisibility(ShowState::Hidden);
}

void ABaseViewBehaviour::OnEnabled()
{
    EventBehaviour::OnEnabled();
    UpdateVisibility(ShowState::Shown);
}

void ABaseViewBehaviour::OnDisabled()
{
    UpdateVisibility(ShowState::Hidden);
    EventBehaviour::OnDisabled();
}

void ABaseViewBehaviour::OnDestroyed()
{
    OnViewDestroyed.Dispatch(this);
    if (_isViewVisible)
        OnHideView(nullptr);
    EventBehaviour::OnDestroyed();
}

void ABaseViewBehaviour::UnlinkFromParentBehaviour()
{
    OnGameEvent.Dispatch(UNLINK_VIEW_REQUEST_EVENT, engine::Value(this));
}

IParentViewBehaviour* ABaseViewBehaviour::FindParent(ViewBehaviourParentType type, bool withSelf) const
{
    const engine::SceneObject& object = GetSceneObject();
    if (type == ViewBehaviourParentType::Immediate)
        return object.GetComponentInParents<IParentViewBehaviour>(withSelf);
    return dynamic_cast<IParentViewBehaviour*>(object.GetComponentInParents<IRootParentBehaviour>(withSelf));
}

IParentViewBehaviour* ABaseViewBehaviour::GetParentViewBehaviour(ViewBehaviourParentType type) const
{
    return FindParent(type, true);
}

IParentViewBehaviour* ABaseViewBehaviour::GetParentViewBehaviourExclusive(ViewBehaviourParentType type) const
{
    return FindParent(type, false);
}

bool ABaseViewBehaviour::FindAndLinkToParentBehaviour(ViewBehaviourParentType type)
{
    auto* parent = GetParentViewBehaviour(type);
    if (parent)
        parent->LinkViewBehavior(this);
    return parent != nullptr;
}

bool ABaseViewBehaviour::FindAndLinkToParentBehaviourExclusive(ViewBehaviourParentType type)
{
    auto* parent = GetParentViewBehaviourExclusive(type);
    if (parent)
        parent->LinkViewBehavior(this);
    return parent != nullptr;
}

} // namespace vexa
