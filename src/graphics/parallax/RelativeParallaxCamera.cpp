#include "graphics/parallax/RelativeParallaxCamera.h"

#include "engine/describe/TypeDescription.h"
#include "engine/input/Input.h"

namespace skarn
{
namespace
{

/// The device counts its angles in a right-handed space, the world is left-handed.
glm::quat DeviceRotation()
{
    const glm::quat attitude = engine::Input::Get().Attitude().value_or(glm::quat(1, 0, 0, 0));
    return {-attitude.w, attitude.x, attitude.y, -attitude.z};
}

} // namespace

void RelativeParallaxCamera::OnEnabled()
{
    _currentGyroRotation = DeviceRotation();
}

void RelativeParallaxCamera::OnFrame()
{
    const glm::quat rotation = DeviceRotation();
    glm::vec3 change = engine::Transform::ToEulerAngles(rotation * glm::inverse(_currentGyroRotation));
    change.z = 0;
    _currentGyroRotation = rotation;
    if (TargetTransform && change != glm::vec3(0))
        TargetTransform->SetLocalRotation(TargetTransform->LocalRotation() *
                                          engine::Transform::FromEulerAngles(change));
}

void RelativeParallaxCamera::Describe(engine::TypeDescription<RelativeParallaxCamera>& type)
{
    type.Field("TargetTransform", &RelativeParallaxCamera::TargetTransform);
}

} // namespace skarn
