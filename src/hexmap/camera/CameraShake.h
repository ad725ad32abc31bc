#pragma once

#include "engine/object/Component.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

namespace vexa
{

/// Lets a camera tremble for a moment. It stands on an object of its own between what CameraController moves
/// (`RootCameraTransform`) and the camera, whose place is the same before and after.
class CameraShake : public engine::Component
{
public:
    /// How far it goes at first: in world units, and in degrees.
    glm::vec3 ShakeAmount{0.5f};
    glm::vec3 RotationAmount{0.05f};
    /// In radians of the swing per second.
    float Speed = 60;
    float Seconds = 0.5f;

    /// Starts anew when it shakes already.
    void Shake();
    void Stop();

    /// Every one in the loaded scenes: what shakes stops, and this begins.
    static void ShakeAll(float amount, float rotation, float speed);
    static void StopAll();

    static void Describe(engine::TypeDescription<CameraShake>& type);

protected:
    void OnDisabled() override { Stop(); }

private:
    engine::Routine ShakeRoutine();

    engine::RoutineHandle _running;
    glm::vec3 _restPosition{0};
    glm::quat _restRotation{1, 0, 0, 0};
};

} // namespace vexa
