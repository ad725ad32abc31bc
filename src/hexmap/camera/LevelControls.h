#pragma once

#include "engine/base/Described.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Gesture.h"
#include "engine/object/Component.h"

namespace vexa
{

/// The player's fingers on the map, as gestures. Points and steps are pixels, y upwards.
class LevelControls : public engine::Component
{
public:
    engine::Event<float, float> OnPanGesture;
    /// How many fingers are still down.
    engine::Event<int> OnPanEndedGesture;
    engine::Event<float, float> OnPanRotateGesture;
    engine::Event<float, float> OnTapGesture;
    engine::Event<float, float> OnScaleXYGesture;
    /// Above 1 when the fingers move apart.
    engine::Event<float> OnScaleGesture;
    /// Degrees.
    engine::Event<float> OnRotateGesture;

private:
    void OnStarted() override;
    void OnTap(engine::Gesture& gesture);
    void OnPan(engine::Gesture& gesture);
    void OnPanRotate(engine::Gesture& gesture);
    void OnScale(engine::Gesture& gesture);
    void OnRotate(engine::Gesture& gesture);

    engine::TapGesture _tapGesture;
    engine::PanGesture _panGesture;
    engine::PanGesture _panRotateGesture;
    engine::ScaleGesture _scaleGesture;
    engine::RotateGesture _rotateGesture;
};

/// Hands a tap to the thing on the map that it meets. Beside LevelControls.
class TapControlRaycaster : public engine::Component
{
public:
    engine::Ref<engine::Camera> Camera;
    static void Describe(engine::TypeDescription<TapControlRaycaster>& type);

private:
    void OnCreated() override;
    void OnTap(float x, float y);
};

} // namespace vexa
