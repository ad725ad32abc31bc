#include "progress/StatisticsSO.h"

#include "engine/describe/TypeDescription.h"

#include <algorithm>

namespace skarn
{
namespace
{

template <class Entry>
Entry& EntryOf(std::vector<Entry>& entries, std::string Entry::*id, const std::string& wanted)
{
    const auto found = std::ranges::find(entries, wanted, id);
    if (found != entries.end())
        return *found;
    entries.emplace_back().*id = wanted;
    return entries.back();
}

template <class Entry>
std::int32_t CountOf(const std::vector<Entry>& entries, std::string Entry::*id, const std::string& wanted,
                     std::int32_t Entry::*count)
{
    const auto found = std::ranges::find(entries, wanted, id);
    return found == entries.end() ? 0 : (*found).*count;
}

} // namespace

void StatisticsSO::SetGiftsOpened(std::int32_t count)
{
    _giftsOpened = count;
    OnGiftOpenedCountIncreased.Dispatch();
}

void StatisticsSO::AddActivatedObjectsCount(const std::string& objectId)
{
    ++EntryOf(ActivatedObjectsCount, &ActivatedObjectCount::Id, objectId).ActivatedCount;
}

void StatisticsSO::AddSpellCount(const std::string& heroId, std::int32_t spells, std::int32_t context)
{
    skarn::SpellCastedCount& entry = EntryOf(SpellCastedCount, &skarn::SpellCastedCount::HeroId, heroId);
    entry.SpellCount += spells;
    entry.ContextCount += context;
}

std::int32_t StatisticsSO::GetActivatedObjectsCount(const std::string& objectId) const
{
    return CountOf(ActivatedObjectsCount, &ActivatedObjectCount::Id, objectId, &ActivatedObjectCount::ActivatedCount);
}

std::int32_t StatisticsSO::GetSpellContextCount(const std::string& heroId) const
{
    return CountOf(SpellCastedCount, &skarn::SpellCastedCount::HeroId, heroId, &skarn::SpellCastedCount::ContextCount);
}

void ActivatedObjectCount::Describe(engine::TypeDescription<ActivatedObjectCount>& type)
{
    type.Field("Id", &ActivatedObjectCount::Id);
    type.Field("ActivatedCount", &ActivatedObjectCount::ActivatedCount);
}

void SpellCastedCount::Describe(engine::TypeDescription<SpellCastedCount>& type)
{
    type.Field("HeroId", &SpellCastedCount::HeroId);
    type.Field("SpellCount", &SpellCastedCount::SpellCount);
    type.Field("ContextCount", &SpellCastedCount::ContextCount);
}

void StatisticsSO::Describe(engine::TypeDescription<StatisticsSO>& type)
{
    type.Field("ConvertedTiles", &StatisticsSO::ConvertedTiles);
    // These two names are in the files of players.
    type.Field("ColectedCoins", &StatisticsSO::CollectedCoins);
    type.Field("ColectedFragments", &StatisticsSO::CollectedFragments);
    type.Field("SpentCoins", &StatisticsSO::SpentCoins);
    type.Field("SpentGems", &StatisticsSO::SpentGems);
    type.Field("UsedManaPotions", &StatisticsSO::UsedManaPotions);
    type.Field("GiftsOpened", &StatisticsSO::_giftsOpened);
    type.Field("ActivatedObjects", &StatisticsSO::ActivatedObjectsCount);
    type.Field("SpellCount", &StatisticsSO::SpellCastedCount);
}

} // namespace skarn
