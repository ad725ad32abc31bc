/*
 * Ties views at the root of a scene to its screen controller and turns showing and hiding into
 * something visible. Views with the Dynamic link type look for the controller when they are
 * created. The show and hide overrides call their base class first, then switch their own part:
 * listed components, a camera, a canvas group or the whole object.
 */
#include "view/screens/ScreenRoots.h"

#include "engine/describe/TypeDescription.h"
#include "engine/graphics/Camera.h"
#include "engine/object/Scene.h"
#include "engine/ui/CanvasGroup.h"

namespace vexa
{

// Searches the root objects only, in order, and takes the first controller, as ScreenDetail::SetUp
// does. True means that a controller was found, even if the view was linked to it before; false
// leaves the view unlinked.
bool LinkToScreenController(ABaseViewBehaviour& view)
{
    const engine::Scene* scene = view.GetSceneObject().GetScene();
    for (const auto& root : scene->RootObjects())
        if (auto* controller = root->GetComponent<BaseScreenController>())
        {
            controller->LinkViewBehavior(&view);
            return true;
        }
    return false;
}

void ScreenRootBehaviour::OnCreated()
{
    // The base goes first, because linking to a parent that is already shown calls OnShowView at
    // once.
    ABaseViewBehaviour::OnCreated();
    if (LinkType == ViewBehaviourLinkType::Dynamic)
        FindAndLinkToScreenController();
}

void ScreenRootBehaviour::Describe(engine::TypeDescription<ScreenRootBehaviour>& type)
{
    type.Field("LinkType", &ScreenRootBehaviour::LinkType);
}

// --- Components ---

void ScreenRootDisableBehaviour::OnShowView(BaseParentViewBehaviour* parentView)
{
    ScreenRootBehaviour::OnShowView(parentView);
    // Despite the list's name, its components are enabled while the view is shown and disabled
    // while it is hidden. Empty entries are skipped.
    for (const auto& component : ComponentsToDisable)
        if (component)
            component->SetEnabled(true);
}

void ScreenRootDisableBehaviour::OnHideView(BaseParentViewBehaviour* parentView)
{
    ScreenRootBehaviour::OnHideView(parentView);
    for (const auto& component : ComponentsToDisable)
        if (component)
            component->SetEnabled(false);
}

void ScreenRootDisableBehaviour::Describe(engine::TypeDescription<ScreenRootDisableBehaviour>& type)
{
    type.Extends<ScreenRootBehaviour>();
    type.Field("ComponentsToDisable", &ScreenRootDisableBehaviour::ComponentsToDisable);
}

// --- The camera ---

void ViewCameraBehaviour::OnShowView(BaseParentViewBehaviour* parentView)
{
    ScreenRootBehaviour::OnShowView(parentView);
    SwitchCamera(true);
}

void ViewCameraBehaviour::OnHideView(BaseParentViewBehaviour* parentView)
{
    ScreenRootBehaviour::OnHideView(parentView);
    SwitchCamera(false);
}

void ViewCameraBehaviour::SwitchCamera(bool on)
{
    // An object without a camera is left as it is.
    if (auto* camera = GetSceneObject().GetComponent<engine::Camera>())
        camera->SetEnabled(on);
}

// --- Parents ---

void ScreenRootParentBehaviour::OnCreated()
{
    // This links the designer's children before the view joins the controller, so a show that
    // comes with the linking finds them in the list.
    BaseParentViewBehaviour::OnCreated();
    if (LinkType == ViewBehaviourLinkType::Dynamic)
        FindAndLinkToScreenController();
}

void ScreenRootParentBehaviour::Describe(engine::TypeDescription<ScreenRootParentBehaviour>& type)
{
    type.Extends<BaseParentViewBehaviour>();
    type.Field("LinkType", &ScreenRootParentBehaviour::LinkType);
}

void ScreenRootCanvasBehaviour::OnCreated()
{
    // Both components must exist before the base call: it may link the view and show or hide it at
    // once, and SwitchGroup does nothing for a component it cannot find.
    GetSceneObject().GetOrAddComponent<engine::CanvasGroup>().SetAlpha(1);
    GetSceneObject().GetOrAddComponent<engine::TapReceiver>();
    ScreenRootParentBehaviour::OnCreated();
}

void ScreenRootCanvasBehaviour::OnShowView(BaseParentViewBehaviour* parentView)
{
    ScreenRootParentBehaviour::OnShowView(parentView);
    SwitchGroup(true);
}

void ScreenRootCanvasBehaviour::OnHideView(BaseParentViewBehaviour* parentView)
{
    ScreenRootParentBehaviour::OnHideView(parentView);
    SwitchGroup(false);
}

// Hides by alpha 0 and by letting taps through, while the object itself stays active, unlike in
// ScreenRootDeactivateBehaviour.
void ScreenRootCanvasBehaviour::SwitchGroup(bool on)
{
    if (auto* group = GetSceneObject().GetComponent<engine::CanvasGroup>())
    {
        group->SetAlpha(on ? 1.0f : 0.0f);
        group->SetInteractable(on);
        group->SetBlocksTaps(on);
    }
    if (auto* receiver = GetSceneObject().GetComponent<engine::TapReceiver>())
        receiver->SetEnabled(on);
}

void ScreenRootDeactivateBehaviour::OnShowView(BaseParentViewBehaviour* parentView)
{
    // The base call comes while the object may still be inactive; it is activated afterwards.
    ScreenRootParentBehaviour::OnShowView(parentView);
    GetSceneObject().SetActive(true);
}

void ScreenRootDeactivateBehaviour::OnHideView(BaseParentViewBehaviour* parentView)
{
    // Here the base call comes before the object is switched off, so the view handles its hiding
    // first.
    ScreenRootParentBehaviour::OnHideView(parentView);
    GetSceneObject().SetActive(false);
}

} // namespace vexa
