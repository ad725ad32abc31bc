#pragma once

#include "engine/base/Signal.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

namespace vexa
{

/// Something in the world that keeps facing the camera. Whoever tells it listens to
/// `CameraController::OnYRotationChangedEvent`.
class ICameraRotationChangeListener
{
public:
    virtual ~ICameraRotationChangeListener() = default;
    virtual void OnCameraRotationChanged(const glm::vec3& cameraPosition, const glm::quat& cameraRotation,
                                         bool orthographic, const glm::vec3& lookAtCameraVector) = 0;

    /// It wants to hear no more.
    engine::Event<ICameraRotationChangeListener&> OnDestroyedEvent;
};

} // namespace vexa
