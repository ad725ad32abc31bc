#pragma once

#include "engine/base/Described.h"
#include "engine/input/Gesture.h"
#include "engine/object/Component.h"

#include <glm/vec3.hpp>

namespace skarn
{

/// Lets fingers or the mouse drag, pinch, turn and tilt the camera beside it, over the ground at height 0.
class GalleryCamera : public engine::Component
{
public:
    glm::vec2 Distances{60, 400};
    glm::vec2 Tilts{20, 88};

    static void Describe(engine::TypeDescription<GalleryCamera>& type);

private:
    void OnStarted() override;
    void OnPan(engine::Gesture& gesture);
    void OnPinch(engine::Gesture& gesture);
    void OnTurn(engine::Gesture& gesture);
    void OnTilt(engine::Gesture& gesture);

    glm::vec3 GroundAt(const glm::vec2& screen) const;
    void Place();

    engine::PanGesture _pan;
    engine::ScaleGesture _pinch;
    engine::RotateGesture _turn;
    engine::PanGesture _tilt;

    glm::vec3 _lookAt{0};
    float _distance = 0;
    float _tiltAngle = 0;
    float _turnAngle = 0;
};

} // namespace skarn
