#pragma once

#include "engine/base/Signal.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/object/SceneObject.h"

namespace pellmore
{

/// Which clip is played when the component is enabled. The "once" modes do it only the first time; later the clip goes
/// on where it was.
enum class AutoPlayIndex
{
    Random,
    RandomOnce,
    Index,
    IndexOnce,
    None
};

/// Where a clip begins.
enum class StartTime
{
    Random,
    RandomOnce,
    FromStart,
    FromStartOnce
};

/// Plays clips on its object, one of several at random if wanted. It pauses while it is disabled.
class AnimationBasic : public engine::Component
{
public:
    std::vector<engine::Ref<engine::AnimationClip>> Animations;
    /// Begins anew at the end of a clip that does not loop.
    bool OnComepleteAnimationDefault = false;
    engine::WrapMode WrapMode = engine::WrapMode::Default;
    AutoPlayIndex AutoPlayIntex = AutoPlayIndex::None;
    int StartIndex = 0;
    StartTime StartTimeMode = StartTime::FromStartOnce;

    /// A clip came to its end.
    engine::Event<AnimationBasic&> SIGNAL_ANIMATION_COMPLETED;

    /// The clip that plays already is only set to its start time, unless it is forced.
    void PlayOnIndex(int index, bool forcePlay = false);
    void PlayAnimation(const engine::Ref<engine::AnimationClip>& clip, bool forcePlay = false);
    /// Ends the clip in its last moment, or in its first one when it would begin anew.
    void StopCurrentAnimation();
    void PauseCurrentAnimation();
    void ContinueCurrentAnimation();
    /// Lets the "once" modes work once more.
    void ResetOnceSetttings() { _playedOnce = _startedOnce = false; }

    static void Describe(engine::TypeDescription<AnimationBasic>& type);

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnLateFrame() override;
    void OnDisabled() override { PauseCurrentAnimation(); }
    void OnDestroyed() override { engine::Destroy(_player.Get()); }

    void PlayOnIndexByType();
    void SetStartTime();
    void EndAnimation();
    void PlayStartIndex() { PlayOnIndex(StartIndex); }
    void PlayStartIndexForce() { PlayOnIndex(StartIndex, true); }

    engine::Ref<engine::ClipPlayer> _player;
    /// The one that is on its way.
    engine::Ref<engine::AnimationClip> _clip;
    bool _stops = false;
    bool _playedOnce = false;
    bool _startedOnce = false;
};

} // namespace pellmore
