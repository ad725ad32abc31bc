#pragma once

#include "engine/base/Described.h"

#include <glm/vec3.hpp>

namespace vexa
{

/// How the camera looks at its point: turned and tilted in degrees, how far away, and how much an orthographic one
/// sees.
struct CameraState
{
    float HorizontalRotation = 0;
    float VerticalRotation = 35;
    float Distance = 80;
    float Scale = 18;

    bool operator==(const CameraState&) const = default;
    static void Describe(engine::TypeDescription<CameraState>& type);
};

/// The same with the point that it looks at.
struct CameraPreset
{
    CameraState State;
    glm::vec3 Position{0};
};

} // namespace vexa
