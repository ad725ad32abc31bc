#include "level/heroes/SkarnHeroesPersistentData.h"

#include "engine/describe/TypeDescription.h"
#include "level/heroes/SkarnPlayerHeroPreset.h"

#include <algorithm>

namespace skarn
{

void HeroData::Describe(engine::TypeDescription<HeroData>& type)
{
    type.Field("H_ID", &HeroData::HeroID);
    type.Field("H_Unl", &HeroData::Unlocked);
    type.Field("H_Lvl", &HeroData::HeroLevel);
}

void SkarnHeroesPersistentData::InitializeHeroes(std::span<const engine::Ref<SkarnPlayerHeroPreset>> roster)
{
    for (const auto& hero : roster)
    {
        if (TryGetHeroData(hero->HeroId))
            continue;
        Heroes.push_back({hero->HeroId, hero->DefaultlyUnlocked, 1});
        if (SelectedHeroIndex == -1 && hero->DefaultlyUnlocked)
            SelectedHeroIndex = static_cast<std::int32_t>(Heroes.size()) - 1;
    }
    SelectedHeroIndex = std::max(SelectedHeroIndex, 0);
}

std::optional<HeroData> SkarnHeroesPersistentData::TryGetHeroData(const std::string& id) const
{
    const auto found = std::ranges::find(Heroes, id, &HeroData::HeroID);
    return found == Heroes.end() ? std::nullopt : std::optional(*found);
}

SkarnHeroesPersistentData& SkarnHeroesPersistentData::SetHeroData(const HeroData& hero)
{
    const auto found = std::ranges::find(Heroes, hero.HeroID, &HeroData::HeroID);
    if (found == Heroes.end())
        Heroes.push_back(hero);
    else
        *found = hero;
    return *this;
}

std::string SkarnHeroesPersistentData::GetSelectedHeroID() const
{
    const auto index = static_cast<std::size_t>(SelectedHeroIndex);
    return SelectedHeroIndex >= 0 && index < Heroes.size() ? Heroes[index].HeroID : "";
}

void SkarnHeroesPersistentData::SetSelectedHero(const std::string& id)
{
    const auto found = std::ranges::find(Heroes, id, &HeroData::HeroID);
    if (found != Heroes.end())
        SelectedHeroIndex = static_cast<std::int32_t>(found - Heroes.begin());
}

void SkarnHeroesPersistentData::Describe(engine::TypeDescription<SkarnHeroesPersistentData>& type)
{
    type.Field("Heroes", &SkarnHeroesPersistentData::Heroes).ReplacedOnRead();
    type.Field("SelHeroIndex", &SkarnHeroesPersistentData::SelectedHeroIndex);
}

} // namespace skarn
