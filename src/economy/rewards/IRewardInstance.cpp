/*
 * Creates rewards from definitions and describes how rewards and bundles are stored. AddReward and
 * ToRewardInstance both keep nulls out of a bundle, but Rewards is open to others, so readers of
 * it still check.
 */
#include "economy/rewards/IRewardInstance.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{

void ARewardInstance::Describe(engine::TypeDescription<ARewardInstance>& type)
{
    type.Field("clmd", &ARewardInstance::_isClaimed);
}

void MultiRewardInstance::Describe(engine::TypeDescription<MultiRewardInstance>& type)
{
    type.Tag("multiRew");
    type.Extends<ARewardInstance>();
    type.Field("rews", &MultiRewardInstance::Rewards);
}

MultiRewardInstance& MultiRewardInstance::AddReward(RewardHandle reward)
{
    if (reward)
        Rewards.push_back(std::move(reward));
    return *this;
}

RewardHandle ToRewardInstance(std::vector<RewardHandle> rewards)
{
    // Taken before the nulls go: one reward beside a null becomes a bundle with one part, while a
    // list of just that reward gives the reward itself.
    const bool isOne = rewards.size() == 1;
    std::erase(rewards, nullptr);
    if (rewards.empty())
        return nullptr;
    if (isOne)
        return rewards.front();
    auto all = std::make_shared<MultiRewardInstance>();
    all->Rewards = std::move(rewards);
    return all;
}

void MultiRewardDefinition::Describe(engine::TypeDescription<MultiRewardDefinition>& type)
{
    type.Field("RewardGenerators", &MultiRewardDefinition::RewardGenerators).ContentOnly();
    type.Field("Rews", &MultiRewardDefinition::RewardGenerators);
}

RewardHandle MultiRewardDefinition::CreateReward() const
{
    std::vector<RewardHandle> rewards;
    // A generator that makes a bundle of its own yields a nested one; nothing is flattened.
    for (const auto& each : RewardGenerators)
        rewards.push_back(each ? each->CreateReward() : nullptr);
    return ToRewardInstance(std::move(rewards));
}

} // namespace vexa
