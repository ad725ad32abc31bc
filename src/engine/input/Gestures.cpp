#include "engine/input/Gestures.h"

#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/base/Screen.h"

#include <algorithm>

namespace engine
{

Gestures& Gestures::Get()
{
    return Context::Get<Gestures>();
}

void Gestures::Reset()
{
    _gestures.clear();
    _together.clear();
    _capture = nullptr;
    _touches.clear();
}

void Gestures::Add(Gesture& gesture)
{
    _gestures.emplace_back(&gesture);
}

void Gestures::AllowTogether(Gesture& a, Gesture& b)
{
    _together.emplace_back(&a, &b);
}

bool Gestures::Captures(SceneObject& object, bool takesTouches) const
{
    std::optional<bool> answer;
    if (_capture)
        Guard("Asking whether an object keeps a touch", [&] { answer = _capture(object); });
    return answer.value_or(takesTouches);
}

/// Gestures may be added, reset and destroyed while they are told.
template <class Each>
void Gestures::ForEach(Each each)
{
    const std::vector<Ref<Gesture>> gestures = _gestures;
    for (const Ref<Gesture>& gesture : gestures)
        if (gesture && std::ranges::find(_gestures, gesture) != _gestures.end())
            each(*gesture);
    std::erase_if(_gestures, [](const Ref<Gesture>& gesture) { return !gesture; });
}

std::vector<Touch> Gestures::FingersOf(const Gesture& gesture) const
{
    std::vector<Touch> fingers;
    for (const Touch& touch : _touches)
        if (std::ranges::find(gesture._fingers, touch.Id) != gesture._fingers.end())
            fingers.push_back(touch);
    return fingers;
}

void Gestures::TouchDown(const Touch& touch)
{
    Update();
    _touches.push_back(touch);
    ForEach(
        [&](Gesture& gesture)
        {
            if (gesture.IsTap() && _touches.size() > 1)
                gesture._state = GestureState::Failed;
            // A pan that has its finger keeps to it; whatever still waits starts afresh with all of them.
            if (!gesture.IsActive() || gesture._fingers.size() < gesture.MaximumTouches)
                Rebase(gesture);
        });
}

void Gestures::TouchMoved(const Touch& touch)
{
    const auto at = std::ranges::find(_touches, touch.Id, &Touch::Id);
    if (at != _touches.end())
        *at = touch;
}

void Gestures::TouchLifted(const Touch& touch)
{
    const auto at = std::ranges::find(_touches, touch.Id, &Touch::Id);
    if (at == _touches.end())
        return;
    *at = touch;
    Update();
    const bool lifted = touch.Phase == TouchPhase::Lifted;
    ForEach(
        [&](Gesture& gesture)
        {
            const auto finger = std::ranges::find(gesture._fingers, touch.Id);
            if (finger == gesture._fingers.end())
                return;
            if (gesture.IsTap() && gesture._state == GestureState::Waiting)
                Tell(gesture, lifted ? GestureState::Ended : GestureState::Failed);
            else if (gesture.IsActive() && gesture._fingers.size() <= gesture.MinimumTouches)
                Tell(gesture, lifted ? GestureState::Ended : GestureState::Failed);
        });
    std::erase_if(_touches, [&](const Touch& each) { return each.Id == touch.Id; });
    ForEach(
        [&](Gesture& gesture)
        {
            if (_touches.empty())
            {
                gesture._state = GestureState::Waiting;
                gesture._fingers.clear();
            }
            else if (!gesture.IsActive() || std::ranges::find(gesture._fingers, touch.Id) != gesture._fingers.end())
                Rebase(gesture);
        });
}

void Gestures::Rebase(Gesture& gesture)
{
    gesture._fingers.clear();
    const bool fits =
        _touches.size() >= gesture.MinimumTouches && (gesture.IsActive() || _touches.size() <= gesture.MaximumTouches);
    if (!fits)
        return;
    for (const Touch& touch : _touches)
        if (gesture._fingers.size() < gesture.MaximumTouches)
            gesture._fingers.push_back(touch.Id);
    if (gesture._state == GestureState::Ended)
        gesture._state = GestureState::Waiting;
    gesture.Rebase(FingersOf(gesture));
}

void Gestures::Update()
{
    if (!_touches.empty())
        ForEach([&](Gesture& gesture) { UpdateOne(gesture); });
}

void Gestures::UpdateOne(Gesture& gesture)
{
    if (gesture._fingers.empty() || gesture._state == GestureState::Failed)
        return;
    const std::vector<Touch> fingers = FingersOf(gesture);
    const float threshold = gesture.Threshold * Screen::Get().Density();
    const bool moved = gesture.Step(fingers, threshold);
    if (gesture.IsTap())
    {
        if (!moved)
            gesture._state = GestureState::Failed;
    }
    else if (gesture.IsActive())
    {
        if (moved)
            Tell(gesture, GestureState::Executing);
    }
    else if (moved && MayBegin(gesture))
    {
        gesture.SkipThreshold(fingers, threshold);
        const Ref<Gesture> alive = &gesture;
        Tell(gesture, GestureState::Begun);
        if (alive && gesture.IsActive() && gesture.Step(fingers, threshold))
            Tell(gesture, GestureState::Executing);
    }
}

bool Gestures::MayRunTogether(const Gesture& a, const Gesture& b) const
{
    return std::ranges::any_of(
        _together, [&](const auto& pair)
        { return (pair.first == &a && pair.second == &b) || (pair.first == &b && pair.second == &a); });
}

/// Ends what has to give way.
bool Gestures::MayBegin(Gesture& gesture)
{
    std::vector<Ref<Gesture>> givingWay;
    for (const Ref<Gesture>& other : _gestures)
    {
        if (!other || other == &gesture || !other->IsActive() || MayRunTogether(gesture, *other))
            continue;
        if (other->_fingers.size() >= gesture._fingers.size())
            return false;
        givingWay.push_back(other);
    }
    for (const Ref<Gesture>& other : givingWay)
        if (other)
            Tell(*other, GestureState::Ended);
    for (const Ref<Gesture>& other : _gestures)
        if (other && other->IsTap())
            other->_state = GestureState::Failed;
    return true;
}

void Gestures::Tell(Gesture& gesture, GestureState state)
{
    gesture._state = state;
    gesture.StateChanged.DispatchGuarded("Gesture", gesture);
}

void Gestures::TellWithoutFingers(Gesture& gesture, glm::vec2 position, bool last)
{
    const Ref<Gesture> alive = &gesture;
    gesture._focus = position;
    if (gesture._state == GestureState::Waiting)
        Tell(gesture, GestureState::Begun);
    if (alive)
        Tell(gesture, GestureState::Executing);
    if (alive && last)
        Tell(gesture, GestureState::Ended);
    if (alive && last)
        gesture._state = GestureState::Waiting;
}

void Gestures::Pinch(glm::vec2 position, float factor)
{
    if (!_touches.empty())
        return;
    ForEach(
        [&](Gesture& gesture)
        {
            if (auto* scale = dynamic_cast<ScaleGesture*>(&gesture))
            {
                scale->_factor = factor;
                scale->_factorXY = glm::vec2(factor);
                TellWithoutFingers(gesture, position, true);
            }
        });
}

void Gestures::TurnAndTilt(glm::vec2 position, glm::vec2 delta, bool last)
{
    if (!_touches.empty())
        return;
    // The whole width of the screen turns the map half round.
    const float degrees = delta.x * 180 / Screen::Get().Width();
    ForEach(
        [&](Gesture& gesture)
        {
            if (auto* rotate = dynamic_cast<RotateGesture*>(&gesture))
            {
                rotate->_degrees = degrees;
                TellWithoutFingers(gesture, position, last);
            }
            else if (auto* pan = dynamic_cast<PanGesture*>(&gesture); pan && pan->MinimumTouches > 1)
            {
                pan->_delta = {0, delta.y};
                TellWithoutFingers(gesture, position, last);
            }
        });
}

} // namespace engine
