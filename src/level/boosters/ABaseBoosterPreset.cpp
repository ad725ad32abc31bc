#include "level/boosters/ABaseBoosterPreset.h"

#include "engine/describe/TypeDescription.h"
#include "foundation/sequencing/CallbackSequenceAction.h"
#include "level/events/LevelEvents.h"
#include "level/heroes/SkarnPlayerMana.h"
#include "level/spells/ASkarnHeroSpellPreset.h"
#include "level/world/SkarnGameWorld.h"

namespace skarn
{

void ABaseBoosterPreset::Describe(engine::TypeDescription<ABaseBoosterPreset>& type)
{
    type.Field("BoosterCurrency", &ABaseBoosterPreset::BoosterCurrency);
}

void ManaPotionBoosterPreset::Describe(engine::TypeDescription<ManaPotionBoosterPreset>& type)
{
    type.Extends<ABaseBoosterPreset>();
}

bool ManaPotionBoosterPreset::WillHaveEffect(const SkarnGameWorld& world) const
{
    const auto& spell = world.PlayerHeroUnit->CharacterPreset->Spell;
    return spell && spell->WillHaveEffect(world);
}

void ManaPotionBoosterPreset::DoBoosterAction(SkarnGameWorld& world, engine::Delegate<> boosterCompletedCallback) const
{
    const auto drink = [&world, completed = std::move(boosterCompletedCallback)]
    {
        world.PlayerMana->AddPlayerMana(world.PlayerMana->GetRemainingManaToCast(),
                                        {&world, [&world, completed]
                                         {
                                             // First: buttons that come back forget the last hint.
                                             completed();
                                             // No move, but the spell may have won the level.
                                             world.MapEventAggregator->Trigger(
                                                 PlayerMovesChangedEvent(world.CurrentPlayer(), 0, true));
                                         }});
    };
    world.MapSequencer->AppendMapEvent(std::make_shared<vexa::CallbackSequenceAction>(&world, drink));
}

} // namespace skarn
