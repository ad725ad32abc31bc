#pragma once

#include "ui/settings/SoundSettings.h"
#include "view/controls/Toggles.h"

namespace engine
{
class Button;
}

namespace skarn
{

/// Makes the sounds follow the player's settings from the start of its scene on.
class SyncAudioSettings : public engine::Component
{
private:
    void OnStarted() override { SoundSettings::UpdateAudioSettings(); }
};

/// The button beside it switches one kind of sound off and on.
class ToggleSoundButton : public engine::Component
{
public:
    /// On while one hears it.
    engine::Ref<vexa::AToggleableBehaviour> SoundToggle;
    MuteOptions MuteOption = MuteOptions::MuteAll;

    static void Describe(engine::TypeDescription<ToggleSoundButton>& type);

private:
    void OnEnabled() override;
    void OnDisabled() override { _listening.Clear(); }
    void OnClick() { SoundSettings::SetMuted(MuteOption, !SoundSettings::IsMuted(MuteOption)); }
    void ShowAll();
    void ShowOwn() { SoundToggle->SetState(!SoundSettings::IsMuted(MuteOption)); }

    engine::Connections _listening;
};

} // namespace skarn
