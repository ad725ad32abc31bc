#include "engine/audio/MusicPlayer.h"

#include "engine/audio/Audio.h"
#include "engine/describe/TypeDescription.h"

namespace engine
{

void MusicPlayer::Describe(TypeDescription<MusicPlayer>& type)
{
    type.Field("GroupName", &MusicPlayer::GroupName);
    type.Field("FadeSeconds", &MusicPlayer::FadeSeconds);
    type.Field("Repeat", &MusicPlayer::Repeat);
}

void MusicPlayer::OnEnabled()
{
    if (GroupName.empty())
        Audio::Get().StopMusic(FadeSeconds);
    else
        Audio::Get().PlayMusic(GroupName, FadeSeconds, Repeat);
}

} // namespace engine
