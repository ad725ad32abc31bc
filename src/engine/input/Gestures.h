#pragma once

#include "engine/base/Ref.h"
#include "engine/input/Gesture.h"

#include <functional>
#include <optional>
#include <string_view>
#include <utility>
#include <vector>

namespace engine
{

class SceneObject;

/// Recognises gestures among the touches that the user interface leaves to the map. One runs at a time, except for
/// pairs that may run together; a gesture of more fingers takes over from one of fewer, so that a second finger turns
/// a pan into a pinch.
class Gestures
{
public:
    static Gestures& Get();

    /// Forgets all gestures, what is going on, and the capture handler.
    void Reset();
    /// Gestures are told in the order of adding.
    void Add(Gesture& gesture);
    void AllowTogether(Gesture& a, Gesture& b);

    /// Asked for the object under a finger that comes down: true keeps the finger from the gestures, false lets it
    /// through, nothing leaves it to the rule that things of the user interface keep it and things of the world don't.
    void SetCaptureHandler(std::function<std::optional<bool>(SceneObject&)> handler) { _capture = std::move(handler); }
    bool AsksAboutObjects() const { return static_cast<bool>(_capture); }
    /// Does this object keep fingers from the gestures? `takesTouches` is the usual rule's answer.
    bool Captures(SceneObject& object, bool takesTouches) const;

    // Called by Input, in the order of events.

    void TouchDown(const Touch& touch);
    void TouchMoved(const Touch& touch);
    void TouchLifted(const Touch& touch);
    /// Tells the steps of the moves so far.
    void Update();
    /// A pinch without fingers: factor above 1 is wider.
    void Pinch(glm::vec2 position, float factor);
    /// A turn and a pan of two without fingers, of this many pixels since the last call; the last call ends it.
    void TurnAndTilt(glm::vec2 position, glm::vec2 delta, bool last);

private:
    void UpdateOne(Gesture& gesture);
    void Rebase(Gesture& gesture);
    bool MayBegin(Gesture& gesture);
    bool MayRunTogether(const Gesture& a, const Gesture& b) const;
    void Tell(Gesture& gesture, GestureState state);
    /// One step of a gesture that no fingers make.
    void TellWithoutFingers(Gesture& gesture, glm::vec2 position, bool last);
    std::vector<Touch> FingersOf(const Gesture& gesture) const;
    template <class Each>
    void ForEach(Each each);

    std::vector<Ref<Gesture>> _gestures;
    std::vector<std::pair<Ref<Gesture>, Ref<Gesture>>> _together;
    std::function<std::optional<bool>(SceneObject&)> _capture;
    /// Fingers that are the map's, oldest first.
    std::vector<Touch> _touches;
};

} // namespace engine
