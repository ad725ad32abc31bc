#pragma once

#include "engine/base/Described.h"

#include <cstdint>
#include <string>

namespace skarn
{

/// What a gift is for.
enum class GiftType
{
    GiftForStars,
    GiftForLevels,
    GiftForPageCompleted
};

/// Whose pieces are in it. Both mean the hero who is with the player.
enum class FragmentType
{
    RandomHero,
    SelectedHero
};

/// What a video adds: pieces, or the whole gift several times.
enum class BonusType
{
    Fragments,
    Multiplication
};

/// A gift, as the gift window gets it.
struct GiftInputArgs
{
    std::int32_t CoinAmount = 0;
    /// Before the hero's rarity.
    std::int32_t FragmentAmount = 0;
    GiftType Type = GiftType::GiftForStars;
    FragmentType HeroFragmentType = FragmentType::RandomHero;
    BonusType Bonus = BonusType::Fragments;
    std::int32_t FragmentAmountForAd = 0;
    std::int32_t Multiplication = 2;
    std::string UniqueLocationID;

    /// The same gift with these amounts, as generous as the game is at the moment.
    GiftInputArgs WithRewards(int coins, int fragments, int fragmentsForAd) const;

    static void Describe(engine::TypeDescription<GiftInputArgs>& type);
};

} // namespace skarn
