#pragma once

#include "engine/audio/Audio.h"
#include "engine/base/Described.h"
#include "engine/object/Component.h"

namespace vexa
{

enum class SoundVariationType
{
    PlaySpecific,
    PlayRandom
};

/// A sound that a designer sets up and content plays.
class SoundPlayer : public engine::Component
{
public:
    std::string GroupName;
    SoundVariationType VariationType = SoundVariationType::PlayRandom;
    /// Only when a specific one is played.
    std::string VariationName;
    float Volume = 1;
    float Pitch = 1;
    /// Seconds before it starts.
    float Delay = 0;

    void PlaySoundAndForget() { PlaySound(); }
    engine::SoundHandle PlaySound();

    static void Describe(engine::TypeDescription<SoundPlayer>& type);
};

} // namespace vexa
