#pragma once

#include "level/events/LevelEvents.h"

namespace skarn
{

/// What the first stars of one level bring in place of the usual.
struct LevelRewardOverride
{
    // Both count from 0.
    std::int32_t WorldIndex = 0;
    std::int32_t LevelIndex = 0;
    /// The level at the same place of every page behind it brings it too.
    bool OnLaterPages = false;
    vexa::CurrencyAmountInt NewReward;

    bool IsFor(int worldIndex, int levelIndex) const;

    static void Describe(engine::TypeDescription<LevelRewardOverride>& type);
};

/// What new stars bring.
struct LevelRewards
{
    /// Says in which currency stars are paid.
    vexa::CurrencyAmountInt RewardPerStar;
    std::vector<LevelRewardOverride> RewardOverrides;

    /// The usual amount. Worlds count from 0, levels from 1.
    static int PerStar(int worldIndex, int levelNumber);
    /// Call it when the stars are written down: seconds pass until a window pays, and the game may be killed in them.
    void Earn(ShowAfterLevelWindowEvent& result, int rewardPerStar) const;

    static void Describe(engine::TypeDescription<LevelRewards>& type);
};

} // namespace skarn
