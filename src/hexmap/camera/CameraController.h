#pragma once

#include "core/AServiceManager.h"
#include "engine/base/Signal.h"
#include "engine/graphics/Camera.h"
#include "hexmap/camera/CameraPreset.h"

#include <deque>

namespace vexa
{

class LevelControls;

/// Holds the camera over the map: a pivot looks at a point of the ground, and the camera hangs behind it. One finger
/// drags the map, two pinch, turn and tilt it; code moves it through its properties. Beside LevelControls.
class CameraController : public AService<CameraController>
{
public:
    // --- The designer's ---

    bool LimitX = false;
    glm::vec2 XAxisLimits{0, 100};
    bool LimitZ = false;
    glm::vec2 ZAxisLimits{0, 100};
    bool LimitDistance = false;
    glm::vec2 DistanceLimits{0, 100};
    /// For a perspective camera: it stands where it sees as much around its point as an orthographic one would.
    bool DistanceFollowsScale = false;
    bool LimitScale = false;
    glm::vec2 CameraScaleLimits{2, 10};
    bool LimitAngle = false;
    glm::vec2 CameraAngleLimits{5, 90};
    /// The pivot: this object when none is named.
    engine::Ref<engine::SceneObject> RootTransform;
    /// Under the pivot; holds the cameras.
    engine::Ref<engine::SceneObject> RootCameraTransform;
    /// All that follow, and the one whose size and shape count.
    std::vector<engine::Ref<engine::Camera>> Cameras;
    engine::Ref<engine::Camera> MainCamera;

    // --- What the camera does now. Writing keeps to the limits and shows at once. ---

    float HorizontalRotation() const { return _cameraState.HorizontalRotation; }
    void SetHorizontalRotation(float degrees);
    float VerticalRotation() const { return _cameraState.VerticalRotation; }
    void SetVerticalRotation(float degrees);
    float Distance() const { return _cameraState.Distance; }
    void SetDistance(float distance);
    float Scale() const { return _cameraState.Scale; }
    void SetScale(float scale);
    bool IsOrthographic() const { return MainCamera && MainCamera->Orthographic; }
    /// Does the scale say how much is seen?
    bool IsByScale() const { return IsOrthographic() || DistanceFollowsScale; }
    /// Not held to the limits.
    glm::vec3 LookAtPosition() const { return Pivot().Position(); }
    void SetLookAtPosition(const glm::vec3& position) { Pivot().SetPosition(position); }

    CameraPreset GetCameraPreset() const { return {_cameraState, LookAtPosition()}; }
    static CameraPreset GetLookAtCameraPreset(const glm::vec3& position) { return {{}, position}; }
    void SetCameraPreset(const CameraPreset& preset);
    /// Only remembers: the camera stays where it is until something else is written.
    void SetCameraState(const CameraState& state) { _cameraState = state; }
    void SetUpLimits(const glm::vec2& xLimits, const glm::vec2& zLimits);

    // --- Moves ---

    void MoveLeft() { MoveRightOrLeft(2); }
    void MoveRight() { MoveRightOrLeft(-2); }
    void MoveUp() { MoveForwardsOrBackwards(-2); }
    void MoveDown() { MoveForwardsOrBackwards(2); }
    /// As the map is dragged: the camera goes the other way.
    void MoveRightOrLeft(float distance);
    void MoveForwardsOrBackwards(float distance);
    void RotateAroundY(float degrees = 10) { SetHorizontalRotation(HorizontalRotation() + degrees); }
    /// Above 1 is nearer.
    void Zoom(float factor);
    void ToggleOrthographic();
    void EnablePlayerControls(bool enable);

    /// Width and height of what an orthographic camera sees.
    glm::vec2 GetOrthoViewportWindowSize() const;
    /// How far a finger moves the map. Once a camera's size was changed past this class.
    void RecalculateOrthoMultiplier();
    void ResetCameraRotation();
    void ResetCameraPosition();
    void ResetCameraRotationAndPosition();

    /// The player moved the camera.
    engine::Event<> OnPlayerChangedCameraEvent;
    engine::Event<float> OnYRotationChangedEvent;
    engine::Event<float> OnVerticalRotationChangedEvent;
    engine::Event<float, float> OnOrthographicSizeChangedEvent;

    static void Describe(engine::TypeDescription<CameraController>& type);

protected:
    void RegisterOnCreate() override;
    void UnregisterOnTeardown() override;

private:
    engine::Transform& Pivot() const;
    void Move(const glm::vec3& by);
    void OnTap(float x, float y) {}
    void OnPan(float x, float y);
    void OnPanEnded(int fingersLeft);
    void ForgetStepsBeforeRest();
    void OnPanRotate(float x, float y);
    void OnScale(float factor);
    void OnRotate(float degrees);
    engine::Routine InertiaRoutine();

    CameraState _cameraState;
    bool _playerControlsEnabled = false;
    /// World units per pixel of the screen.
    glm::vec2 _orthoMultiplier{0};
    glm::vec3 _forwardMoveVector{0, 0, 1};
    glm::vec3 _rightMoveVector{1, 0, 0};
    /// The last steps of the finger, for the glide after it.
    std::deque<glm::vec2> _lastPanDelta;
    double _lastPanTime = 0;
};

} // namespace vexa
