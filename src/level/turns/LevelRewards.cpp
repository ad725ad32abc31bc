#include "level/turns/LevelRewards.h"

#include "core/AGame.h"
#include "economy/CurrencyManager.h"
#include "engine/describe/TypeDescription.h"
#include "progress/GlobalData.h"

#include <algorithm>
#include <cmath>

namespace skarn
{

int LevelRewards::PerStar(int worldIndex, int levelNumber)
{
    const int page = (levelNumber - 1) / MainCampaignSO::LevelsPerPage;
    const int position = (levelNumber - 1) % MainCampaignSO::LevelsPerPage + 1;
    const float reward =
        (static_cast<float>(10 + 2 * page) + 1.1f * static_cast<float>(position)) * static_cast<float>(worldIndex + 1);
    return static_cast<int>(std::nearbyint(reward));
}

void LevelRewards::Earn(ShowAfterLevelWindowEvent& result, int rewardPerStar) const
{
    const int newStars = std::max(0, result.Stars - result.OldStars);
    const float perStar = GlobalData::ApplicationData().CoinRewardMultiplier * static_cast<float>(rewardPerStar);
    vexa::CurrencyAmountInt reward =
        RewardPerStar.CopySet(static_cast<std::int32_t>(std::nearbyint(perStar)) * newStars);
    const auto own = std::ranges::find_if(RewardOverrides, [&result](const LevelRewardOverride& each)
                                          { return each.IsFor(result.WorldIndex, result.LevelNumber - 1); });
    result.HasOwnReward = own != RewardOverrides.end();
    if (result.HasOwnReward && result.OldStars == 0)
        reward = own->NewReward;
    if (newStars == 0 || reward.Value <= 0 || !reward.CurrencyDefinition)
        return;
    result.Reward = std::make_shared<vexa::CurrencyIntRewardInstance>(reward);
    if (vexa::ICurrencyManager::IsWalletLoaded())
        vexa::AGame::Service<vexa::ICurrencyManager>()->Owe(result.Reward);
}

bool LevelRewardOverride::IsFor(int worldIndex, int levelIndex) const
{
    const int later = levelIndex - LevelIndex;
    return worldIndex == WorldIndex &&
           (later == 0 || (OnLaterPages && later > 0 && later % MainCampaignSO::LevelsPerPage == 0));
}

void LevelRewardOverride::Describe(engine::TypeDescription<LevelRewardOverride>& type)
{
    type.Field("WorldIndex", &LevelRewardOverride::WorldIndex);
    type.Field("LevelIndex", &LevelRewardOverride::LevelIndex);
    type.Field("OnLaterPages", &LevelRewardOverride::OnLaterPages);
    type.Field("NewReward", &LevelRewardOverride::NewReward);
}

void LevelRewards::Describe(engine::TypeDescription<LevelRewards>& type)
{
    type.Field("RewardPerStar", &LevelRewards::RewardPerStar);
    type.Field("RewardOverrides", &LevelRewards::RewardOverrides);
}

} // namespace skarn
