#include "graphics/parallax/Parallax3DObject.h"

#include "engine/describe/TypeDescription.h"
#include "engine/object/SceneObject.h"

#include <glm/gtc/quaternion.hpp>

namespace skarn
{

void Parallax3DObject::OnEnabled()
{
    if (GetSceneObject().ChildCount() == 1)
        AParallaxLayer::OnEnabled();
}

void Parallax3DObject::UpdateLayer(const glm::vec2& viewDirection)
{
    const engine::Camera* camera = MainCameraSharedRef ? MainCameraSharedRef->Value().Get() : nullptr;
    if (!camera || !ObjectTransform)
        return;
    const engine::Transform& place = GetTransform();
    // The object, and a point behind it on the line of sight, slide over the screen, the farther one more.
    const glm::vec3 near = place.Position();
    const glm::vec3 far = near + glm::normalize(near - camera->GetTransform().Position());
    const glm::vec2 reach = viewDirection * Reach();
    const auto slide = [camera](const glm::vec3& point, const glm::vec2& by)
    { return camera->ScreenToWorld(camera->WorldToScreen(point) + glm::vec3(by, 0)); };
    const glm::vec3 movedNear = slide(near, reach * Depth());
    const glm::vec3 movedFar = slide(far, reach * (DepthFactor + Depth()));

    constexpr glm::vec3 up(0, 1, 0);
    const auto look = [](const glm::vec3& direction, const glm::vec3& above)
    { return glm::quatLookAtLH(glm::normalize(direction), above); };
    const glm::quat turn = glm::inverse(look(far - near, up)) * look(movedFar - movedNear, up);
    ObjectTransform->SetPosition(movedNear);
    ObjectTransform->SetRotation(look(turn * place.Forward(), place.Up()));
}

void Parallax3DObject::Describe(engine::TypeDescription<Parallax3DObject>& type)
{
    type.Extends<AParallaxLayer>();
    type.Field("MainCameraSharedRef", &Parallax3DObject::MainCameraSharedRef);
    type.Field("ObjectTransform", &Parallax3DObject::ObjectTransform);
}

} // namespace skarn
