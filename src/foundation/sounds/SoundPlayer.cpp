#include "foundation/sounds/SoundPlayer.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{

engine::SoundHandle SoundPlayer::PlaySound()
{
    const bool specific = VariationType == SoundVariationType::PlaySpecific;
    return engine::Audio::Get().Play(GroupName, Volume, Pitch, Delay,
                                     specific ? std::string_view(VariationName) : std::string_view());
}

void SoundPlayer::Describe(engine::TypeDescription<SoundPlayer>& type)
{
    type.Field("GroupName", &SoundPlayer::GroupName);
    type.Field("VariationType", &SoundPlayer::VariationType);
    type.Field("VariationName", &SoundPlayer::VariationName);
    type.Field("Volume", &SoundPlayer::Volume);
    type.Field("Pitch", &SoundPlayer::Pitch);
    type.Field("Delay", &SoundPlayer::Delay);
    type.Method("PlaySoundAndForget", &SoundPlayer::PlaySoundAndForget);
    type.Method("PlaySound", &SoundPlayer::PlaySound);
}

} // namespace vexa
