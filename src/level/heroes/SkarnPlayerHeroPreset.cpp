#include "level/heroes/SkarnPlayerHeroPreset.h"

#include "economy/CurrencyManager.h"
#include "engine/describe/TypeDescription.h"
#include "level/heroes/SkarnHeroManager.h"
#include "level/spells/ASkarnHeroSpellPreset.h"

#include <cmath>

namespace skarn
{

namespace
{

/// What the player lacks of a price, if anything.
void AddMissing(std::vector<vexa::CurrencyAmountInt>& missing, const vexa::ICurrencyManager& currencies,
                const vexa::CurrencyAmountInt& price)
{
    const auto* pocket =
        price.CurrencyDefinition ? currencies.GetIntCurrencyPocket(*price.CurrencyDefinition) : nullptr;
    if (const int lacking = price.Value - (pocket ? static_cast<int>(pocket->Value()) : 0); lacking > 0)
        missing.push_back(price.CopySet(lacking));
}

} // namespace

// --- Figures ---

int SkarnPlayerHeroPreset::GetManaCostForLevel(int level) const
{
    const auto base = static_cast<float>(ManaToBaseSpell);
    const float step = (base - static_cast<float>(ManaAtMaxLevel)) / SkarnHeroManager::HeroMaxLevelDefault;
    return std::max(1, static_cast<int>(std::ceil(base - step * static_cast<float>(level))));
}

int SkarnPlayerHeroPreset::GetPowerIndex(int level) const
{
    const auto cost = static_cast<float>(GetManaCostForLevel(level));
    const auto base = static_cast<float>(BasePowerIndex);
    const float weight = base + 50;
    const float power = GetManaPerHex(level) / cost * weight + static_cast<float>(level + 1) / cost * weight + base;
    return static_cast<int>(std::nearbyint(power));
}

// --- Prices ---

const LevelUpCostStruct::Cost* SkarnPlayerHeroPreset::PriceOf(int level) const
{
    const auto& prices = LevelUpCost.CostPerLevel;
    return level >= 1 && level <= static_cast<int>(prices.size()) ? &prices[static_cast<std::size_t>(level) - 1]
                                                                  : nullptr;
}

vexa::CurrencyAmountInt SkarnPlayerHeroPreset::GetCoinUpgradeCostAmount(int level) const
{
    const auto* price = PriceOf(level);
    return price ? vexa::CurrencyAmountInt(LevelUpCost.CoinCost.Get(), price->CoinCost) : vexa::CurrencyAmountInt();
}

vexa::CurrencyAmountInt SkarnPlayerHeroPreset::GetFragmentUpgradeCostAmount(int level) const
{
    const auto* price = PriceOf(level);
    return price ? vexa::CurrencyAmountInt(LevelUpCost.FragmentCost.Get(), price->FragmentCost)
                 : vexa::CurrencyAmountInt();
}

SkarnPlayerHeroPreset::AffordableUpgrade
SkarnPlayerHeroPreset::HasEnoughCurrencyToUpgrade(const vexa::ICurrencyManager& currencies, int level) const
{
    if (!PriceOf(level))
        return {};
    return {currencies.HasEnoughCurrency(GetFragmentUpgradeCostAmount(level)),
            currencies.HasEnoughCurrency(GetCoinUpgradeCostAmount(level))};
}

std::optional<std::vector<vexa::CurrencyAmountInt>>
SkarnPlayerHeroPreset::GetMissingCurrencyAmountsForUpgrade(const vexa::ICurrencyManager& currencies, int level) const
{
    if (!PriceOf(level))
        return std::nullopt;
    std::vector<vexa::CurrencyAmountInt> missing;
    AddMissing(missing, currencies, GetFragmentUpgradeCostAmount(level));
    AddMissing(missing, currencies, GetCoinUpgradeCostAmount(level));
    return missing;
}

SkarnPlayerHeroPreset::AffordableUnlock
SkarnPlayerHeroPreset::HasEnoughCurrencyToUnlock(const vexa::ICurrencyManager& currencies) const
{
    return {currencies.HasEnoughCurrency(UnlockPrimaryCost),
            !HasSecondaryCost || currencies.HasEnoughCurrency(UnlockSecondaryCost)};
}

std::vector<vexa::CurrencyAmountInt>
SkarnPlayerHeroPreset::GetMissingCurrencyAmountsForUnlock(const vexa::ICurrencyManager& currencies) const
{
    std::vector<vexa::CurrencyAmountInt> missing;
    AddMissing(missing, currencies, UnlockPrimaryCost);
    if (HasSecondaryCost)
        AddMissing(missing, currencies, UnlockSecondaryCost);
    return missing;
}

// --- Content ---

void LevelUpCostStruct::Cost::Describe(engine::TypeDescription<Cost>& type)
{
    type.Field("CoinCost", &Cost::CoinCost);
    type.Field("FragmentCost", &Cost::FragmentCost);
}

void LevelUpCostStruct::Describe(engine::TypeDescription<LevelUpCostStruct>& type)
{
    type.Field("CoinCost", &LevelUpCostStruct::CoinCost);
    type.Field("FragmentCost", &LevelUpCostStruct::FragmentCost);
    type.Field("CostPerLevel", &LevelUpCostStruct::CostPerLevel);
}

void SkarnPlayerHeroPreset::Describe(engine::TypeDescription<SkarnPlayerHeroPreset>& type)
{
    type.Extends<MapObjectPreset>();
    type.Field("DefaultlyUnlocked", &SkarnPlayerHeroPreset::DefaultlyUnlocked);
    type.Field("OnlyInLessons", &SkarnPlayerHeroPreset::OnlyInLessons);
    type.Field("HeroId", &SkarnPlayerHeroPreset::HeroId);
    type.Field("FragmentCurrency", &SkarnPlayerHeroPreset::FragmentCurrency);
    type.Field("HeroImageFull", &SkarnPlayerHeroPreset::HeroImageFull);
    type.Field("HeroImageCheering", &SkarnPlayerHeroPreset::HeroImageCheering);
    type.Field("DefaultAnimator", &SkarnPlayerHeroPreset::DefaultAnimator);
    type.Field("TemplateScale", &SkarnPlayerHeroPreset::TemplateScale);
    type.Field("ManaToBaseSpell", &SkarnPlayerHeroPreset::ManaToBaseSpell);
    type.Field("ManaAtMaxLevel", &SkarnPlayerHeroPreset::ManaAtMaxLevel);
    type.Field("Spell", &SkarnPlayerHeroPreset::Spell);
    type.Field("BaseManaPerHex", &SkarnPlayerHeroPreset::BaseManaPerHex);
    type.Field("ManaPerHexIncrement", &SkarnPlayerHeroPreset::ManaPerHexIncrement);
    type.Field("BasePowerIndex", &SkarnPlayerHeroPreset::BasePowerIndex);
    type.Field("FragmentRarityMultiplier", &SkarnPlayerHeroPreset::FragmentRarityMultiplier);
    type.Field("UnlockPrimaryCost", &SkarnPlayerHeroPreset::UnlockPrimaryCost);
    type.Field("HasSecondaryCost", &SkarnPlayerHeroPreset::HasSecondaryCost);
    type.Field("UnlockSecondaryCost", &SkarnPlayerHeroPreset::UnlockSecondaryCost);
    type.Field("LevelUpCost", &SkarnPlayerHeroPreset::LevelUpCost);
}

} // namespace skarn
