#include "services/adverts/VideoRewards.h"

#include "economy/rewards/GlobalCurrencyClaimer.h"
#include "engine/base/MainThread.h"
#include "foundation/saving/SavingSettings.h"
#include "services/adverts/IAds.h"

namespace skarn
{
namespace
{

const std::string SaveID = "_vid";

} // namespace

void VideoRewardSO::Describe(engine::TypeDescription<VideoRewardSO>& type)
{
    type.Field("rew", &VideoRewardSO::Reward).TypeAlways();
    type.Field("earned", &VideoRewardSO::IsEarned);
}

void VideoRewards::Describe(engine::TypeDescription<VideoRewards>& type)
{
    type.Extends<AServiceManager>();
}

void VideoRewards::OnStarted()
{
    // Not earlier: a reward finds its currencies among those that the scene brings.
    _storage =
        std::make_unique<vexa::JsonDataStorageDirty<VideoRewardSO>>(SaveID, vexa::SavingSettings::Get().WordOf(SaveID));
    if (auto* ads = vexa::AGame::Service<vexa::IAds>())
        ads->OnRewardedVideoResultSignal.Add(this, &VideoRewards::OnResult);
    Pay();
}

void VideoRewards::Promise(std::shared_ptr<vexa::IRewardInstance> reward)
{
    if (!_storage)
        return;
    _storage->Data().Reward = std::move(reward);
    _storage->Data().IsEarned = false;
    _storage->SetDirty(vexa::DirtyFlag::OnEndOfFrame);
}

void VideoRewards::NoteWatched()
{
    if (!_storage || !_storage->Data().Reward)
        return;
    _storage->Data().IsEarned = true;
    _storage->SetDirty(vexa::DirtyFlag::Immediate);
}

void VideoRewards::OnResult(const std::string&, bool finished)
{
    // All who want to claim it do so in this very call.
    if (finished)
        engine::MainThread::Post(
            [this, life = GetLife()]
            {
                if (life.Alive())
                    Pay();
            });
}

void VideoRewards::Pay()
{
    VideoRewardSO& data = _storage->Data();
    auto* claimer = vexa::AGame::Service<vexa::IGlobalCurrencyClaimer>();
    if (!data.IsEarned || !data.Reward || !claimer)
        return;
    if (!data.Reward->IsClaimed())
        claimer->TryClaim(*data.Reward);
    Promise(nullptr);
}

} // namespace skarn
