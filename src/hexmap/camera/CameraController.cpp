#include "hexmap/camera/CameraController.h"

#include "core/VectorExtensions.h"
#include "engine/base/Clock.h"
#include "engine/base/Screen.h"
#include "engine/describe/TypeDescription.h"
#include "engine/input/Input.h"
#include "hexmap/camera/LevelControls.h"

#include <cmath>
#include <glm/gtc/constants.hpp>
#include <numeric>

namespace vexa
{
namespace
{

constexpr std::size_t StepsForInertia = 5;
constexpr float InertiaFalloff = 1.7f; // Per second: a glide lasts 0.59 s.
constexpr double SecondsOfRest = 0.1;  // A finger that stops this long has put the map down.
constexpr float PerspectivePanDivisor = 25;
constexpr float TiltDivisor = -25;
constexpr float Nearest = 0.01f;

float ClampIf(bool limited, float value, const glm::vec2& limits)
{
    return limited ? Clamp(value, limits.x, limits.y) : value;
}

} // namespace

void CameraController::RegisterOnCreate()
{
    AService::RegisterOnCreate();
    EnablePlayerControls(true);
    engine::Screen::Get().Changed.Add(this, &CameraController::RecalculateOrthoMultiplier);
    SetScale(Scale());
    SetDistance(Distance());
    SetHorizontalRotation(HorizontalRotation());
    SetVerticalRotation(VerticalRotation());
}

void CameraController::UnregisterOnTeardown()
{
    EnablePlayerControls(false);
    AService::UnregisterOnTeardown();
}

engine::Transform& CameraController::Pivot() const
{
    return RootTransform ? RootTransform->GetTransform() : GetTransform();
}

// --- Properties ---

void CameraController::SetHorizontalRotation(float degrees)
{
    _cameraState.HorizontalRotation = degrees;
    ResetCameraRotation();
    OnYRotationChangedEvent.Dispatch(degrees);
}

void CameraController::SetVerticalRotation(float degrees)
{
    _cameraState.VerticalRotation = ClampIf(LimitAngle, degrees, CameraAngleLimits);
    ResetCameraRotation();
    RecalculateOrthoMultiplier();
    OnVerticalRotationChangedEvent.Dispatch(_cameraState.VerticalRotation);
}

void CameraController::SetDistance(float distance)
{
    _cameraState.Distance = ClampIf(LimitDistance, distance, DistanceLimits);
    ResetCameraPosition();
}

void CameraController::SetScale(float scale)
{
    _cameraState.Scale = ClampIf(LimitScale, scale, CameraScaleLimits);
    for (const auto& camera : Cameras)
        if (camera)
            camera->OrthographicSize = _cameraState.Scale;
    if (DistanceFollowsScale && MainCamera)
        SetDistance(_cameraState.Scale / std::tan(glm::radians(MainCamera->FieldOfView) / 2));
    RecalculateOrthoMultiplier();
}

void CameraController::SetCameraPreset(const CameraPreset& preset)
{
    SetScale(preset.State.Scale);
    SetDistance(preset.State.Distance);
    SetHorizontalRotation(preset.State.HorizontalRotation);
    SetVerticalRotation(preset.State.VerticalRotation);
    SetLookAtPosition(preset.Position);
}

void CameraController::SetUpLimits(const glm::vec2& xLimits, const glm::vec2& zLimits)
{
    XAxisLimits = xLimits;
    ZAxisLimits = zLimits;
}

void CameraController::ResetCameraRotation()
{
    Pivot().SetLocalEulerAngles({_cameraState.VerticalRotation, _cameraState.HorizontalRotation, 0});
    // Moves run along the ground, however far the camera is tilted.
    const glm::quat turn = engine::Transform::FromEulerAngles({0, _cameraState.HorizontalRotation, 0});
    _forwardMoveVector = turn * glm::vec3(0, 0, 1);
    _rightMoveVector = turn * glm::vec3(1, 0, 0);
}

void CameraController::ResetCameraPosition()
{
    if (RootCameraTransform)
        RootCameraTransform->GetTransform().SetLocalPosition({0, 0, -_cameraState.Distance});
}

void CameraController::ResetCameraRotationAndPosition()
{
    ResetCameraRotation();
    ResetCameraPosition();
}

glm::vec2 CameraController::GetOrthoViewportWindowSize() const
{
    if (!MainCamera)
        return {0, 0};
    return {2 * MainCamera->OrthographicSize * MainCamera->Aspect(), 2 * MainCamera->OrthographicSize};
}

void CameraController::RecalculateOrthoMultiplier()
{
    const glm::vec2 seen = GetOrthoViewportWindowSize();
    const engine::Screen& screen = engine::Screen::Get();
    const float tilt = std::sin(glm::radians(_cameraState.VerticalRotation));
    // Seen from the side, or without a screen, a finger moves nothing.
    if (screen.Width() > 0 && screen.Height() > 0 && std::abs(tilt) > 1e-4f)
        _orthoMultiplier = {seen.x / static_cast<float>(screen.Width()),
                            seen.y / (tilt * static_cast<float>(screen.Height()))};
    else
        _orthoMultiplier = {0, 0};
    OnOrthographicSizeChangedEvent.Dispatch(seen.x, seen.y);
}

void CameraController::ToggleOrthographic()
{
    const bool orthographic = !Cameras.empty() && Cameras.front() && !Cameras.front()->Orthographic;
    for (const auto& camera : Cameras)
        if (camera)
            camera->Orthographic = orthographic;
}

// --- Moves ---

void CameraController::Move(const glm::vec3& by)
{
    engine::Transform& pivot = Pivot();
    glm::vec3 position = pivot.LocalPosition() + by;
    position.x = ClampIf(LimitX, position.x, XAxisLimits);
    position.z = ClampIf(LimitZ, position.z, ZAxisLimits);
    pivot.SetLocalPosition(position);
}

void CameraController::MoveRightOrLeft(float distance)
{
    Move(-distance * _rightMoveVector);
}

void CameraController::MoveForwardsOrBackwards(float distance)
{
    Move(-distance * _forwardMoveVector);
}

void CameraController::Zoom(float factor)
{
    if (!(factor > 0) || !std::isfinite(factor))
        return;
    if (IsByScale())
        SetScale(std::max(Scale(), Nearest) / factor);
    else
        SetDistance(std::max(Distance(), Nearest) / factor);
}

// --- Fingers ---

void CameraController::EnablePlayerControls(bool enable)
{
    auto* controls = GetSceneObject().GetComponent<LevelControls>();
    if (controls && enable && !_playerControlsEnabled)
    {
        controls->OnTapGesture.Add(this, &CameraController::OnTap);
        controls->OnPanGesture.Add(this, &CameraController::OnPan);
        controls->OnPanEndedGesture.Add(this, &CameraController::OnPanEnded);
        controls->OnRotateGesture.Add(this, &CameraController::OnRotate);
        controls->OnScaleGesture.Add(this, &CameraController::OnScale);
        controls->OnPanRotateGesture.Add(this, &CameraController::OnPanRotate);
    }
    else if (controls && !enable && _playerControlsEnabled)
    {
        controls->OnTapGesture.Remove(this, &CameraController::OnTap);
        controls->OnPanGesture.Remove(this, &CameraController::OnPan);
        controls->OnPanEndedGesture.Remove(this, &CameraController::OnPanEnded);
        controls->OnRotateGesture.Remove(this, &CameraController::OnRotate);
        controls->OnScaleGesture.Remove(this, &CameraController::OnScale);
        controls->OnPanRotateGesture.Remove(this, &CameraController::OnPanRotate);
    }
    _playerControlsEnabled = enable;
}

void CameraController::OnPan(float x, float y)
{
    const glm::vec2 step = IsByScale() ? glm::vec2(x, y) * _orthoMultiplier : glm::vec2(x, y) / PerspectivePanDivisor;
    MoveForwardsOrBackwards(step.y);
    MoveRightOrLeft(step.x);
    ForgetStepsBeforeRest();
    _lastPanDelta.push_back(step);
    if (_lastPanDelta.size() > StepsForInertia)
        _lastPanDelta.pop_front();
    _lastPanTime = engine::Clock::Get().RealTime();
    OnPlayerChangedCameraEvent.Dispatch();
}

void CameraController::OnPanEnded(int fingersLeft)
{
    ForgetStepsBeforeRest();
    if (fingersLeft == 0)
        StartRoutine(InertiaRoutine());
}

void CameraController::ForgetStepsBeforeRest()
{
    if (engine::Clock::Get().RealTime() - _lastPanTime > SecondsOfRest)
        _lastPanDelta.clear();
}

engine::Routine CameraController::InertiaRoutine()
{
    co_await engine::NextFrame();
    const auto count = static_cast<float>(std::max<std::size_t>(_lastPanDelta.size(), 1));
    const glm::vec2 mean = std::accumulate(_lastPanDelta.begin(), _lastPanDelta.end(), glm::vec2(0)) / count;
    float strength = 0;
    for (const glm::vec2& step : _lastPanDelta)
        strength += glm::length(step) / count;
    const glm::vec2 direction = glm::length(mean) > 1e-5f ? glm::normalize(mean) : glm::vec2(0);

    for (float multiplier = 1; multiplier >= 0 && engine::Input::Get().TouchCount() == 0;)
    {
        MoveRightOrLeft(multiplier * strength * direction.x);
        MoveForwardsOrBackwards(multiplier * strength * direction.y);
        multiplier -= InertiaFalloff * engine::Clock::Get().UnscaledDeltaTime();
        co_await engine::EndOfFrame();
    }
    _lastPanDelta.clear();
}

void CameraController::OnPanRotate(float, float y)
{
    SetVerticalRotation(VerticalRotation() + y / TiltDivisor);
    OnPlayerChangedCameraEvent.Dispatch();
}

void CameraController::OnScale(float factor)
{
    Zoom(factor);
    OnPlayerChangedCameraEvent.Dispatch();
}

void CameraController::OnRotate(float degrees)
{
    RotateAroundY(degrees);
    OnPlayerChangedCameraEvent.Dispatch();
}

void CameraState::Describe(engine::TypeDescription<CameraState>& type)
{
    type.Field("HorizontalRotation", &CameraState::HorizontalRotation);
    type.Field("VerticalRotation", &CameraState::VerticalRotation);
    type.Field("Distance", &CameraState::Distance);
    type.Field("Scale", &CameraState::Scale);
}

void CameraController::Describe(engine::TypeDescription<CameraController>& type)
{
    type.Field("LimitX", &CameraController::LimitX);
    type.Field("XAxisLimits", &CameraController::XAxisLimits);
    type.Field("LimitZ", &CameraController::LimitZ);
    type.Field("ZAxisLimits", &CameraController::ZAxisLimits);
    type.Field("LimitDistance", &CameraController::LimitDistance);
    type.Field("DistanceLimits", &CameraController::DistanceLimits);
    type.Field("DistanceFollowsScale", &CameraController::DistanceFollowsScale);
    type.Field("LimitScale", &CameraController::LimitScale);
    type.Field("CameraScaleLimits", &CameraController::CameraScaleLimits);
    type.Field("LimitAngle", &CameraController::LimitAngle);
    type.Field("CameraAngleLimits", &CameraController::CameraAngleLimits);
    type.Field("RootTransform", &CameraController::RootTransform);
    type.Field("RootCameraTransform", &CameraController::RootCameraTransform);
    type.Field("Cameras", &CameraController::Cameras);
    type.Field("MainCamera", &CameraController::MainCamera);
    type.Field("State", &CameraController::_cameraState);
}

} // namespace vexa
