#include "foundation/sounds/Sounds.h"

#include "engine/audio/Audio.h"
#include "engine/base/Log.h"

namespace vexa::Sounds
{

void PlaySequenceWithLastRepeatingVariation(std::string_view soundGroup)
{
    engine::Audio& audio = engine::Audio::Get();
    const engine::SoundGroup* group = audio.FindGroup(soundGroup);
    if (!group)
        return engine::LogWarning("There is no sound group \"{}\"", soundGroup);
    if (group->Order != engine::SoundOrder::TopToBottom || group->Variations.empty())
        return;
    const bool isLast = group->Left == 1;
    audio.Play(soundGroup, 1, {}, 0, isLast ? std::string_view(group->NextVariation()) : std::string_view());
}

} // namespace vexa::Sounds
