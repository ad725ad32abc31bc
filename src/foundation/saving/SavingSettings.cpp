#include "foundation/saving/SavingSettings.h"

#include "engine/base/Context.h"
#include "engine/describe/TypeDescription.h"

#include <stdexcept>

namespace vexa
{

const SavingSettings& SavingSettings::Get()
{
    const auto& current = engine::Context::Get<engine::Ref<const SavingSettings>>();
    if (!current)
        throw std::logic_error("There are no SavingSettings");
    return *current;
}

void SavingSettings::Use(const SavingSettings& settings)
{
    engine::Context::Get<engine::Ref<const SavingSettings>>() = &settings;
}

const std::string& SavingSettings::WordOf(const std::string& saveID) const
{
    const auto found = Words.find(saveID);
    if (found == Words.end())
        throw std::invalid_argument("SavingSettings has no word for \"" + saveID + "\"");
    return found->second;
}

void SavingSettings::Describe(engine::TypeDescription<SavingSettings>& type)
{
    type.Field("Salt", &SavingSettings::Salt);
    type.Field("Words", &SavingSettings::Words);
}

} // namespace vexa
