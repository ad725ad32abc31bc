#pragma once

#include "engine/base/Described.h"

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

} // namespace vexa
