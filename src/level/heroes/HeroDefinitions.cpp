#include "level/heroes/HeroDefinitions.h"

#include "engine/describe/TypeDescription.h"
#include "level/heroes/SkarnHeroManager.h"

namespace skarn
{

SkarnPlayerHeroPreset* HeroDefinitions::GetHeroDefinition(const std::string& uniqueID) const
{
    const auto* roster = vexa::AGame::Service<SkarnHeroManager>();
    if (HeroPresets.empty() && roster)
        return roster->GetHeroByID(uniqueID);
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
