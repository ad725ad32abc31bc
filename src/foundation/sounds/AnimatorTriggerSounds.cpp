#include "foundation/sounds/AnimatorTriggerSounds.h"

#include "engine/audio/Audio.h"
#include "engine/base/Log.h"
#include "engine/describe/TypeDescription.h"

namespace vexa
{

void AnimatorTriggerSounds::PlaySound(int index)
{
    if (index >= 0 && static_cast<std::size_t>(index) < Sounds.size())
        PlaySound(Sounds[static_cast<std::size_t>(index)]);
    else
        engine::LogError("[AnimatorTriggerSounds] Index out of bounds ({})", Name());
}

void AnimatorTriggerSounds::PlaySound(const SoundPreset& preset)
{
    const bool named = preset.VariationName.find_first_not_of(" \t\r\n") != std::string::npos;
    engine::Audio::Get().Play(preset.GroupName, preset.Volume,
                              preset.OverridePitch ? std::optional(preset.Pitch) : std::nullopt, 0,
                              named ? std::string_view(preset.VariationName) : std::string_view());
}

void AnimatorTriggerSounds::PlaySpecificSound(std::string groupName)
{
    engine::Audio::Get().Play(groupName);
}

void AnimatorTriggerSounds::SoundPreset::Describe(engine::TypeDescription<SoundPreset>& type)
{
    type.Field("GroupName", &SoundPreset::GroupName);
    type.Field("VariationName", &SoundPreset::VariationName);
    type.Field("Volume", &SoundPreset::Volume);
    type.Field("OverridePitch", &SoundPreset::OverridePitch);
    type.Field("Pitch", &SoundPreset::Pitch);
}

void AnimatorTriggerSounds::Describe(engine::TypeDescription<AnimatorTriggerSounds>& type)
{
    type.Field("Sounds", &AnimatorTriggerSounds::Sounds);
    type.Method("PlaySound", static_cast<void (AnimatorTriggerSounds::*)(int)>(&AnimatorTriggerSounds::PlaySound));
    type.Method("PlaySpecificSound", &AnimatorTriggerSounds::PlaySpecificSound);
}

} // namespace vexa
