#pragma once

#include "economy/CurrencyDefinition.h"

#include <functional>

namespace skarn
{

class SkarnGameWorld;
class SkarnHeroManager;

/// The hero's mana bar in a level. When it is full the hero casts, and what the spell wins pays again.
class SkarnPlayerMana
{
public:
    /// Without a currency nothing is shown of it.
    SkarnPlayerMana(SkarnGameWorld& world, engine::Ref<vexa::CurrencyDefinitionInt> manaCurrency);

    int CellsToCastSpell = 0;

    /// `onCastingFinished` is called exactly once: at once, or when the last spell has played.
    void AddPlayerMana(int manaAdded, std::function<void()> onCastingFinished);
    int GetRemainingManaToCast() const { return CellsToCastSpell - _currentMana; }

private:
    SkarnGameWorld& _world;
    engine::Ref<vexa::CurrencyDefinitionInt> _manaCurrencyDefinition;
    int _currentMana = 0;
};

} // namespace skarn
