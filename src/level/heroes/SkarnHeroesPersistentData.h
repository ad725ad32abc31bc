#pragma once

#include "engine/base/Ref.h"
#include "foundation/saving/ASaveObject.h"

#include <optional>
#include <span>
#include <string>
#include <vector>

namespace skarn
{

class SkarnPlayerHeroPreset;

/// What the player has of one hero.
struct HeroData
{
    std::string HeroID;
    bool Unlocked = false;
    std::uint32_t HeroLevel = 1;

    static void Describe(engine::TypeDescription<HeroData>& type);
};

/// The player's heroes, and which one plays.
class SkarnHeroesPersistentData : public vexa::AJsonSaveObjectDirty
{
public:
    std::vector<HeroData> Heroes;
    std::int32_t SelectedHeroIndex = -1;

    /// Heroes that are new in the roster join. A new player begins with the first that is free.
    void InitializeHeroes(std::span<const engine::Ref<SkarnPlayerHeroPreset>> roster);
    /// None for a hero that was never in the roster.
    std::optional<HeroData> TryGetHeroData(const std::string& id) const;
    SkarnHeroesPersistentData& SetHeroData(const HeroData& hero);
    /// Empty when nobody is selected.
    std::string GetSelectedHeroID() const;
    /// Nothing for a hero that has no record.
    void SetSelectedHero(const std::string& id);

    static void Describe(engine::TypeDescription<SkarnHeroesPersistentData>& type);
};

} // namespace skarn
