/*
 * Slides two screens across the display by cutting down what each one's camera draws.
 * SwipeTransition finds a SwipeTransitionController on the old and the new screen and feeds both
 * the same eased progress in each frame. Each controller turns it into two strips, one of the
 * picture and one of the display, and CameraCutout fits its camera to them. PrepareAnimation has
 * to come before the first strip and CleanUpAfterAnimation after the last, as they save and
 * restore camera, canvas and taps.
 */
#include "view/screens/SwipeTransition.h"

#include "engine/describe/TypeDescription.h"
#include "engine/graphics/Camera.h"
#include "engine/ui/CanvasGroup.h"

#include <algorithm>

namespace vexa
{

using engine::Rect;
using engine::Routine;

// --- One camera ---

engine::Camera* CameraCutout::GetCamera() const
{
    return GetSceneObject().GetComponent<engine::Camera>();
}

// Apply calculates from these values, so they have to be taken while the camera shows its whole
// picture; a snapshot in mid-swipe would make the cut picture the new basis.
void CameraCutout::TakeSettingsSnapshot()
{
    const auto* camera = GetCamera();
    if (!camera)
        return;
    _orthographicSize = camera->OrthographicSize;
    _aspectRatio = camera->Aspect();
    _fieldOfView = camera->FieldOfView;
    _position = GetTransform().Position();
    _rotation = GetTransform().Rotation();
}

void CameraCutout::RestoreSettingsSnapshot()
{
    auto* camera = GetCamera();
    if (!camera)
        return;
    camera->OrthographicSize = _orthographicSize;
    camera->SetAspect(0);
    camera->FieldOfView = _fieldOfView;
    // The viewport is not in the snapshot: it goes back to the whole display, whatever it was
    // before.
    camera->Viewport = {0, 0, 1, 1};
    GetTransform().SetPosition(_position);
    GetTransform().SetRotation(_rotation);
}

// Size, aspect and position are worked out from the snapshot, not from the camera's present state,
// so repeated calls don't add up.
void CameraCutout::Apply()
{
    auto* camera = GetCamera();
    if (!camera)
        return;
    camera->Viewport = ViewportCutoutRect;
    // An empty strip shows nothing and has no aspect.
    if (CameraCutoutRect.width <= 0 || CameraCutoutRect.height <= 0)
        return;
    // Size follows the strip's height and aspect its shape, which keeps the picture undistorted.
    // For a strip 0.25 wide and 1 high and a saved aspect of 1.6, the size stays and the aspect
    // becomes 0.4.
    camera->OrthographicSize = CameraCutoutRect.height * _orthographicSize;
    camera->SetAspect(CameraCutoutRect.width / CameraCutoutRect.height * _aspectRatio);

    // Moves the camera to the middle of the strip, with size as half the picture's extent. For an
    // orthographic camera, size 4 and length 0.25, a strip at 0.75 shown at the display's near
    // edge gives 4 * 0.75 = 3; a strip at 0 shown at the far edge gives -4 * (1 - 0.25) = -3. An
    // axis with the full length 1 at 0 isn't moved.
    const auto shift = [&](float size, float at, float length, float viewportAt)
    { return camera->Orthographic && viewportAt <= 0 ? size * at : -size * (2 * at + 1 - length); };
    const float up = shift(_orthographicSize, CameraCutoutRect.y, CameraCutoutRect.height, ViewportCutoutRect.y);
    const float right =
        shift(_orthographicSize * _aspectRatio, CameraCutoutRect.x, CameraCutoutRect.width, ViewportCutoutRect.x);
    GetTransform().SetPosition(_position + GetTransform().Up() * up + GetTransform().Right() * right);
}

void CameraCutout::OnFrame()
{
    // Without AutoUpdate, changed strips have no effect until someone calls Apply.
    if (AutoUpdate)
        Apply();
}

void CameraCutout::Describe(engine::TypeDescription<CameraCutout>& type)
{
    type.Field("AutoUpdate", &CameraCutout::AutoUpdate);
    type.Field("CameraCutoutRect", &CameraCutout::CameraCutoutRect);
    type.Field("ViewportCutoutRect", &CameraCutout::ViewportCutoutRect);
}

// --- One screen ---

void SwipeTransitionController::PrepareAnimation()
{
    _prepared = true;
    if (Cutout)
        Cutout->TakeSettingsSnapshot();
    if (!RootCanvas)
        return;
    // The camera draws the canvas only while it stands in the world.
    _previousMode = RootCanvas->Mode();
    RootCanvas->SetMode(engine::CanvasMode::World);
    if (auto* receiver = RootCanvas->GetSceneObject().GetComponent<engine::TapReceiver>())
    {
        // The state is remembered, so that a receiver that was already off stays off after the
        // swipe.
        _prevRaycasterEnabled = receiver->Enabled();
        receiver->SetEnabled(false);
    }
}

void SwipeTransitionController::Animate(float progress)
{
    if (!Cutout)
        return;
    // Beyond this range a strip would get a negative length or reach past the display.
    const float p = std::clamp(progress, 0.0f, 1.0f);
    const bool leaving = Mode == SwipeMode::Leaving;
    const bool towardsZero = Direction == SwipeDirection::Left || Direction == SwipeDirection::Down;
    const float length = leaving ? 1 - p : p;
    // What leaves towards 0 keeps to the near edge of the display and loses the near part of its picture.
    const bool atNearEdge = leaving == towardsZero;
    // With Left and p = 0.25, the leaving screen has length 0.75, stands at 0 and shows its
    // picture from 0.25 on; the arriving one has length 0.25, stands at 0.75 and shows its picture
    // from 0. The two meet at 0.75.
    const float viewportAt = atNearEdge ? 0 : 1 - length;
    const float pictureAt = atNearEdge ? 1 - length : 0;
    const bool sideways = Direction == SwipeDirection::Left || Direction == SwipeDirection::Right;
    Cutout->ViewportCutoutRect = sideways ? Rect{viewportAt, 0, length, 1} : Rect{0, viewportAt, 1, length};
    Cutout->CameraCutoutRect = sideways ? Rect{pictureAt, 0, length, 1} : Rect{0, pictureAt, 1, length};
    Cutout->Apply();
}

void SwipeTransitionController::CleanUpAfterAnimation()
{
    // Only the first call after PrepareAnimation does anything. A second one would otherwise write
    // the old camera and canvas state over later changes.
    if (!std::exchange(_prepared, false))
        return;
    if (Cutout)
        Cutout->RestoreSettingsSnapshot();
    if (!RootCanvas)
        return;
    RootCanvas->SetMode(_previousMode);
    if (auto* receiver = RootCanvas->GetSceneObject().GetComponent<engine::TapReceiver>())
        receiver->SetEnabled(_prevRaycasterEnabled);
}

void SwipeTransitionController::Describe(engine::TypeDescription<SwipeTransitionController>& type)
{
    type.Field("Cutout", &SwipeTransitionController::Cutout);
    type.Field("RootCanvas", &SwipeTransitionController::RootCanvas);
}

// --- The change ---

namespace
{

// Null when there is no screen, no screen controller or no swipe controller beside it; Animate
// then leaves the swipe out.
SwipeTransitionController* ControllerOf(const ScreenDetail* screen)
{
    auto* root = screen ? screen->ScreenController() : nullptr;
    return root ? root->GetSceneObject().GetComponent<SwipeTransitionController>() : nullptr;
}

} // namespace

Routine SwipeTransition::OnOldScreenClosing(ScreenDetail* oldScreen)
{
    _old = ControllerOf(oldScreen);
    co_return;
}

Routine SwipeTransition::OnNewScreenLoaded(ScreenDetail& newScreen)
{
    _new = ControllerOf(&newScreen);
    co_return;
}

Routine SwipeTransition::Animate(bool)
{
    if (!_old || !_new || Duration <= 0)
        co_return;
    _old->Mode = SwipeMode::Leaving;
    _new->Mode = SwipeMode::Arriving;
    _old->Direction = _new->Direction = Direction;
    _old->PrepareAnimation();
    _new->PrepareAnimation();
    // Both are checked again after each wait. If one is gone the swipe stops early, and End still
    // restores the other.
    for (float progress = 0; progress < 1 && _old && _new;)
    {
        progress = std::min(progress + FrameTime() / Duration, 1.0f);
        // One value for both screens keeps their lengths adding up to 1, so there is no gap
        // between them.
        const float eased = engine::Evaluate(Ease, progress);
        _old->Animate(eased);
        _new->Animate(eased);
        co_await engine::NextFrame();
    }
    End();
}

void SwipeTransition::End()
{
    if (_old)
        _old->CleanUpAfterAnimation();
    if (_new)
        _new->CleanUpAfterAnimation();
}

void SwipeTransition::Describe(engine::TypeDescription<SwipeTransition>& type)
{
    type.Extends<AScreenTransition>();
    type.Field("Direction", &SwipeTransition::Direction);
    type.Field("Ease", &SwipeTransition::Ease);
    type.Field("Duration", &SwipeTransition::Duration);
}

} // namespace vexa
