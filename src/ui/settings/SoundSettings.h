#pragma once

#include "engine/base/Signal.h"

namespace skarn
{

enum class MuteOptions
{
    MuteAll,
    MuteMusic,
    MuteEffects
};

/// What the player does not want to hear. Kept across runs.
class SoundSettings
{
public:
    static bool GetMuteAll() { return IsMuted(MuteOptions::MuteAll); }
    static bool GetMuteMusic() { return IsMuted(MuteOptions::MuteMusic); }
    static bool GetMuteEffects() { return IsMuted(MuteOptions::MuteEffects); }
    static bool IsMuted(MuteOptions option);

    static void SetMuteAll(bool mute) { SetMuted(MuteOptions::MuteAll, mute); }
    static void SetMuteMusic(bool mute) { SetMuted(MuteOptions::MuteMusic, mute); }
    static void SetMuteEffects(bool mute) { SetMuted(MuteOptions::MuteEffects, mute); }
    static void SetMuted(MuteOptions option, bool mute);

    /// Makes the sounds follow the settings.
    static void UpdateAudioSettings();

    static engine::Event<>& OnMuteAllChanged() { return OnChanged(MuteOptions::MuteAll); }
    static engine::Event<>& OnMuteMusicChanged() { return OnChanged(MuteOptions::MuteMusic); }
    static engine::Event<>& OnMuteEffectsChanged() { return OnChanged(MuteOptions::MuteEffects); }
    static engine::Event<>& OnChanged(MuteOptions option);

private:
    static void Apply(MuteOptions option);
};

} // namespace skarn
