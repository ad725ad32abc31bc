/*
 * Leaf views that put the parent's word into effect: one through a CanvasGroup, one through a list
 * of components, and translators that are registered as a service while shown. The first two
 * override OnShowView and OnHideView and differ in whether they act before or after the base call;
 * the translators use OnShow and OnHide. Their four conversions share TranslatingCamera, which the
 * concrete classes answer.
 */
#include "view/screens/LeafViews.h"

#include "core/AGame.h"
#include "engine/describe/TypeDescription.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"

namespace vexa
{

void ViewUIGroupBehaviour::OnShowView(BaseParentViewBehaviour* parentView)
{
    // Switched before the base call, so that OnShow already finds the group visible. In OnHideView
    // the group is likewise gone before OnHide runs.
    Switch(true);
    AViewBehaviour::OnShowView(parentView);
}

void ViewUIGroupBehaviour::OnHideView(BaseParentViewBehaviour* parentView)
{
    Switch(false);
    AViewBehaviour::OnHideView(parentView);
}

void ViewUIGroupBehaviour::Switch(bool on)
{
    // An object without a CanvasGroup gets one at the first switch, even when that switch hides
    // it.
    auto& group = GetSceneObject().GetOrAddComponent<engine::CanvasGroup>();
    group.SetAlpha(on ? 1.0f : 0.0f);
    // The designer's flags count only while the group is shown: with Interactable false it has
    // alpha 1 and still is not interactable.
    group.SetInteractable(on && Interactable);
    group.SetBlocksTaps(on && BlocksRaycasts);
}

void ViewUIGroupBehaviour::Describe(engine::TypeDescription<ViewUIGroupBehaviour>& type)
{
    type.Extends<AViewBehaviour>();
    type.Field("Interactable", &ViewUIGroupBehaviour::Interactable);
    type.Field("BlocksRaycasts", &ViewUIGroupBehaviour::BlocksRaycasts);
}

void ViewUniversalBehaviour::OnShowView(BaseParentViewBehaviour* parentView)
{
    AViewBehaviour::OnShowView(parentView);
    for (const auto& component : ComponentsToDisable)
        if (component)
            component->SetEnabled(true);
}

void ViewUniversalBehaviour::OnHideView(BaseParentViewBehaviour* parentView)
{
    AViewBehaviour::OnHideView(parentView);
    // OnHide has run by now and found the components as they were. Empty entries in the list are
    // skipped.
    for (const auto& component : ComponentsToDisable)
        if (component)
            component->SetEnabled(false);
}

void ViewUniversalBehaviour::Describe(engine::TypeDescription<ViewUniversalBehaviour>& type)
{
    type.Extends<AViewBehaviour>();
    type.Field("ComponentsToDisable", &ViewUniversalBehaviour::ComponentsToDisable);
}

// --- Translators ---

void AViewPositionTranslator::OnShow()
{
    // typeid of *this gives the concrete class, so a ViewCameraPositionTranslator is registered
    // under that class and not under AViewPositionTranslator. Two objects of one class share a
    // key.
    AGame::RegisterService(TypeKey(typeid(*this)), this);
}

void AViewPositionTranslator::OnHide()
{
    AGame::UnregisterService(TypeKey(typeid(*this)), this);
}

glm::vec3 AViewPositionTranslator::WorldToViewport(const glm::vec3& position) const
{
    const auto* camera = TranslatingCamera();
    // Zero can also be a real result, so a caller cannot tell from it that the camera is missing.
    return camera ? camera->WorldToViewport(position) : glm::vec3(0);
}

glm::vec3 AViewPositionTranslator::ViewportToWorld(const glm::vec3& position) const
{
    const auto* camera = TranslatingCamera();
    return camera ? camera->ViewportToWorld(position) : glm::vec3(0);
}

glm::vec3 AViewPositionTranslator::WorldToScreen(const glm::vec3& position) const
{
    const auto* camera = TranslatingCamera();
    return camera ? camera->WorldToScreen(position) : glm::vec3(0);
}

glm::vec3 AViewPositionTranslator::ScreenToWorld(const glm::vec3& position) const
{
    const auto* camera = TranslatingCamera();
    return camera ? camera->ScreenToWorld(position) : glm::vec3(0);
}

engine::Camera* ViewCameraPositionTranslator::TranslatingCamera() const
{
    // Looked up anew at each call, so a camera that is set or added later is used from the next
    // translation on.
    return Camera ? Camera.Get() : GetSceneObject().GetComponent<engine::Camera>();
}

void ViewCameraPositionTranslator::Describe(engine::TypeDescription<ViewCameraPositionTranslator>& type)
{
    // AViewPositionTranslator has no Describe of its own, so the description goes straight on to
    // AViewBehaviour.
    type.Extends<AViewBehaviour>();
    type.Field("Camera", &ViewCameraPositionTranslator::Camera);
}

engine::Camera* TopUIPositionTranslator::TranslatingCamera() const
{
    // The camera comes from the canvas. Null results both when there is no canvas and when the
    // canvas has no world camera.
    const auto* canvas = UICanvas ? UICanvas.Get() : GetSceneObject().GetComponent<engine::Canvas>();
    return canvas ? canvas->WorldCamera().Get() : nullptr;
}

void TopUIPositionTranslator::Describe(engine::TypeDescription<TopUIPositionTranslator>& type)
{
    type.Extends<AViewBehaviour>();
    type.Field("UICanvas", &TopUIPositionTranslator::UICanvas);
}

} // namespace vexa
