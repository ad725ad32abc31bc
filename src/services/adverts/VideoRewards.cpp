#include "services/adverts/VideoRewards.h"

#include "economy/CurrencyManager.h"
#include "economy/rewards/GlobalCurrencyClaimer.h"
#include "engine/base/MainThread.h"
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

void VideoRewards::NoteWatched()
{
    if (_reward && vexa::ICurrencyManager::IsWalletLoaded())
        vexa::AGame::Service<vexa::ICurrencyManager>()->Owe(_reward, vexa::DirtyFlag::Immediate);
}

void VideoRewards::OnResult(const std::string&, bool finished)
{
    if (!finished || !_reward)
        return;
    // All who want to claim it do so in this very call.
    engine::MainThread::Post(
        [reward = std::exchange(_reward, nullptr)]
        {
            auto* claimer = vexa::AGame::Service<vexa::IGlobalCurrencyClaimer>();
            if (claimer && !reward->IsClaimed())
                claimer->TryClaim(*reward);
        });
}

} // namespace skarn
