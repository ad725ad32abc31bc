#pragma once

#include "engine/base/Signal.h"
#include "engine/input/Touch.h"

#include <span>
#include <vector>

namespace engine
{

enum class GestureState
{
    /// Nothing yet, or not far enough.
    Waiting,
    /// Recognised just now.
    Begun,
    /// A step of it, at most one a frame unless fingers come and go.
    Executing,
    Ended,
    /// It will not be recognised before all fingers have left, or it was broken off.
    Failed
};

/// Something that fingers do on the map. Set it up, listen to StateChanged and hand it to Gestures::Add; it is
/// recognised for as long as it lives.
class Gesture : public Object
{
public:
    /// How far fingers go before it counts, in inches.
    float Threshold;
    std::size_t MinimumTouches;
    std::size_t MaximumTouches;

    /// Heard for every step. The gesture's values are those of the step.
    Signal<Gesture&> StateChanged;

    GestureState State() const { return _state; }
    bool IsActive() const { return _state == GestureState::Begun || _state == GestureState::Executing; }
    /// The middle of its fingers, in pixels, y upwards.
    glm::vec2 FocusPoint() const { return _focus; }

protected:
    Gesture(float threshold, std::size_t minimumTouches, std::size_t maximumTouches)
        : Threshold(threshold), MinimumTouches(minimumTouches), MaximumTouches(maximumTouches)
    {
    }

    /// Takes the fingers as they are now for the start of the next step.
    virtual void Rebase(std::span<const Touch> touches) = 0;
    /// Compares with the last step. True when something is to be told: the way is far enough for a waiting gesture,
    /// or an active one has moved at all.
    virtual bool Step(std::span<const Touch> touches, float thresholdInPixels) = 0;
    /// Leaves out the way that it took to be recognised, so that the map doesn't jump, and nothing beyond it, so that
    /// the map stays under the fingers.
    virtual void SkipThreshold(std::span<const Touch> touches, float thresholdInPixels) {}

    glm::vec2 _focus{0};

private:
    friend class Gestures;

    virtual bool IsTap() const { return false; }

    GestureState _state = GestureState::Waiting;
    std::vector<int> _fingers;
};

/// One finger that comes down and is lifted where it was.
class TapGesture : public Gesture
{
public:
    TapGesture() : Gesture(0.2f, 1, 1) {}

private:
    void Rebase(std::span<const Touch> touches) override;
    bool Step(std::span<const Touch> touches, float thresholdInPixels) override;
    bool IsTap() const override { return true; }
};

/// Fingers that move together.
class PanGesture : public Gesture
{
public:
    PanGesture() : Gesture(0.2f, 1, 10) {}

    /// Pixels since the last step, y upwards.
    glm::vec2 Delta() const { return _delta; }

private:
    friend class Gestures;
    void Rebase(std::span<const Touch> touches) override;
    bool Step(std::span<const Touch> touches, float thresholdInPixels) override;
    void SkipThreshold(std::span<const Touch> touches, float thresholdInPixels) override;

    glm::vec2 _delta{0};
};

/// Fingers that move apart or together.
class ScaleGesture : public Gesture
{
public:
    ScaleGesture() : Gesture(0.06f, 2, 10) {}

    /// How much wider the fingers are than at the last step: 1 for no change, above 1 when they move apart.
    float Factor() const { return _factor; }
    glm::vec2 FactorXY() const { return _factorXY; }

private:
    friend class Gestures;
    void Rebase(std::span<const Touch> touches) override;
    bool Step(std::span<const Touch> touches, float thresholdInPixels) override;
    void SkipThreshold(std::span<const Touch> touches, float thresholdInPixels) override;

    float _factor = 1;
    glm::vec2 _factorXY{1};
    float _span = 0;
    glm::vec2 _spanXY{0};
};

/// Two fingers that turn about each other.
class RotateGesture : public Gesture
{
public:
    RotateGesture() : Gesture(0.06f, 2, 10) {}

    /// Since the last step; counterclockwise is positive.
    float Degrees() const { return _degrees; }

private:
    friend class Gestures;
    void Rebase(std::span<const Touch> touches) override;
    bool Step(std::span<const Touch> touches, float thresholdInPixels) override;
    void SkipThreshold(std::span<const Touch> touches, float thresholdInPixels) override;

    float _degrees = 0;
    float _angle = 0;
};

} // namespace engine
