#include "level/heroes/SkarnPlayerMana.h"

namespace skarn
{

SkarnPlayerMana::SkarnPlayerMana(SkarnGameWorld& world, engine::Ref<vexa::CurrencyDefinitionInt> manaCurrency)
    : _world(world), _manaCurrencyDefinition(std::move(manaCurrency))
{
}

} // namespace skarn
