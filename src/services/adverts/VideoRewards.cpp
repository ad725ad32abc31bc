#include "services/adverts/VideoRewards.h"

#include "economy/CurrencyManager.h"
#include "economy/rewards/GlobalCurrencyClaimer.h"
#include "engine/base/MainThread.h"
#include "foundation/saving/SavingManager.h"
#include "services/adverts/IAds.h"

namespace skarn
{

void VideoRewards::Describe(engine::TypeDescription<VideoRewards>& type)
{
    type.Extends<AServiceManager>();
}

void VideoRewards::OnStarted()
{
    if (auto* ads = vexa::AGame::Service<vexa::IAds>())
        ads->OnRewardedVideoResultSignal.Add(this, &VideoRewards::OnResult);
}

void VideoRewards::Promise(const std::string& locationID, vexa::RewardHandle reward, std::function<void()> whenWatched)
{
    _promised[locationID] = {std::move(reward), std::move(whenWatched)};
}

void VideoRewards::NoteWatched(const std::string& locationID)
{
    const auto found = _promised.extract(locationID);
    if (!found)
        return;
    const auto& [reward, whenWatched] = found.mapped();
    if (reward)
        _owed.push_back(reward);
    if (reward && vexa::ICurrencyManager::IsWalletLoaded())
        vexa::AGame::Service<vexa::ICurrencyManager>()->Owe(reward);
    if (whenWatched)
        whenWatched();
    // Not only at the end of the frame: the game may be killed behind the video.
    vexa::SavingManager::WriteNow();
}

void VideoRewards::OnResult(const std::string&, bool finished)
{
    if (!finished || _owed.empty())
        return;
    // All who want to claim one do so in this very frame.
    engine::MainThread::Post(
        [owed = std::exchange(_owed, {})]
        {
            auto* claimer = vexa::AGame::Service<vexa::IGlobalCurrencyClaimer>();
            for (const vexa::RewardHandle& reward : owed)
                if (claimer && !reward->IsClaimed())
                    claimer->TryClaim(*reward);
        });
}

} // namespace skarn
