/*
 * Drives a ClipPlayer that it adds to its own object. Enabling restores the speed and then picks a
 * clip by the auto-play mode; calls from outside end in the same PlayAnimation. OnLateFrame
 * watches for the end of the clip, where EndAnimation restarts or forgets it and dispatches the
 * signal. The shared state is `_clip`, set while a clip is on its way and empty otherwise.
 */
#include "effects/decorations/AnimationBasic.h"

#include "engine/base/Random.h"
#include "engine/describe/TypeDescription.h"

#include <utility>

namespace pellmore
{

void AnimationBasic::OnCreated()
{
    _player = &GetSceneObject().AddComponent<engine::ClipPlayer>();
}

void AnimationBasic::OnEnabled()
{
    // Undoes the pause from OnDisabled. When a "once" mode has had its turn, the old clip simply
    // goes on from here.
    ContinueCurrentAnimation();
    PlayOnIndexByType();
}

void AnimationBasic::PlayOnIndexByType()
{
    const bool isOnce = AutoPlayIntex == AutoPlayIndex::RandomOnce || AutoPlayIntex == AutoPlayIndex::IndexOnce;
    // The exchange sets the flag and returns its old value: false at the first call, true later.
    // It stands behind `isOnce` so that other modes do not use the flag up.
    if (AutoPlayIntex == AutoPlayIndex::None || (isOnce && std::exchange(_playedOnce, true)))
        return;
    const bool isRandom = AutoPlayIntex == AutoPlayIndex::Random || AutoPlayIntex == AutoPlayIndex::RandomOnce;
    PlayOnIndex(isRandom ? engine::Random::Shared().Next(static_cast<std::int32_t>(Animations.size())) : StartIndex);
}

void AnimationBasic::PlayOnIndex(int index, bool forcePlay)
{
    // Also covers an empty list, where no index passes.
    if (index >= 0 && index < static_cast<int>(Animations.size()))
        PlayAnimation(Animations[static_cast<std::size_t>(index)], forcePlay);
}

void AnimationBasic::PlayAnimation(const engine::Ref<engine::AnimationClip>& clip, bool forcePlay)
{
    if (!_player || !clip)
        return;
    _stops = false;
    // A clip that has ended left `_clip` empty, so asking for it again does start it.
    if (_clip != clip || forcePlay)
    {
        _clip = clip;
        _player->WrapMode = WrapMode;
        _player->Play(clip);
    }
    SetStartTime();
}

void AnimationBasic::SetStartTime()
{
    const bool isOnce = StartTimeMode == StartTime::RandomOnce || StartTimeMode == StartTime::FromStartOnce;
    if (isOnce && std::exchange(_startedOnce, true))
        return;
    const bool isRandom = StartTimeMode == StartTime::Random || StartTimeMode == StartTime::RandomOnce;
    _player->SetNormalizedTime(isRandom ? static_cast<float>(engine::Random::Shared().NextDouble()) : 0);
}

void AnimationBasic::OnLateFrame()
{
    if (!_player || !_clip)
        return;
    // Stopped at its start it has shown that moment by now.
    if (_stops && OnComepleteAnimationDefault)
    {
        _player->Stop();
        _clip = nullptr;
        _stops = false;
    }
    else if (!_player->IsPlaying())
        EndAnimation();
}

void AnimationBasic::EndAnimation()
{
    // Emptied before the signal goes out: a listener may start another clip, and clearing it
    // afterwards would lose that one.
    const engine::Ref<engine::AnimationClip> clip = std::exchange(_clip, nullptr);
    if (OnComepleteAnimationDefault && !_stops)
    {
        _clip = clip;
        _player->Play(clip);
    }
    _stops = false;
    SIGNAL_ANIMATION_COMPLETED.Dispatch(*this);
}

void AnimationBasic::StopCurrentAnimation()
{
    if (!_player || !_clip)
        return;
    // Marks the clip and leaves the rest to OnLateFrame. At time 0 that stops the player there; at
    // time 1 EndAnimation follows once the player has run out.
    _stops = true;
    _player->WrapMode = engine::WrapMode::Default;
    _player->SetNormalizedTime(OnComepleteAnimationDefault ? 0 : 1);
}

void AnimationBasic::PauseCurrentAnimation()
{
    // Speed 0 keeps the clip and its place, which ContinueCurrentAnimation relies on.
    if (_player)
        _player->SetSpeed(0);
}

void AnimationBasic::ContinueCurrentAnimation()
{
    if (_player)
        _player->SetSpeed(1);
}

void AnimationBasic::Describe(engine::TypeDescription<AnimationBasic>& type)
{
    type.Field("Animations", &AnimationBasic::Animations);
    type.Field("OnComepleteAnimationDefault", &AnimationBasic::OnComepleteAnimationDefault);
    type.Field("WrapMode", &AnimationBasic::WrapMode);
    type.Field("AutoPlayIntex", &AnimationBasic::AutoPlayIntex);
    type.Field("StartIndex", &AnimationBasic::StartIndex);
    type.Field("StartTimeMode", &AnimationBasic::StartTimeMode);
    // The described name leads to PlayStartIndex, which takes no argument and uses StartIndex.
    type.Method("PlayOnIndex", &AnimationBasic::PlayStartIndex);
    type.Method("PlayOnIndexForce", &AnimationBasic::PlayStartIndexForce);
    type.Method("StopCurrentAnimation", &AnimationBasic::StopCurrentAnimation);
    type.Method("PauseCurrentAnimation", &AnimationBasic::PauseCurrentAnimation);
    type.Method("ContinueCurrentAnimation", &AnimationBasic::ContinueCurrentAnimation);
    type.Method("ResetOnceSetttings", &AnimationBasic::ResetOnceSetttings);
}

} // namespace pellmore
