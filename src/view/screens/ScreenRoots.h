#pragma once

#include "view/screens/BaseScreenController.h"

namespace engine
{
class Camera;
class CanvasGroup;
class TapReceiver;
} // namespace engine

namespace vexa
{

/// Links a root object of a screen's scene to the scene's controller; false when the scene has none.
bool LinkToScreenController(ABaseViewBehaviour& view);

/// Lets a root object beside the controller follow the screen as it is shown and hidden.
class ScreenRootBehaviour : public ABaseViewBehaviour
{
public:
    ViewBehaviourLinkType LinkType = ViewBehaviourLinkType::Dynamic;
    bool FindAndLinkToScreenController() { return LinkToScreenController(*this); }
    static void Describe(engine::TypeDescription<ScreenRootBehaviour>& type);

protected:
    void OnCreated() override;
};

/// Switches components on and off with the screen.
class ScreenRootDisableBehaviour : public ScreenRootBehaviour
{
public:
    std::vector<engine::Ref<engine::Component>> ComponentsToDisable;
    void OnShowView(BaseParentViewBehaviour* parentView) override;
    void OnHideView(BaseParentViewBehaviour* parentView) override;
    static void Describe(engine::TypeDescription<ScreenRootDisableBehaviour>& type);
};

/// The camera on this object draws while the screen is shown.
class ViewCameraBehaviour : public ScreenRootBehaviour
{
public:
    void OnShowView(BaseParentViewBehaviour* parentView) override;
    void OnHideView(BaseParentViewBehaviour* parentView) override;

private:
    void SwitchCamera(bool on);
};

/// A root object with views of its own below it.
class ScreenRootParentBehaviour : public BaseParentViewBehaviour, public IRootParentBehaviour
{
public:
    ViewBehaviourLinkType LinkType = ViewBehaviourLinkType::Dynamic;
    bool FindAndLinkToScreenController() { return LinkToScreenController(*this); }
    static void Describe(engine::TypeDescription<ScreenRootParentBehaviour>& type);

protected:
    void OnCreated() override;
};

/// A canvas of the screen: invisible and deaf to taps while the screen is hidden.
class ScreenRootCanvasBehaviour : public ScreenRootParentBehaviour
{
public:
    void OnShowView(BaseParentViewBehaviour* parentView) override;
    void OnHideView(BaseParentViewBehaviour* parentView) override;

protected:
    void OnCreated() override;

private:
    void SwitchGroup(bool on);
};

/// Its whole object is active only while the screen is shown. Not for what must start before that.
class ScreenRootDeactivateBehaviour : public ScreenRootParentBehaviour
{
public:
    void OnShowView(BaseParentViewBehaviour* parentView) override;
    void OnHideView(BaseParentViewBehaviour* parentView) override;
};

} // namespace vexa
