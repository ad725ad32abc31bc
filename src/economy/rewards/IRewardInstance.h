#pragma once

#include "engine/base/Described.h"

#include <memory>
#include <vector>

namespace vexa
{

/// One reward that the player gets once.
class IRewardInstance
{
public:
    virtual ~IRewardInstance() = default;
    virtual bool IsClaimed() const = 0;
    virtual void SetIsClaimed(bool claimed) = 0;
};
using RewardHandle = std::shared_ptr<IRewardInstance>;

/// Base of the saved rewards.
class ARewardInstance : public IRewardInstance
{
public:
    bool IsClaimed() const override { return _isClaimed; }
    void SetIsClaimed(bool claimed) override { _isClaimed = claimed; }

    static void Describe(engine::TypeDescription<ARewardInstance>& type);

private:
    bool _isClaimed = false;
};

/// Several rewards together. It may hold others of its kind.
class MultiRewardInstance : public ARewardInstance
{
public:
    std::vector<RewardHandle> Rewards;

    MultiRewardInstance& AddReward(RewardHandle reward);

    static void Describe(engine::TypeDescription<MultiRewardInstance>& type);
};

/// What a designer says that the player is to get. Everyone who is to get it has an instance of his own.
class IRewardDefinition
{
public:
    virtual ~IRewardDefinition() = default;
    /// Null when there is nothing to get.
    virtual RewardHandle CreateReward() const = 0;
};

/// The only one there is, or all of them together; null when there is none.
RewardHandle ToRewardInstance(std::vector<RewardHandle> rewards);

class MultiRewardDefinition : public IRewardDefinition
{
public:
    std::vector<std::shared_ptr<IRewardDefinition>> RewardGenerators;

    RewardHandle CreateReward() const override;

    static void Describe(engine::TypeDescription<MultiRewardDefinition>& type);
};

} // namespace vexa
