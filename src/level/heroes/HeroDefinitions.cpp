#include "level/heroes/HeroDefinitions.h"

#include "engine/describe/TypeDescription.h"

namespace skarn
{

SkarnPlayerHeroPreset* HeroDefinitions::GetHeroDefinition(const std::string& uniqueID) const
{
    for (const auto& hero : HeroPresets)
        if (hero->HeroId == uniqueID)
            return hero.Get();
    return nullptr;
}

void HeroDefinitions::Describe(engine::TypeDescription<HeroDefinitions>& type)
{
    type.Extends<AServiceManager<HeroDefinitions>>();
    type.Field("HeroPresets", &HeroDefinitions::HeroPresets);
}

} // namespace skarn
