#pragma once

#include "services/adverts/SingleAdsManager.h"

namespace skarn
{

/// The game's adverts: when one may come between two levels, and how many videos the player has watched.
class AdsManager : public vexa::SingleAdsManager
{
public:
    /// Interstitials come only to players who have played fewer levels.
    std::int32_t MatchesPlayedForInterstitial = 10;
    /// Every how many occasions one is due.
    std::int32_t ShowInterstitialOnTry = 3;
    /// So many that are due are left out: one for each video watched in this run.
    std::int32_t SkipInterstitialTokens = 0;

    bool ShowInterstitialIfReady(const std::string& source) override;

    /// All runs together.
    std::int32_t VideosCompleted() const;
    void SetVideosCompleted(std::int32_t count);
    engine::Signal<std::int32_t> OnVideosCompletedChanged;

    static void Describe(engine::TypeDescription<AdsManager>& type);

protected:
    void OnStarted() override;
    void OnRewardedVideoWatchResult(const std::string& uniqueVideoID, bool completed) override;

private:
    void OnRewardedVideoWatched(const std::string& context, bool success);

    std::int32_t _tryInterstitialCountdown = 0;
};

} // namespace skarn
