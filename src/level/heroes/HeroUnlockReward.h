#pragma once

#include "economy/rewards/RewardClaimers.h"
#include "level/heroes/SkarnPlayerHeroPreset.h"

namespace skarn
{

/// A hero as a reward.
class HeroUnlockRewardInstance : public vexa::ARewardInstance
{
public:
    engine::Ref<SkarnPlayerHeroPreset> HeroPreset;

    /// Empty without a hero.
    std::string UniqueID() const { return HeroPreset ? HeroPreset->HeroId : ""; }

    static void Describe(engine::TypeDescription<HeroUnlockRewardInstance>& type);

private:
    void SetUniqueID(const std::string& id);
};

class HeroUnlockRewardDefinition : public vexa::IRewardDefinition
{
public:
    engine::Ref<SkarnPlayerHeroPreset> HeroPreset;

    std::string UniqueID() const { return HeroPreset ? HeroPreset->HeroId : ""; }
    vexa::RewardHandle CreateReward() const override;

    static void Describe(engine::TypeDescription<HeroUnlockRewardDefinition>& type);
};

/// Lets the hero join the player.
class HeroUnlockRewardClaimer : public vexa::IRewardClaimer
{
public:
    bool IsFullyClaimable(const vexa::IRewardInstance& reward) const override;
    bool TryClaim(vexa::IRewardInstance& reward) override;
};

} // namespace skarn
