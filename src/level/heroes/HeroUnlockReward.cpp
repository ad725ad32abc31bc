#include "level/heroes/HeroUnlockReward.h"

#include "engine/describe/TypeDescription.h"
#include "level/heroes/HeroDefinitions.h"
#include "level/heroes/SkarnHeroManager.h"

namespace skarn
{

void HeroUnlockRewardInstance::SetUniqueID(const std::string& id)
{
    const auto* heroes = vexa::AGame::Service<HeroDefinitions>();
    HeroPreset = heroes ? heroes->GetHeroDefinition(id) : nullptr;
}

void HeroUnlockRewardInstance::Describe(engine::TypeDescription<HeroUnlockRewardInstance>& type)
{
    type.Tag("HeroUlckRew");
    type.Extends<ARewardInstance>();
    type.Property("UID", &HeroUnlockRewardInstance::UniqueID, &HeroUnlockRewardInstance::SetUniqueID);
}

vexa::RewardHandle HeroUnlockRewardDefinition::CreateReward() const
{
    auto reward = std::make_shared<HeroUnlockRewardInstance>();
    reward->HeroPreset = HeroPreset;
    return reward;
}

void HeroUnlockRewardDefinition::Describe(engine::TypeDescription<HeroUnlockRewardDefinition>& type)
{
    type.Field("HeroPreset", &HeroUnlockRewardDefinition::HeroPreset);
}

bool HeroUnlockRewardClaimer::IsFullyClaimable(const vexa::IRewardInstance& reward) const
{
    const auto* hero = dynamic_cast<const HeroUnlockRewardInstance*>(&reward);
    return hero && hero->HeroPreset && vexa::AGame::Service<SkarnHeroManager>();
}

bool HeroUnlockRewardClaimer::TryClaim(vexa::IRewardInstance& reward)
{
    if (reward.IsClaimed() || !IsFullyClaimable(reward))
        return false;
    auto& heroes = *vexa::AGame::Service<SkarnHeroManager>();
    const SkarnPlayerHeroPreset& hero = *dynamic_cast<HeroUnlockRewardInstance&>(reward).HeroPreset;
    heroes.UnlockHero(hero);
    // One who is not in the roster cannot join.
    reward.SetIsClaimed(heroes.IsHeroUnlocked(hero));
    return reward.IsClaimed();
}

} // namespace skarn
