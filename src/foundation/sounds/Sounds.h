#pragma once

#include <string_view>

namespace vexa::Sounds
{

/// Plays the next step of a scale. Once the group has come to its last sound it stays on it, until it was silent for a
/// while. Groups in random order have no steps: they stay silent.
void PlaySequenceWithLastRepeatingVariation(std::string_view soundGroup);

} // namespace vexa::Sounds
