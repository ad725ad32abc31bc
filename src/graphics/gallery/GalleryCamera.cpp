#include "graphics/gallery/GalleryCamera.h"

#include "engine/base/Screen.h"
#include "engine/describe/TypeDescription.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Gestures.h"
#include "engine/object/SceneObject.h"

#include <glm/gtc/quaternion.hpp>

namespace skarn
{

void GalleryCamera::Describe(engine::TypeDescription<GalleryCamera>& type)
{
    type.Field("Distances", &GalleryCamera::Distances);
    type.Field("Tilts", &GalleryCamera::Tilts);
}

void GalleryCamera::OnStarted()
{
    _lookAt = GroundAt(engine::Screen::Get().Size() / 2.0f);
    const glm::vec3 way = _lookAt - GetTransform().Position();
    _distance = glm::length(way);
    _tiltAngle = glm::degrees(std::asin(-way.y / _distance));
    _turnAngle = glm::degrees(std::atan2(way.x, way.z));

    _pan.Threshold = 0.06f;
    _pan.MaximumTouches = 1;
    _tilt.MinimumTouches = 2;
    _pan.StateChanged.Add(this, &GalleryCamera::OnPan);
    _pinch.StateChanged.Add(this, &GalleryCamera::OnPinch);
    _turn.StateChanged.Add(this, &GalleryCamera::OnTurn);
    _tilt.StateChanged.Add(this, &GalleryCamera::OnTilt);
    engine::Gestures& gestures = engine::Gestures::Get();
    for (engine::Gesture* gesture : std::initializer_list<engine::Gesture*>{&_pan, &_pinch, &_turn, &_tilt})
        gestures.Add(*gesture);
    gestures.AllowTogether(_pinch, _turn);
    gestures.AllowTogether(_pinch, _tilt);
    gestures.AllowTogether(_turn, _tilt);
}

/// The point of the ground that is seen there; far away where the sky is.
glm::vec3 GalleryCamera::GroundAt(const glm::vec2& screen) const
{
    const engine::Ray ray = GetSceneObject().GetComponent<engine::Camera>()->ScreenToRay(screen);
    constexpr float flattest = -0.05f;
    return ray.Origin + ray.Direction * (ray.Origin.y / -std::min(ray.Direction.y, flattest));
}

void GalleryCamera::OnPan(engine::Gesture& gesture)
{
    if (gesture.State() != engine::GestureState::Executing)
        return;
    // What was under the finger stays there.
    _lookAt += GroundAt(_pan.FocusPoint() - _pan.Delta()) - GroundAt(_pan.FocusPoint());
    Place();
}

void GalleryCamera::OnPinch(engine::Gesture& gesture)
{
    if (gesture.State() != engine::GestureState::Executing)
        return;
    const glm::vec3 held = GroundAt(_pinch.FocusPoint());
    _distance = glm::clamp(_distance / _pinch.Factor(), Distances.x, Distances.y);
    Place();
    _lookAt += held - GroundAt(_pinch.FocusPoint());
    Place();
}

void GalleryCamera::OnTurn(engine::Gesture& gesture)
{
    if (gesture.State() != engine::GestureState::Executing)
        return;
    _turnAngle += _turn.Degrees();
    Place();
}

void GalleryCamera::OnTilt(engine::Gesture& gesture)
{
    if (gesture.State() != engine::GestureState::Executing)
        return;
    constexpr float degreesOfTheWholeScreen = 90;
    _tiltAngle -= _tilt.Delta().y / engine::Screen::Get().Height() * degreesOfTheWholeScreen;
    _tiltAngle = glm::clamp(_tiltAngle, Tilts.x, Tilts.y);
    Place();
}

void GalleryCamera::Place()
{
    const glm::quat rotation = glm::angleAxis(glm::radians(_turnAngle), glm::vec3(0, 1, 0)) *
                               glm::angleAxis(glm::radians(_tiltAngle), glm::vec3(1, 0, 0));
    GetTransform().SetRotation(rotation);
    GetTransform().SetPosition(_lookAt - rotation * glm::vec3(0, 0, _distance));
}

} // namespace skarn
