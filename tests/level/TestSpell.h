#pragma once

#include "economy/CurrencyManager.h"
#include "foundation/sequencing/CallbackSequenceAction.h"
#include "level/boosters/BoosterManager.h"
#include "level/spells/ASkarnHeroSpellPreset.h"
#include "level/waves/ConvertSelectedCellsSAction.h"

namespace skarn
{

/// Wins the next cell that is seen.
class TestSpell : public ASkarnHeroSpellPreset
{
public:
    std::shared_ptr<vexa::ASequenceAction> GetSpellSAction(SkarnGameWorld& world, int,
                                                           const std::string&) const override
    {
        return std::make_shared<vexa::CallbackSequenceAction>(
            &world,
            [&world]
            {
                const SkarnCells next{world.RevealedUnownedCells().begin(), world.RevealedUnownedCells().begin() + 1};
                world.MapSequencer->PrependMapEvent(
                    std::make_shared<ConvertSelectedCellsSAction>(world, *next[0], next, true), true);
            });
    }
    bool WillHaveEffect(const SkarnGameWorld& world) const override { return !world.RevealedUnownedCells().empty(); }
    std::vector<LevelUpParam> GetSpellParamValues(int) const override { return {}; }
};

/// So many potions for the player, as services of the running game.
struct Potions
{
    explicit Potions(int count)
    {
        Currency.UniqueID = "potions";
        Currency.InitialAmount = count;
        Potion.BoosterCurrency = &Currency;
        engine::BuildScope build;
        engine::SceneObject& services = engine::SceneObject::Create("Services");
        auto& currencies = services.AddComponent<vexa::CurrencyManager>();
        currencies.RegInGlobalManager = true;
        currencies.CurrencyDefinitions = {&Currency};
        Manager = &services.AddComponent<BoosterManager>();
        Manager->RegInGlobalManager = true;
        Manager->Boosters = {&Potion};
    }

    vexa::CurrencyDefinitionInt Currency;
    ManaPotionBoosterPreset Potion;
    BoosterManager* Manager;
};

} // namespace skarn
