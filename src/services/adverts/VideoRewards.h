#pragma once

#include "core/AServiceManager.h"
#include "economy/rewards/IRewardInstance.h"

#include <functional>
#include <map>
#include <vector>

namespace skarn
{

/// Sees to it that a video that was watched to its end pays, once. The player is owed the reward from the moment the
/// device says so. Usually the window that showed the video claims it a frame later; when it is gone, or does not, the
/// reward is paid here.
class VideoRewards : public vexa::AServiceManager<VideoRewards>
{
public:
    /// A video begins at this location that is to pay this; null for what no wallet can hold. `whenWatched` does what
    /// else comes of it: it is called with the device's word and saved together with the reward, so that neither a
    /// closed window nor a killed game spares the player the wait for the next one.
    void Promise(const std::string& locationID, vexa::RewardHandle reward, std::function<void()> whenWatched);
    /// The location's video was watched to its end.
    void NoteWatched(const std::string& locationID);

    static void Describe(engine::TypeDescription<VideoRewards>& type);

private:
    void OnStarted() override;
    void OnResult(const std::string& locationID, bool finished);

    struct Promised
    {
        vexa::RewardHandle Reward;
        std::function<void()> WhenWatched;
    };
    /// By location: a reward may be so late that the next video, of another one, has begun.
    std::map<std::string, Promised> _promised;
    /// Of watched videos whose windows have not heard of it yet.
    std::vector<vexa::RewardHandle> _owed;
};

} // namespace skarn
