#pragma once

#include "economy/CurrencyAmount.h"
#include "engine/motion/AnimatorController.h"
#include "hexmap/presets/MapObjectPreset.h"

#include <optional>

namespace vexa
{
class ICurrencyManager;
}

namespace skarn
{

class ASkarnHeroSpellPreset;

/// What a hero's levels cost. Entry k of the list is the price of level k + 1.
struct LevelUpCostStruct
{
    struct Cost
    {
        std::int32_t CoinCost = 0;
        std::int32_t FragmentCost = 0;
        static void Describe(engine::TypeDescription<Cost>& type);
    };
    engine::Ref<vexa::CurrencyDefinitionInt> CoinCost;
    engine::Ref<vexa::CurrencyDefinitionInt> FragmentCost;
    std::vector<Cost> CostPerLevel;

    static void Describe(engine::TypeDescription<LevelUpCostStruct>& type);
};

/// A hero as a designer makes it: its looks, its spell and how much mana that takes, and what it costs.
class SkarnPlayerHeroPreset : public vexa::MapObjectPreset
{
public:
    bool DefaultlyUnlocked = false;
    /// Somebody's double, with figures that a lesson needs: nobody can own him.
    bool OnlyInLessons = false;
    std::string HeroId;
    engine::Ref<vexa::CurrencyDefinitionInt> FragmentCurrency;
    engine::Ref<engine::Sprite> HeroImageFull;
    engine::Ref<engine::Sprite> HeroImageCheering;
    engine::Ref<engine::AnimatorController> DefaultAnimator;
    float TemplateScale = 1;
    std::int32_t ManaToBaseSpell = 25;
    std::int32_t ManaAtMaxLevel = 7;
    engine::Ref<ASkarnHeroSpellPreset> Spell;
    std::int32_t BaseManaPerHex = 1;
    float ManaPerHexIncrement = 0;
    std::int32_t BasePowerIndex = 0;
    float FragmentRarityMultiplier = 1;
    vexa::CurrencyAmountInt UnlockPrimaryCost;
    bool HasSecondaryCost = false;
    vexa::CurrencyAmountInt UnlockSecondaryCost;
    LevelUpCostStruct LevelUpCost;

    int GetManaCostForLevel(int level) const;
    int GetStartingMana(int level) const { return level; }
    float GetManaPerHex(int level) const { return BaseManaPerHex + ManaPerHexIncrement * level; }
    int GetPowerIndex(int level) const;

    // Prices. `level` is the one to reach.

    /// Which parts of a price the player can pay; true for all of it.
    struct AffordableUpgrade
    {
        bool Fragments = false;
        bool Coins = false;
        explicit operator bool() const { return Fragments && Coins; }
    };
    struct AffordableUnlock
    {
        bool Primary = false;
        bool Secondary = false;
        explicit operator bool() const { return Primary && Secondary; }
    };
    AffordableUpgrade HasEnoughCurrencyToUpgrade(const vexa::ICurrencyManager& currencies, int level) const;
    /// None for a level that has no price.
    std::optional<std::vector<vexa::CurrencyAmountInt>>
    GetMissingCurrencyAmountsForUpgrade(const vexa::ICurrencyManager& currencies, int level) const;
    AffordableUnlock HasEnoughCurrencyToUnlock(const vexa::ICurrencyManager& currencies) const;
    std::vector<vexa::CurrencyAmountInt>
    GetMissingCurrencyAmountsForUnlock(const vexa::ICurrencyManager& currencies) const;
    /// An empty amount for a level that has no price.
    vexa::CurrencyAmountInt GetCoinUpgradeCostAmount(int level) const;
    vexa::CurrencyAmountInt GetFragmentUpgradeCostAmount(int level) const;

    static void Describe(engine::TypeDescription<SkarnPlayerHeroPreset>& type);

private:
    /// Null for a level that has none.
    const LevelUpCostStruct::Cost* PriceOf(int level) const;
};

} // namespace skarn
