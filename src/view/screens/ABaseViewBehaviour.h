#pragma once

#include "view/screens/EventBehaviour.h"

namespace vexa
{

class ABaseViewBehaviour;
class BaseParentViewBehaviour;

enum class ShowState
{
    Undefined,
    Hidden,
    Showing,
    Shown,
    Hiding
};

/// Dynamic: the view links itself to a parent that it finds above. Manual: somebody else links it.
enum class ViewBehaviourLinkType
{
    Dynamic,
    Manual
};

/// The nearest parent view, or the nearest root of a screen or window.
enum class ViewBehaviourParentType
{
    Immediate,
    Root
};

class IParentViewBehaviour
{
public:
    virtual ~IParentViewBehaviour() = default;
    /// True when the view was linked already.
    virtual bool LinkViewBehavior(ABaseViewBehaviour* view) = 0;
    virtual bool IsViewBehaviorLinked(const ABaseViewBehaviour* view) const = 0;
};

/// Marks the root of a screen or a window.
class IRootParentBehaviour
{
public:
    virtual ~IRootParentBehaviour() = default;
};

/// A node of the view tree that is shown or hidden. It is really shown when its parent said so, its object is active
/// and nobody forces it to hide; OnShow and OnHide run when that changes. A new view has no state yet, so the first
/// word of its parent runs a hook, even when that word is "hide".
class ABaseViewBehaviour : public EventBehaviour
{
public:
    static constexpr const char* UNLINK_VIEW_REQUEST_EVENT = "__VIEW_UNLINK__";

    /// What the parent last said.
    bool IsViewVisible() const { return _isViewVisible; }
    void SetIsViewVisible(bool visible) { _isViewVisible = visible; }
    ShowState GetShowState() const { return _showState; }
    bool IsVisible() const { return _showState == ShowState::Shown; }

    bool ForceHide() const { return _isForceHidden; }
    void SetForceHidden(bool hidden);
    bool IsLinked() const { return _isLinked; }

    /// The parent's word: show or hide. `parentView` may be null.
    virtual void OnShowView(BaseParentViewBehaviour* parentView);
    virtual void OnHideView(BaseParentViewBehaviour* parentView);
    virtual void OnLinked(IParentViewBehaviour* parent) { _isLinked = true; }
    virtual void OnUnlinked() { _isLinked = false; }

    void UnlinkFromParentBehaviour();
    /// Searches from this object upwards; the exclusive form begins above it.
    IParentViewBehaviour* GetParentViewBehaviour(ViewBehaviourParentType type) const;
    IParentViewBehaviour* GetParentViewBehaviourExclusive(ViewBehaviourParentType type) const;
    /// False when there is no parent.
    bool FindAndLinkToParentBehaviour(ViewBehaviourParentType type);
    bool FindAndLinkToParentBehaviourExclusive(ViewBehaviourParentType type);

    /// The root of the screen or window that this view is in; null when there is none, an error when it is not a T.
    template <class T>
    T* GetRootParentViewBehaviour() const
    {
        auto* root = GetSceneObject().GetComponentInParents<IRootParentBehaviour>();
        return root ? &dynamic_cast<T&>(*root) : nullptr;
    }

    /// Runs a hook that a screen, a window or a widget filled in. One that breaks ends alone: it is logged, reported to
    /// WindowManager::OnWindowError, and what has to happen around it goes on. False when it broke.
    template <class View, class... Params, class... Args>
    bool RunHook(void (View::*hook)(Params...), Args&&... args)
    {
        try
        {
            (static_cast<View*>(this)->*hook)(std::forward<Args>(args)...);
            return true;
        }
        catch (...)
        {
            ReportBrokenHook();
            return false;
        }
    }

    /// Raised first when the view is destroyed.
    engine::Event<ABaseViewBehaviour*> OnViewDestroyed;

protected:
    void UpdateVisibility(ShowState desired);
    virtual void OnShow() {}
    virtual void OnHide() {}

    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    void ReportBrokenHook() const;
    IParentViewBehaviour* FindParent(ViewBehaviourParentType type, bool withSelf) const;

    ShowState _showState = ShowState::Undefined;
    bool _isViewVisible = false;
    bool _isForceHidden = false;
    bool _isLinked = false;
};

/// What a view needs to find its parent by itself: the designer's choices, a link when it is created and, if wanted, a
/// new one when its object is moved. `Exclusive` views never take a parent on their own object.
template <class Base, bool Exclusive>
class TSelfLinkingView : public Base
{
public:
    ViewBehaviourLinkType LinkType = ViewBehaviourLinkType::Dynamic;
    ViewBehaviourParentType ParentType = ViewBehaviourParentType::Immediate;
    bool RelinkOnParentChange = false;

protected:
    void OnCreated() override
    {
        Base::OnCreated();
        if (LinkType == ViewBehaviourLinkType::Dynamic)
            Link();
    }

    void OnParentChanged() override
    {
        Base::OnParentChanged();
        if (!RelinkOnParentChange || LinkType != ViewBehaviourLinkType::Dynamic)
            return;
        auto* parent =
            Exclusive ? this->GetParentViewBehaviourExclusive(ParentType) : this->GetParentViewBehaviour(ParentType);
        if (parent && parent->IsViewBehaviorLinked(this))
            return;
        this->UnlinkFromParentBehaviour();
        if (parent)
            parent->LinkViewBehavior(this);
    }

    template <class T>
    static void DescribeLink(T& type)
    {
        type.Field("LinkType", &TSelfLinkingView::LinkType);
        type.Field("ParentType", &TSelfLinkingView::ParentType);
        type.Field("RelinkOnParentChange", &TSelfLinkingView::RelinkOnParentChange);
    }

private:
    void Link()
    {
        if constexpr (Exclusive)
            this->FindAndLinkToParentBehaviourExclusive(ParentType);
        else
            this->FindAndLinkToParentBehaviour(ParentType);
    }
};

/// Base of a view without children of its own: most widgets.
class AViewBehaviour : public TSelfLinkingView<ABaseViewBehaviour, false>
{
public:
    static void Describe(engine::TypeDescription<AViewBehaviour>& type);
};

} // namespace vexa
