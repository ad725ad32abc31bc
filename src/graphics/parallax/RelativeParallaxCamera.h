#pragma once

#include "engine/base/Described.h"
#include "engine/object/Transform.h"

namespace skarn
{

/// Turns its target with every tilt of the device, without ever rolling it. Such a sky lies around the player.
class RelativeParallaxCamera : public engine::Component
{
public:
    engine::Ref<engine::Transform> TargetTransform;

    static void Describe(engine::TypeDescription<RelativeParallaxCamera>& type);

private:
    void OnEnabled() override;
    void OnFrame() override;

    glm::quat _currentGyroRotation{1, 0, 0, 0};
};

/// Another one, for what is seen from the other side. It turns the same way.
class RelativeParallaxInvertedCamera : public RelativeParallaxCamera
{
};

} // namespace skarn
