#include "engine/input/Input.h"

#include "engine/app/FrameLoop.h"
#include "engine/base/Clock.h"
#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/input/Gestures.h"

#include <algorithm>
#include <cmath>

namespace engine
{

Input::Input()
{
    FrameLoop::Get().Add(FrameStep::Input, "Input", [this] { RunFrame(); });
}

Input::~Input() = default;

Input& Input::Get()
{
    return Context::Get<Input>();
}

bool Input::IsPressed(Key key) const
{
    return std::ranges::any_of(_keys, [&](const KeyChange& change) { return change.Which == key && change.Down; });
}

bool Input::IsReleased(Key key) const
{
    return std::ranges::any_of(_keys, [&](const KeyChange& change) { return change.Which == key && !change.Down; });
}

void Input::Report(std::function<void()> report)
{
    _reports.push_back(std::move(report));
}

void Input::RunFrame()
{
    _keys.clear();
    _typed.clear();
    ForgetLifted();
    for (Touch& touch : _touches)
        touch.Phase = TouchPhase::Still;

    std::vector<std::function<void()>> reports;
    reports.swap(_reports);
    for (const auto& report : reports)
        report();
    Gestures::Get().Update();
    Zoom();
}

void Input::ForgetLifted()
{
    std::erase_if(_touches, [](const Touch& touch)
                  { return touch.Phase == TouchPhase::Lifted || touch.Phase == TouchPhase::Cancelled; });
}

void Input::TellLayer(const Touch& touch)
{
    if (_layer)
        Guard("User interface, touch", [&] { _layer->OnTouch(touch); });
}

void Input::TouchDown(int id, glm::vec2 position)
{
    Report(
        [this, id, position]
        {
            ForgetLifted();
            // A finger that was never reported as lifted cannot come down again: the old one is gone.
            std::erase_if(_touches, [&](const Touch& touch) { return touch.Id == id; });
            const Touch touch{id, TouchPhase::Down, position, position};
            _touches.push_back(touch);

            ITouchLayer::Hit hit;
            if (_layer)
                Guard("User interface, touch", [&] { hit = _layer->FindAt(position); });
            const bool kept = hit.Object ? Gestures::Get().Captures(*hit.Object, hit.TakesTouches) : hit.TakesTouches;
            TellLayer(touch);
            if (!kept)
                Gestures::Get().TouchDown(touch);
        });
}

void Input::TouchMoved(int id, glm::vec2 position)
{
    Report(
        [this, id, position]
        {
            const auto at = std::ranges::find(_touches, id, &Touch::Id);
            if (at == _touches.end() || at->Position == position)
                return;
            at->Position = position;
            if (at->Phase == TouchPhase::Still)
                at->Phase = TouchPhase::Moved;
            Touch moved = *at;
            moved.Phase = TouchPhase::Moved;
            Gestures::Get().TouchMoved(moved);
            TellLayer(moved);
        });
}

void Input::TouchLifted(int id, glm::vec2 position)
{
    Report(
        [this, id, position]
        {
            ForgetLifted();
            const auto at = std::ranges::find(_touches, id, &Touch::Id);
            if (at == _touches.end())
                return;
            at->Position = position;
            at->Phase = TouchPhase::Lifted;
            const Touch lifted = *at;
            TellLayer(lifted);
            Gestures::Get().TouchLifted(lifted);
        });
}

void Input::CancelTouches()
{
    Report(
        [this]
        {
            ForgetLifted();
            for (Touch& touch : _touches)
                touch.Phase = TouchPhase::Cancelled;
            const std::vector<Touch> cancelled = _touches;
            for (const Touch& touch : cancelled)
            {
                TellLayer(touch);
                Gestures::Get().TouchLifted(touch);
            }
        });
}

void Input::Wheel(glm::vec2 position, float steps)
{
    Report(
        [this, position, steps]
        {
            bool taken = false;
            if (_layer)
                Guard("User interface, wheel", [&] { taken = _layer->OnWheel(position, steps); });
            if (taken)
                return;
            _wheelPosition = position;
            _wheelLeft += steps;
        });
}

/// Spreads the wheel's steps over a few frames: the map glides instead of jumping.
void Input::Zoom()
{
    if (_wheelLeft == 0)
        return;
    constexpr float factorOfAStep = 1.15f;
    constexpr float sharePerSecond = 15;
    constexpr float restThatIsTooSmallToSee = 0.02f;
    float now = _wheelLeft * (1 - std::exp(-sharePerSecond * Clock::Get().UnscaledDeltaTime()));
    if (std::abs(_wheelLeft - now) < restThatIsTooSmallToSee)
        now = _wheelLeft;
    _wheelLeft -= now;
    Gestures::Get().Pinch(_wheelPosition, std::pow(factorOfAStep, now));
}

void Input::SecondaryDrag(glm::vec2 position, glm::vec2 delta, bool last)
{
    Report([position, delta, last] { Gestures::Get().TurnAndTilt(position, delta, last); });
}

void Input::KeyDown(Key key)
{
    Report([this, key] { _keys.push_back({key, true}); });
}

void Input::KeyUp(Key key)
{
    Report([this, key] { _keys.push_back({key, false}); });
}

void Input::Type(std::string text)
{
    Report([this, text = std::move(text)] { _typed += text; });
}

} // namespace engine
