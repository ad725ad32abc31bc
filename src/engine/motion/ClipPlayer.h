#pragma once

#include "engine/motion/AAnimated.h"
#include "engine/motion/AnimationClip.h"

#include <memory>

namespace engine
{

class ClipBinding;

enum class WrapMode
{
    /// Plays once and holds the last moment.
    Default,
    Loop,
    PingPong
};

/// Plays clips on its object and all below it, one at a time, without a state machine.
class ClipPlayer : public AAnimated
{
public:
    ~ClipPlayer() override;

    std::vector<Ref<AnimationClip>> Clips;
    engine::WrapMode WrapMode = engine::WrapMode::Default;
    /// Plays the first clip as soon as it is enabled for the first time.
    bool PlaysAtStart = true;
    /// Shows the moment that the game's clock says, so that the same clip moves alike on two screens.
    bool FollowsClock = false;

    /// Plays a clip from its start, by its name the one among `Clips`; false when there is none.
    bool Play(std::string_view clip);
    void Play(const Ref<AnimationClip>& clip);
    /// Ends it where it is.
    void Stop() { _clip = nullptr; }

    /// The one that plays; null when it has ended.
    const Ref<AnimationClip>& Current() const { return _clip; }
    bool IsPlaying() const { return static_cast<bool>(_clip); }
    /// In seconds, all rounds together.
    float Time() const { return static_cast<float>(_time); }
    void SetTime(float seconds);
    /// In lengths of the clip.
    float NormalizedTime() const;
    void SetNormalizedTime(float share);
    /// 0 stands still.
    float Speed() const { return _speed; }
    void SetSpeed(float speed) { _speed = speed > 0 ? speed : 0; }

    static void Describe(TypeDescription<ClipPlayer>& type);

private:
    void OnCreated() override;
    void Animate(float seconds) override;
    void PlayByName(const std::string& clip) { Play(clip); }

    Ref<AnimationClip> _clip;
    /// Held in a step: an event may play something else.
    std::shared_ptr<ClipBinding> _binding;
    double _time = 0;
    float _speed = 1;
    /// Nothing of the clip has been shown yet.
    bool _fresh = false;
};

} // namespace engine
