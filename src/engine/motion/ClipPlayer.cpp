/*
 * Plays one clip at a time by turning elapsed time into a moment of the clip. The Play overloads
 * and SetTime only set `_time` and mark it fresh; Animate does the showing through a ClipBinding,
 * which it makes when first needed. The moment is shown before the events are called, so an event
 * finds the clip's fields already written.
 */
#include "engine/motion/ClipPlayer.h"

#include "engine/base/Clock.h"
#include "engine/describe/TypeDescription.h"
#include "engine/motion/ClipBinding.h"

#include <algorithm>
#include <cmath>

namespace engine
{

ClipPlayer::~ClipPlayer() = default;

void ClipPlayer::OnCreated()
{
    if (PlaysAtStart && !_clip && !Clips.empty())
        Play(Clips.front());
}

bool ClipPlayer::Play(std::string_view name)
{
    const auto clip = std::ranges::find_if(Clips, [&](const auto& each) { return each && each->Name() == name; });
    if (clip == Clips.end())
        return false;
    Play(*clip);
    return true;
}

void ClipPlayer::Play(const Ref<AnimationClip>& clip)
{
    // A clip that still plays keeps its binding and just starts over; after Stop it gets a new
    // one.
    if (_clip != clip)
        _binding = nullptr;
    _clip = clip;
    _time = 0;
    _fresh = true;
}

void ClipPlayer::SetTime(float seconds)
{
    _time = std::max(0.0f, seconds);
    _fresh = true;
}

float ClipPlayer::NormalizedTime() const
{
    const float length = _clip ? _clip->Duration(Model.Get()) : 0;
    return length > 0 ? static_cast<float>(_time / length) : 0;
}

void ClipPlayer::SetNormalizedTime(float share)
{
    SetTime(_clip ? share * _clip->Duration(Model.Get()) : 0);
}

void ClipPlayer::Animate(float seconds)
{
    if (!_clip)
        return;
    if (!_binding)
        _binding = std::make_shared<ClipBinding>(*_clip, GetSceneObject(), Model.Get());
    const std::shared_ptr<ClipBinding> binding = _binding;

    const double length = binding->Length();
    const bool repeats = WrapMode != engine::WrapMode::Default && length > 0;
    // With the clock `seconds` plays no part.
    const double now =
        FollowsClock ? Clock::Get().ScaledTime() * _speed : _time + static_cast<double>(seconds) * _speed;
    double before = _time;
    if (std::exchange(_fresh, false))
    {
        // This step shows the moment that was set and adds no time to it. Events lie after
        // `before`, so -1 lets one at 0 be called.
        binding->Begin();
        if (FollowsClock)
            before = _time = now;
        // It begins with the moment where it was set to, and with what happens at that moment.
        else if (_time <= 0)
            before = -1;
    }
    else
        _time = now;

    double shown = repeats ? std::fmod(_time, length) : std::min(_time, length);
    // With length 2 and time 2.5 the remainder is 0.5, and the way back shows 1.5.
    if (WrapMode == engine::WrapMode::PingPong && repeats && std::fmod(_time, 2 * length) >= length)
        shown = length - shown;
    // Copied, and stopped before the events: one of them may call Play or SetTime, and what it
    // starts must last.
    const double until = _time;
    if (!repeats && _time >= length)
        Stop();
    binding->Show(static_cast<float>(shown));
    binding->CallEvents(before, until, repeats ? (WrapMode == engine::WrapMode::PingPong ? 2 : 1) * length : 0);
}

void ClipPlayer::Describe(TypeDescription<ClipPlayer>& type)
{
    type.Extends<AAnimated>();
    type.Field("Clips", &ClipPlayer::Clips);
    type.Field("WrapMode", &ClipPlayer::WrapMode);
    type.Field("PlaysAtStart", &ClipPlayer::PlaysAtStart);
    type.Field("FollowsClock", &ClipPlayer::FollowsClock);
    type.Property("Speed", &ClipPlayer::Speed, &ClipPlayer::SetSpeed);
    type.Method("Play", &ClipPlayer::PlayByName);
    type.Method("Stop", &ClipPlayer::Stop);
}

} // namespace engine
