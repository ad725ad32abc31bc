#pragma once

#include "services/adverts/AAdsManager.h"

namespace vexa
{

/// Adverts of several providers: the first one that has something loaded is asked.
class PriorityAdsManager : public AAdsManager
{
public:
    std::vector<engine::Ref<AAdverts>> FirstPriority;
    std::vector<engine::Ref<AAdverts>> MiddleRoundRobin;
    std::vector<engine::Ref<AAdverts>> BackFill;
    /// The game is silent while one is shown, as it always is during a video.
    bool MuteOnInterstitial = true;

    using AAdsManager::GetAdverts;
    std::vector<AAdverts*> GetAdverts() const override;

    static void Describe(engine::TypeDescription<PriorityAdsManager>& type);

protected:
    IRewardedVideoAds* ChooseRewardedVideo() const override;
    IInterstitialAds* ChooseInterstitial() const override;
    IPopupAds* ChoosePopup() const override;
    IBannerAds* ChooseBanner(BannerPosition position, BannerSize size) const override;
    void OnAdShown(AdType type) override;
    void OnRewardedVideoWatchResult(const std::string& uniqueVideoID, bool completed) override;
    void OnInterstitialClosed() override;

private:
    /// In their order, without those for tests.
    std::vector<AAdverts*> Providers() const;
    template <class Unit, class... Args>
    Unit* FirstLoaded(Args... args) const;
};

} // namespace vexa
