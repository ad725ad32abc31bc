#pragma once

#include <cstddef>
#include <string>
#include <vector>

namespace engine
{

enum class SoundOrder
{
    Random,
    /// One after the other, from the first.
    TopToBottom
};

/// Sounds that stand for the same thing, of which one is played at a time.
struct SoundGroup
{
    struct Variation
    {
        /// The file's name without its ending.
        std::string Name;
        /// How often it comes up, compared to the others; only at random.
        float Weight = 1;
    };

    std::string Name;
    std::vector<Variation> Variations;
    SoundOrder Order = SoundOrder::Random;
    float Volume = 1;
    std::string Bus;

    /// From top to bottom: how many are left, the next one included. Counts anew after the last one, and when the group
    /// was silent for a second.
    std::size_t Left = 0;
    /// The one that comes next from top to bottom.
    const std::string& NextVariation() const { return Variations[Variations.size() - Left].Name; }
};

} // namespace engine
