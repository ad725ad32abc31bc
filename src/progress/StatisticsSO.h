#pragma once

#include "foundation/saving/ASaveObject.h"

#include <cstdint>
#include <string>
#include <vector>

namespace skarn
{

/// How often a kind of map object acted.
struct ActivatedObjectCount
{
    std::string Id;
    std::int32_t ActivatedCount = 0;

    static void Describe(engine::TypeDescription<ActivatedObjectCount>& type);
};

/// How often a hero cast a spell, and how much came of it: fireballs, objects.
struct SpellCastedCount
{
    std::string HeroId;
    std::int32_t SpellCount = 0;
    std::int32_t ContextCount = 0;

    static void Describe(engine::TypeDescription<SpellCastedCount>& type);
};

/// What the player has done so far, counted for the achievements. Whoever counts marks it dirty.
class StatisticsSO : public vexa::AJsonSaveObjectDirty
{
public:
    std::int32_t ConvertedTiles = 0;
    std::int32_t CollectedCoins = 0;
    std::int32_t CollectedFragments = 0;
    std::int32_t SpentCoins = 0;
    std::int32_t SpentGems = 0;
    std::int32_t UsedManaPotions = 0;
    std::vector<ActivatedObjectCount> ActivatedObjectsCount;
    std::vector<skarn::SpellCastedCount> SpellCastedCount;

    /// Called whenever GiftsOpened is written.
    engine::Event<> OnGiftOpenedCountIncreased;
    std::int32_t GiftsOpened() const { return _giftsOpened; }
    void SetGiftsOpened(std::int32_t count);

    void AddActivatedObjectsCount(const std::string& objectId);
    void AddSpellCount(const std::string& heroId, std::int32_t spells, std::int32_t context);
    /// 0 for what was never counted.
    std::int32_t GetActivatedObjectsCount(const std::string& objectId) const;
    std::int32_t GetSpellContextCount(const std::string& heroId) const;

    static void Describe(engine::TypeDescription<StatisticsSO>& type);

private:
    std::int32_t _giftsOpened = 0;
};

} // namespace skarn
