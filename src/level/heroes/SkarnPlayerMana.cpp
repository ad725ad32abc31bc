#include "level/heroes/SkarnPlayerMana.h"

#include "engine/audio/Audio.h"
#include "foundation/sequencing/CallbackSequenceAction.h"
#include "level/events/LevelEvents.h"
#include "level/heroes/SkarnHeroManager.h"
#include "level/spells/ASkarnHeroSpellPreset.h"
#include "level/world/SkarnGameWorld.h"

#include <algorithm>

namespace skarn
{

namespace
{

int HeroLevel()
{
    const auto* heroes = vexa::AGame::Service<SkarnHeroManager>();
    return heroes ? heroes->GetCurrentHeroLevel() : 1;
}

} // namespace

SkarnPlayerMana::SkarnPlayerMana(SkarnGameWorld& world, engine::Ref<vexa::CurrencyDefinitionInt> manaCurrency)
    : CellsToCastSpell(world.PlayerHeroUnit->CharacterPreset->GetManaCostForLevel(HeroLevel())), _world(world),
      _manaCurrencyDefinition(std::move(manaCurrency))
{
}

void SkarnPlayerMana::AddPlayerMana(int manaAdded, engine::Delegate<> onCastingFinished)
{
    _paidCells = static_cast<int>(_world.OwnedCells().size());
    if (manaAdded == 0 || _world.ConvertedAll())
        return onCastingFinished();
    _currentMana += manaAdded;
    if (_currentMana < CellsToCastSpell)
    {
        AddToWallet(manaAdded);
        engine::Audio::Get().Play("Player_Mana_Gain");
        return onCastingFinished();
    }

    _isCasting = true;
    for (; _currentMana >= CellsToCastSpell; _currentMana -= CellsToCastSpell)
        QueueSpell();
    _world.MapSequencer->AppendMapEvent(std::make_shared<vexa::CallbackSequenceAction>(
        this, [this, finished = std::move(onCastingFinished)] { CountSpells(finished); }));
}

void SkarnPlayerMana::QueueSpell()
{
    const SkarnPlayerHeroPreset& hero = *_world.PlayerHeroUnit->CharacterPreset;
    auto& sequencer = *_world.MapSequencer;
    sequencer.AppendMapEvent(std::make_shared<vexa::CallbackSequenceAction>(this, &SkarnPlayerMana::ShowFullBar));
    sequencer.AppendMapEvent(std::make_shared<vexa::CallbackSequenceAction>(
        this, [this] { ShowMana(0); }, 1.0f));
    if (hero.Spell)
        sequencer.AppendMapEvent(hero.Spell->GetSpellSAction(_world, HeroLevel(), hero.HeroId));
}

void SkarnPlayerMana::ShowFullBar()
{
    if (!_world.IsTooFastToFollow())
    {
        FocusCameraEvent focus(_world.PlayerHeroUnit->GetPosition(), 10 * _world.WorldGraphics->HexSize().OuterRadius);
        focus.Duration = 1;
        _world.MapEventAggregator->Trigger(focus);
    }
    engine::Audio::Get().Play("Player_Mana_Full");
    ShowMana(CellsToCastSpell);
}

int SkarnPlayerMana::UnpaidCells() const
{
    return static_cast<int>(_world.OwnedCells().size()) - _paidCells;
}

void SkarnPlayerMana::CountSpells(const engine::Delegate<>& onCastingFinished)
{
    _isCasting = false;
    AddToWallet(_currentMana);
    engine::Audio::Get().Play("Player_Mana_Gain");
    AddPlayerMana(UnpaidCells(), onCastingFinished);
}

void SkarnPlayerMana::ShowMana(int mana)
{
    if (_manaCurrencyDefinition)
        _world.CurrentPlayer()->Wallet()->SetCurrency(*_manaCurrencyDefinition, mana, vexa::DirtyFlag::Manual);
}

void SkarnPlayerMana::AddToWallet(int mana)
{
    if (_manaCurrencyDefinition)
        _world.CurrentPlayer()->Wallet()->AddCurrency(*_manaCurrencyDefinition, mana, vexa::DirtyFlag::Manual);
}

} // namespace skarn
