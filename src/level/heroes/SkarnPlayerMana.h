#pragma once

#include "economy/CurrencyDefinition.h"
#include "engine/base/Delegate.h"

namespace skarn
{

class SkarnGameWorld;

/// The hero's mana bar in a level. When it is full the hero casts, and what the spell wins pays again.
class SkarnPlayerMana : public engine::Object
{
public:
    /// Without a currency nothing is shown of it.
    SkarnPlayerMana(SkarnGameWorld& world, engine::Ref<vexa::CurrencyDefinitionInt> manaCurrency);

    int CellsToCastSpell = 1;

    /// `onCastingFinished` is called exactly once: at once, or when the last spell has played.
    void AddPlayerMana(int manaAdded, engine::Delegate<> onCastingFinished);
    int GetRemainingManaToCast() const { return CellsToCastSpell - _currentMana; }
    /// What spells win pays only when the last one in line has played.
    bool IsCasting() const { return _isCasting; }
    /// Land that was won since mana was added last.
    int UnpaidCells() const;

private:
    void QueueSpell();
    void ShowFullBar();
    void ShowMana(int mana);
    void CountSpells(const engine::Delegate<>& onCastingFinished);
    /// What is shown of the mana.
    void AddToWallet(int mana);

    SkarnGameWorld& _world;
    engine::Ref<vexa::CurrencyDefinitionInt> _manaCurrencyDefinition;
    /// Towards the next spell.
    int _currentMana = 0;
    int _paidCells = 0;
    bool _isCasting = false;
};

} // namespace skarn
