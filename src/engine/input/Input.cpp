#include "engine/input/Input.h"

#include "engine/app/FrameLoop.h"
#include "engine/base/Clock.h"
#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/MeshCollider.h"
#include "engine/input/Gestures.h"
#include "engine/input/Taps.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointers.h"

#include <algorithm>
#include <cmath>
#include <ranges>
#include <utility>

namespace engine
{
namespace
{

/// Fingers have numbers from 0 on.
constexpr int SecondaryPointer = -1;

/// The nearest thing of the world that the player sees there, or null.
SceneObject* WorldObjectAt(glm::vec2 position)
{
    std::vector<Camera*> cameras = Graphics::Get().Cameras();
    for (const Camera* camera : cameras | std::views::reverse)
        if (!camera->Target && camera->PixelRect().Contains(position))
            if (const auto hit = RayCast(camera->ScreenToRay(position), camera->FarPlane, camera->Layers))
                return hit->Object.Get();
    return nullptr;
}

/// Things of the interface keep a finger from the map's gestures, and things of the world don't, unless the capture
/// handler knows better.
bool IsKeptFromMap(glm::vec2 position)
{
    const Gestures& gestures = Gestures::Get();
    if (const Graphic* graphic = Pointers::Get().GraphicAt(position))
        return gestures.Captures(graphic->GetSceneObject(), true);
    SceneObject* object = gestures.AsksAboutObjects() ? WorldObjectAt(position) : nullptr;
    return object && gestures.Captures(*object, false);
}

} // namespace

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
    Arrived.DispatchGuarded("Input");
}

void Input::ForgetLifted()
{
    const auto isGone = [](const Touch& touch)
    { return touch.Phase == TouchPhase::Lifted || touch.Phase == TouchPhase::Cancelled; };
    std::erase_if(_touches, isGone);
}

void Input::TouchDown(int id, glm::vec2 position)
{
    Report([=, this] { HearDown(id, position); });
}

void Input::TouchMoved(int id, glm::vec2 position)
{
    Report([=, this] { HearMove(id, position); });
}

void Input::TouchLifted(int id, glm::vec2 position)
{
    Report([=, this] { HearLift(id, position, TouchPhase::Lifted); });
}

void Input::CancelTouches()
{
    Report([this] { HearCancel(); });
}

void Input::HearDown(int id, glm::vec2 position)
{
    Taps::Get().Add(position);
    ForgetLifted();
    // A finger that was never reported as lifted cannot come down again: the old one is gone.
    std::erase_if(_touches, [&](const Touch& touch) { return touch.Id == id; });
    const Touch touch{id, TouchPhase::Down, position, position};
    _touches.push_back(touch);

    const bool kept = IsKeptFromMap(position);
    Pointers::Get().Down(id, position);
    if (!kept)
        Gestures::Get().TouchDown(touch);
}

void Input::HearMove(int id, glm::vec2 position)
{
    const auto at = std::ranges::find(_touches, id, &Touch::Id);
    if (at == _touches.end() || at->Position == position)
        return;
    at->Position = position;
    if (at->Phase == TouchPhase::Still)
        at->Phase = TouchPhase::Moved;
    Gestures::Get().TouchMoved(*at);
    Pointers::Get().Move(id, position);
}

void Input::HearLift(int id, glm::vec2 position, TouchPhase phase)
{
    ForgetLifted();
    const auto at = std::ranges::find(_touches, id, &Touch::Id);
    if (at == _touches.end())
        return;
    at->Position = position;
    at->Phase = phase;
    const Touch lifted = *at;
    if (phase == TouchPhase::Lifted)
        Pointers::Get().Up(id, position);
    else
        Pointers::Get().Cancel(id);
    Gestures::Get().TouchLifted(lifted);
}

void Input::HearCancel()
{
    const std::vector<Touch> touches = _touches;
    for (const Touch& touch : touches)
        HearLift(touch.Id, touch.Position, TouchPhase::Cancelled);
}

void Input::Wheel(glm::vec2 position, float steps)
{
    Report([=, this] { HearWheel(position, steps); });
}

void Input::HearWheel(glm::vec2 position, float steps)
{
    if (Pointers::Get().Wheel(position, {0, steps}))
        return;
    _wheelPosition = position;
    _wheelLeft += steps;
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

void Input::SecondaryDown(glm::vec2 position)
{
    Report([=, this] { HearSecondary(position, true, false); });
}

void Input::SecondaryMoved(glm::vec2 position)
{
    Report([=, this] { HearSecondary(position, false, false); });
}

void Input::SecondaryLifted(glm::vec2 position)
{
    Report([=, this] { HearSecondary(position, false, true); });
}

void Input::HearSecondary(glm::vec2 position, bool first, bool last)
{
    if (first)
    {
        if (!Pointers::Get().Down(SecondaryPointer, position, PointerButton::Secondary))
            _secondary = position;
        return;
    }
    if (last)
        Pointers::Get().Up(SecondaryPointer, position);
    else
        Pointers::Get().Move(SecondaryPointer, position);
    if (_secondary)
        Gestures::Get().TurnAndTilt(position, position - *_secondary, last);
    _secondary = last || !_secondary ? std::nullopt : std::optional(position);
}

void Input::Take(Key key)
{
    std::erase_if(_keys, [&](const KeyChange& change) { return change.Which == key; });
    _taken.push_back(key);
}

void Input::KeyDown(Key key)
{
    Report([=, this] { HearKey({key, true}); });
}

void Input::KeyUp(Key key)
{
    Report([=, this] { HearKey({key, false}); });
}

void Input::HearKey(KeyChange change)
{
    const bool taken = std::erase(_taken, change.Which) > 0;
    if (change.Down)
        _typed.push_back({change.Which, {}});
    if (change.Down || !taken)
        _keys.push_back(change);
}

void Input::Type(std::string text)
{
    Report([this, text = std::move(text)] { _typed.push_back({std::nullopt, text}); });
}

} // namespace engine
