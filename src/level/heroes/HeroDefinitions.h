#pragma once

#include "core/AServiceManager.h"
#include "level/heroes/SkarnPlayerHeroPreset.h"

namespace skarn
{

/// Finds heroes by their id, for what is saved of them: also those that are in nobody's roster.
class HeroDefinitions : public vexa::AServiceManager<HeroDefinitions>
{
public:
    /// An empty list means the whole roster.
    std::vector<engine::Ref<SkarnPlayerHeroPreset>> HeroPresets;

    /// Null when there is none.
    SkarnPlayerHeroPreset* GetHeroDefinition(const std::string& uniqueID) const;

    static void Describe(engine::TypeDescription<HeroDefinitions>& type);
};

} // namespace skarn
