#include "services/adverts/AdsManager.h"

#include "engine/describe/TypeDescription.h"
#include "progress/GlobalData.h"
#include "services/adverts/VideoRewards.h"
#include "services/analytics/IAnalytics.h"

namespace skarn
{

void AdsManager::Describe(engine::TypeDescription<AdsManager>& type)
{
    type.Extends<SingleAdsManager>();
    type.Field("MatchesPlayedForInterstitial", &AdsManager::MatchesPlayedForInterstitial);
    type.Field("ShowInterstitialOnTry", &AdsManager::ShowInterstitialOnTry);
}

void AdsManager::OnStarted()
{
    SingleAdsManager::OnStarted();
    OnRewardedVideoResultSignal.Add(this, &AdsManager::OnRewardedVideoWatched);
    _tryInterstitialCountdown = ShowInterstitialOnTry;
}

void AdsManager::OnRewardedVideoWatchResult(const std::string& uniqueVideoID, bool completed)
{
    // Not only in the next frame: the game may be killed behind the video.
    if (completed)
        SetVideosCompleted(VideosCompleted() + 1);
    if (auto* rewards = vexa::AGame::Service<VideoRewards>(); rewards && completed)
        rewards->NoteWatched(uniqueVideoID);
    SingleAdsManager::OnRewardedVideoWatchResult(uniqueVideoID, completed);
}

bool AdsManager::ShowInterstitialIfReady(const std::string& source)
{
    if (GlobalData::ApplicationData().LevelsPlayed >= MatchesPlayedForInterstitial || --_tryInterstitialCountdown > 0)
        return false;
    _tryInterstitialCountdown = ShowInterstitialOnTry;
    if (SkipInterstitialTokens > 0)
    {
        --SkipInterstitialTokens;
        return false;
    }
    return SingleAdsManager::ShowInterstitialIfReady(source);
}

std::int32_t AdsManager::VideosCompleted() const
{
    return GlobalData::ApplicationData().VideoAdsCompleted;
}

void AdsManager::SetVideosCompleted(std::int32_t count)
{
    GlobalData::ApplicationData().VideoAdsCompleted = count;
    GlobalData::ApplicationDS().SetDirty(vexa::DirtyFlag::OnApplicationPause);
    OnVideosCompletedChanged.Dispatch(count);
}

void AdsManager::OnRewardedVideoWatched(const std::string& context, bool success)
{
    if (!success)
        return;
    ++SkipInterstitialTokens;
    if (auto* analytics = vexa::AGame::Service<vexa::IAnalytics>())
    {
        analytics->LogEvent("video_ad_watched", {{"context", context}, {"count", std::to_string(VideosCompleted())}});
        analytics->LogEvent("onboarding", "ID", fmt::format("video_ad_watched_{:04}", VideosCompleted()));
    }
}

} // namespace skarn
