#pragma once

#include "core/AServiceManager.h"
#include "economy/rewards/IRewardInstance.h"
#include "foundation/saving/JsonDataStorage.h"

#include <memory>

namespace skarn
{

/// What the last video was to pay.
class VideoRewardSO : public vexa::AJsonSaveObjectDirty
{
public:
    std::shared_ptr<vexa::IRewardInstance> Reward;
    /// It was watched to its end.
    bool IsEarned = false;

    static void Describe(engine::TypeDescription<VideoRewardSO>& type);
};

/// Sees to it that a video that was watched to its end pays, once. That is written down the moment the device says so.
/// Usually the window that showed the video claims the reward a frame later; when it is gone, or the game was killed in
/// between, the reward is paid here.
class VideoRewards : public vexa::AServiceManager<VideoRewards>
{
public:
    /// A video begins that is to pay this; null for what no wallet can hold.
    void Promise(std::shared_ptr<vexa::IRewardInstance> reward);
    /// It was watched to its end.
    void NoteWatched();

    static void Describe(engine::TypeDescription<VideoRewards>& type);

private:
    void OnStarted() override;
    void OnResult(const std::string& locationID, bool finished);
    /// Unless somebody has claimed it.
    void Pay();

    std::unique_ptr<vexa::JsonDataStorageDirty<VideoRewardSO>> _storage;
};

} // namespace skarn
