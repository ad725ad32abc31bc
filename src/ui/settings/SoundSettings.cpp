#include "ui/settings/SoundSettings.h"

#include "engine/audio/Audio.h"
#include "engine/base/Context.h"
#include "progress/GlobalData.h"

#include <array>

namespace skarn
{
namespace
{

bool& Setting(MuteOptions option)
{
    AppDataSO& data = GlobalData::ApplicationData();
    switch (option)
    {
    case MuteOptions::MuteMusic:
        return data.MuteMusic;
    case MuteOptions::MuteEffects:
        return data.MuteEffects;
    default:
        return data.MuteAll;
    }
}

struct ChangeEvents
{
    std::array<engine::Event<>, 3> Events;
};

} // namespace

bool SoundSettings::IsMuted(MuteOptions option)
{
    return Setting(option);
}

void SoundSettings::SetMuted(MuteOptions option, bool mute)
{
    Setting(option) = mute;
    GlobalData::ApplicationDS().SetDirty(vexa::DirtyFlag::OnApplicationPause);
    Apply(option);
    OnChanged(option).Dispatch();
}

void SoundSettings::Apply(MuteOptions option)
{
    engine::Audio& audio = engine::Audio::Get();
    const bool mute = Setting(option);
    switch (option)
    {
    case MuteOptions::MuteAll:
        return audio.SetMuted(mute);
    case MuteOptions::MuteMusic:
        return audio.SetMusicMuted(mute);
    case MuteOptions::MuteEffects:
        for (const std::string& bus : audio.Buses())
            audio.SetBusMuted(bus, mute);
    }
}

void SoundSettings::UpdateAudioSettings()
{
    for (const MuteOptions option : {MuteOptions::MuteAll, MuteOptions::MuteMusic, MuteOptions::MuteEffects})
        Apply(option);
}

engine::Event<>& SoundSettings::OnChanged(MuteOptions option)
{
    return engine::Context::Get<ChangeEvents>().Events[static_cast<std::size_t>(option)];
}

} // namespace skarn
