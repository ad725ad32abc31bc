/*
 * Passes conversions between world, viewport and screen positions on to one camera, and is
 * registered as a service from creation to destruction.
 */
#include "foundation/logic/CameraPositionTranslator.h"

#include "core/AGame.h"
#include "engine/describe/TypeDescription.h"
#include "engine/graphics/Camera.h"
#include "engine/object/SceneObject.h"

namespace vexa
{

void CameraPositionTranslator::OnCreated()
{
    // A camera that was set beforehand is kept.
    if (!Camera)
        Camera = GetSceneObject().GetComponent<engine::Camera>();
    // By now `typeid(*this)` gives the derived class, so each derived translator has its own key.
    // OnDestroyed builds the same one.
    AGame::RegisterService(TypeKey(typeid(*this)), this);
}

void CameraPositionTranslator::OnDestroyed()
{
    AGame::UnregisterService(TypeKey(typeid(*this)), this);
    Camera = nullptr;
}

// Needs a Camera, as do the other three conversions: call them between OnCreated and OnDestroyed.
glm::vec3 CameraPositionTranslator::WorldToViewport(const glm::vec3& position) const
{
    return Camera->WorldToViewport(position);
}

glm::vec3 CameraPositionTranslator::ViewportToWorld(const glm::vec3& position) const
{
    return Camera->ViewportToWorld(position);
}

glm::vec3 CameraPositionTranslator::WorldToScreen(const glm::vec3& position) const
{
    return Camera->WorldToScreen(position);
}

glm::vec3 CameraPositionTranslator::ScreenToWorld(const glm::vec3& position) const
{
    return Camera->ScreenToWorld(position);
}

void CameraPositionTranslator::Describe(engine::TypeDescription<CameraPositionTranslator>& type)
{
    type.Field("Camera", &CameraPositionTranslator::Camera);
}

} // namespace vexa
