#include "hexmap/camera/LevelControls.h"

#include "engine/describe/TypeDescription.h"
#include "engine/graphics/MeshCollider.h"
#include "engine/input/Gestures.h"
#include "engine/input/Input.h"
#include "hexmap/cells/ABaseCell.h"

namespace vexa
{

using engine::Gesture;
using engine::GestureState;

void LevelControls::OnStarted()
{
    _tapGesture.Threshold = 0.2f;
    _panGesture.Threshold = 0.06f;
    _panGesture.MaximumTouches = 1;
    _scaleGesture.Threshold = 0.06f;
    _rotateGesture.Threshold = 0.06f;
    _panRotateGesture.MinimumTouches = 2;

    _tapGesture.StateChanged.Add(this, &LevelControls::OnTap);
    _panGesture.StateChanged.Add(this, &LevelControls::OnPan);
    _scaleGesture.StateChanged.Add(this, &LevelControls::OnScale);
    _rotateGesture.StateChanged.Add(this, &LevelControls::OnRotate);
    _panRotateGesture.StateChanged.Add(this, &LevelControls::OnPanRotate);

    engine::Gestures& gestures = engine::Gestures::Get();
    gestures.Reset();
    for (Gesture* gesture : {static_cast<Gesture*>(&_tapGesture), static_cast<Gesture*>(&_panGesture),
                             static_cast<Gesture*>(&_scaleGesture), static_cast<Gesture*>(&_rotateGesture),
                             static_cast<Gesture*>(&_panRotateGesture)})
        gestures.Add(*gesture);
    gestures.AllowTogether(_panRotateGesture, _scaleGesture);
    gestures.AllowTogether(_panRotateGesture, _rotateGesture);
    gestures.AllowTogether(_scaleGesture, _rotateGesture);

    // Designers let fingers through, or keep them from the map, by the name of an object.
    gestures.SetCaptureHandler(
        [](engine::SceneObject& touched) -> std::optional<bool>
        {
            if (touched.Name().starts_with("PassThrough"))
                return false;
            if (touched.Name().starts_with("NoPass"))
                return true;
            return std::nullopt;
        });
}

void LevelControls::OnTap(Gesture& gesture)
{
    if (gesture.State() == GestureState::Ended)
        OnTapGesture.Dispatch(gesture.FocusPoint().x, gesture.FocusPoint().y);
}

void LevelControls::OnPan(Gesture& gesture)
{
    if (gesture.State() == GestureState::Executing)
        OnPanGesture.Dispatch(_panGesture.Delta().x, _panGesture.Delta().y);
    else if (gesture.State() == GestureState::Ended)
        OnPanEndedGesture.Dispatch(engine::Input::Get().TouchCount() - 1);
}

void LevelControls::OnPanRotate(Gesture& gesture)
{
    if (gesture.State() == GestureState::Executing)
        OnPanRotateGesture.Dispatch(_panRotateGesture.Delta().x, _panRotateGesture.Delta().y);
}

void LevelControls::OnScale(Gesture& gesture)
{
    if (gesture.State() != GestureState::Executing)
        return;
    OnScaleXYGesture.Dispatch(_scaleGesture.FactorXY().x, _scaleGesture.FactorXY().y);
    OnScaleGesture.Dispatch(_scaleGesture.Factor());
}

void LevelControls::OnRotate(Gesture& gesture)
{
    if (gesture.State() == GestureState::Executing)
        OnRotateGesture.Dispatch(_rotateGesture.Degrees());
}

// --- Taps ---

void TapControlRaycaster::OnCreated()
{
    if (auto* controls = GetSceneObject().GetComponent<LevelControls>())
        controls->OnTapGesture.Add(this, &TapControlRaycaster::OnTap);
}

void TapControlRaycaster::OnTap(float x, float y)
{
    const auto hit = Camera ? engine::RayCast(Camera->ScreenToRay({x, y})) : std::nullopt;
    auto* handler = hit && hit->Object ? hit->Object->GetComponent<ITapHandler>() : nullptr;
    if (handler)
        handler->OnTap({x, y}, *hit);
}

void TapControlRaycaster::Describe(engine::TypeDescription<TapControlRaycaster>& type)
{
    type.Field("Camera", &TapControlRaycaster::Camera);
}

} // namespace vexa
