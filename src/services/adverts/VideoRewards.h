#pragma once

#include "core/AServiceManager.h"
#include "economy/rewards/IRewardInstance.h"

namespace skarn
{

/// Sees to it that a video that was watched to its end pays, once. The player is owed the reward from the moment the
/// device says so. Usually the window that showed the video claims it a frame later; when it is gone, or does not, the
/// reward is paid here.
class VideoRewards : public vexa::AServiceManager<VideoRewards>
{
public:
    /// A video begins that is to pay this; null for what no wallet can hold.
    void Promise(vexa::RewardHandle reward) { _reward = std::move(reward); }
    /// It was watched to its end.
    void NoteWatched();

    static void Describe(engine::TypeDescription<VideoRewards>& type);

private:
    void OnStarted() override;
    void OnResult(const std::string& locationID, bool finished);

    vexa::RewardHandle _reward;
};

} // namespace skarn
