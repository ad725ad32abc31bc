#include "hexmap/camera/CameraShake.h"

#include "engine/base/Clock.h"
#include "engine/describe/TypeDescription.h"
#include "engine/object/Scene.h"

namespace vexa
{

void CameraShake::Shake()
{
    Stop();
    engine::Transform& transform = GetTransform();
    _restPosition = transform.LocalPosition();
    _restRotation = transform.LocalRotation();
    _running = StartRoutine(ShakeRoutine());
}

void CameraShake::Stop()
{
    if (!_running)
        return;
    std::exchange(_running, nullptr)->Stop();
    GetTransform().SetLocalPosition(_restPosition);
    GetTransform().SetLocalRotation(_restRotation);
}

engine::Routine CameraShake::ShakeRoutine()
{
    for (float time = 0; time < Seconds; time += engine::Clock::Get().DeltaTime())
    {
        // The axes swing at speeds of their own, so that it is no to and fro along one line.
        const float left = 1 - time / Seconds;
        const glm::vec3 swing = left * left * glm::sin(time * Speed * glm::vec3(1, 1.3f, 0.7f));
        GetTransform().SetLocalPosition(_restPosition + _restRotation * (swing * ShakeAmount));
        GetTransform().SetLocalRotation(
            _restRotation * engine::Transform::FromEulerAngles(glm::vec3(swing.z, swing.x, swing.y) * RotationAmount));
        co_await engine::NextFrame();
    }
    Stop();
}

void CameraShake::StopAll()
{
    for (CameraShake* shake : engine::Scenes::Get().FindAll<CameraShake>())
        shake->Stop();
}

void CameraShake::ShakeAll(float amount, float rotation, float speed)
{
    for (CameraShake* shake : engine::Scenes::Get().FindAll<CameraShake>())
    {
        shake->ShakeAmount = glm::vec3(amount);
        shake->RotationAmount = glm::vec3(rotation);
        shake->Speed = speed;
        shake->Shake();
    }
}

void CameraShake::Describe(engine::TypeDescription<CameraShake>& type)
{
    type.Field("ShakeAmount", &CameraShake::ShakeAmount);
    type.Field("RotationAmount", &CameraShake::RotationAmount);
    type.Field("Speed", &CameraShake::Speed);
    type.Field("Seconds", &CameraShake::Seconds);
    type.Method("Shake", &CameraShake::Shake);
}

} // namespace vexa
