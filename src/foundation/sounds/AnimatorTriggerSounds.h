#pragma once

#include "engine/base/Described.h"
#include "engine/object/Component.h"

#include <vector>

namespace vexa
{

/// Sounds that an object's animations call at their moments, by their place in the list or by name.
class AnimatorTriggerSounds : public engine::Component
{
public:
    struct SoundPreset
    {
        std::string GroupName;
        /// Empty: the group chooses.
        std::string VariationName;
        float Volume = 1;
        /// Otherwise the pitch is the group's own.
        bool OverridePitch = false;
        float Pitch = 1;

        static void Describe(engine::TypeDescription<SoundPreset>& type);
    };

    std::vector<SoundPreset> Sounds;

    void PlaySound(int index);
    void PlaySound(const SoundPreset& preset);
    void PlaySpecificSound(std::string groupName);

    static void Describe(engine::TypeDescription<AnimatorTriggerSounds>& type);
};

} // namespace vexa
