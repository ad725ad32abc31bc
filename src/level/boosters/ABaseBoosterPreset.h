#pragma once

#include "economy/CurrencyDefinition.h"
#include "engine/base/Delegate.h"
#include "engine/content/Asset.h"

namespace skarn
{

class SkarnGameWorld;

/// Something that the player can use up in a level to get help at once.
class ABaseBoosterPreset : public engine::Asset
{
public:
    /// Counts how many of it the player has.
    engine::Ref<vexa::CurrencyDefinitionInt> BoosterCurrency;

    /// `boosterCompletedCallback` is called once, when all that follows has played.
    virtual void DoBoosterAction(SkarnGameWorld& world, engine::Delegate<> boosterCompletedCallback) const = 0;
    virtual bool WillHaveEffect(const SkarnGameWorld& world) const = 0;

    static void Describe(engine::TypeDescription<ABaseBoosterPreset>& type);
};

/// Fills the mana bar: the hero casts without a move.
class ManaPotionBoosterPreset : public ABaseBoosterPreset
{
public:
    void DoBoosterAction(SkarnGameWorld& world, engine::Delegate<> boosterCompletedCallback) const override;
    bool WillHaveEffect(const SkarnGameWorld& world) const override;

    static void Describe(engine::TypeDescription<ManaPotionBoosterPreset>& type);
};

} // namespace skarn
