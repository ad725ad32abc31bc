#pragma once

#include "view/screens/ABaseViewBehaviour.h"

namespace vexa
{

/// A view with linked children, which it shows and hides with itself, in the order in which they were linked.
class BaseParentViewBehaviour : public ABaseViewBehaviour, public IParentViewBehaviour
{
public:
    BaseParentViewBehaviour();

    /// Children that the designer lists; they are linked when this view is first used.
    std::vector<engine::Ref<ABaseViewBehaviour>> ManualChildViewBehaviours;

    bool LinkViewBehavior(ABaseViewBehaviour* view) override;
    bool IsViewBehaviorLinked(const ABaseViewBehaviour* view) const override;
    /// Leaves the view's visibility as it was; false when it was not linked.
    virtual bool UnlinkViewBehavior(ABaseViewBehaviour* view);

    void OnShowView(BaseParentViewBehaviour* parentView) override;
    void OnHideView(BaseParentViewBehaviour* parentView) override;

    static void Describe(engine::TypeDescription<BaseParentViewBehaviour>& type);

protected:
    /// Links the designer's children, once.
    void Init();

    void SendGameEvent_Internal(const std::string& eventID, const engine::Value& param) override;
    void OnShow() override;
    void OnHide() override;
    void OnCreated() override;
    void OnDestroyed() override;

private:
    bool Link(ABaseViewBehaviour* view);
    void ChangeState(bool visible);
    void TellChildren(void (ABaseViewBehaviour::*word)(BaseParentViewBehaviour*));
    void ChildDestroyed(ABaseViewBehaviour* child);

    std::vector<engine::Ref<ABaseViewBehaviour>> _linkedViewBehaviors;
    /// Where the running walk over the children is. A walk that starts inside it takes over from here.
    std::size_t _currentIndex = 0;
    bool _initialized = false;
    /// This view changes, and has not told all its children yet.
    bool _tellsChildrenLater = false;
};

/// A parent that is itself linked to the parent above it.
class ParentViewBehaviour : public TSelfLinkingView<BaseParentViewBehaviour, true>
{
public:
    static void Describe(engine::TypeDescription<ParentViewBehaviour>& type);
};

} // namespace vexa
