/*
 * Looks up the SavingSettings asset in the content and a save id's word in it, and names the
 * asset's fields for the engine. Both lookups throw when they find nothing.
 */
#include "foundation/saving/SavingSettings.h"

#include "engine/content/Content.h"

#include <stdexcept>

namespace vexa
{

const SavingSettings& SavingSettings::Get()
{
    const auto* settings = engine::Content::Get().Find<SavingSettings>("SavingSettings");
    if (!settings)
        throw std::logic_error("The content has no SavingSettings");
    return *settings;
}

const std::string& SavingSettings::WordOf(const std::string& saveID) const
{
    const auto found = Words.find(saveID);
    if (found == Words.end())
        throw std::invalid_argument("SavingSettings has no word for \"" + saveID + "\"");
    // Refers into Words, so it lasts as long as that entry does.
    return found->second;
}

void SavingSettings::Describe(engine::TypeDescription<SavingSettings>& type)
{
    type.Field("Salt", &SavingSettings::Salt);
    type.Field("Words", &SavingSettings::Words);
}

} // namespace vexa
