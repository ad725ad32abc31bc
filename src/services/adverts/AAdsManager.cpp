#include "services/adverts/AAdsManager.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{
namespace
{

constexpr const char* Source = "Adverts";

void Tell(std::optional<bool>& news, engine::Signal<bool>& signal)
{
    // Cleared first: what a listener causes is told in the next frame.
    if (const auto state = std::exchange(news, std::nullopt))
        signal.DispatchGuarded(Source, *state);
}

void Tell(bool& news, engine::Signal<>& signal)
{
    if (std::exchange(news, false))
        signal.DispatchGuarded(Source);
}

} // namespace

void AAdsManager::Describe(engine::TypeDescription<AAdsManager>& type)
{
    type.Extends<AServiceManager>();
    type.Field("IsDeveloper", &AAdsManager::IsDeveloper);
    type.Field("MockAdverts", &AAdsManager::MockAdverts);
}

void AAdsManager::OnStarted()
{
    for (const AAdverts* each : GetAdverts())
        LinkAdvertSignals(*each);
}

void AAdsManager::LinkAdvertSignals(const AAdverts& adverts)
{
    if (IRewardedVideoAds* video = adverts.RewardedVideo())
    {
        video->OnVideoWatchResultSignal.Add(this, &AAdsManager::OnRewardedVideoWatchResult);
        video->OnVideoNotShownSignal.Add(this, &AAdsManager::OnRewardedVideoNotShown);
        video->OnVideoLoadedChangeSignal.Add(this, &AAdsManager::OnRewardedVideoAvailabilityChange);
    }
    if (IInterstitialAds* interstitial = adverts.Interstitial())
    {
        interstitial->OnInterstitialLoadedChangeSignal.Add(this, &AAdsManager::OnInterstitialLoaded);
        interstitial->OnInterstitialClosedSignal.Add(this, &AAdsManager::OnInterstitialClosed);
    }
    if (IPopupAds* popup = adverts.Popup())
    {
        popup->OnPopupLoadedChangeSignal.Add(this, &AAdsManager::OnPopupLoaded);
        popup->OnPopupClosedSignal.Add(this, &AAdsManager::OnPopupClosed);
    }
}

void AAdsManager::OnRewardedVideoWatchResult(const std::string& uniqueVideoID, bool completed)
{
    _videoResults.push_back({uniqueVideoID, completed});
    // It may be the late one of another video.
    if (uniqueVideoID == _playingVideoID)
        _rewardedVideoPlaying = false;
}

void AAdsManager::OnFrame()
{
    Tell(_rewardedVideoLoaded, OnRewardedVideoAvailabilityChangeSignal);
    for (const std::string& each : std::exchange(_videosNotShown, {}))
        OnRewardedVideoNotShownSignal.DispatchGuarded(Source, each);
    for (const VideoResult& each : std::exchange(_videoResults, {}))
        OnRewardedVideoResultSignal.DispatchGuarded(Source, each.UniqueVideoID, each.Completed);
    _isVideoPlaying = _rewardedVideoPlaying.value_or(_isVideoPlaying);
    Tell(_rewardedVideoPlaying, OnRewardedVideoPlayingChangeSignal);
    Tell(_popupLoaded, OnPopupLoadedSignal);
    Tell(_popupClosed, OnPopupClosedSignal);
    Tell(_interstitialLoaded, OnInterstitialLoadedSignal);
    Tell(_interstitialClosed, OnInterstitialClosedSignal);
}

// --- Rewarded videos, interstitials, popups ---

bool AAdsManager::IsRewardedVideoReady() const
{
    const IRewardedVideoAds* video = ChooseRewardedVideo();
    return video && video->IsLoaded();
}

bool AAdsManager::ShowRewardedVideoIfReady(const std::string& locationID)
{
    IRewardedVideoAds* video = ChooseRewardedVideo();
    if (!video || !video->ShowIfReady(locationID))
        return false;
    _playingVideoID = locationID;
    _rewardedVideoPlaying = true;
    OnAdShown(AdType::RewardedVideo);
    return true;
}

void AAdsManager::UpdateRewardedVideoAvailability()
{
    OnRewardedVideoAvailabilityChangeSignal.Dispatch(IsRewardedVideoReady());
}

bool AAdsManager::IsInterstitialReady() const
{
    const IInterstitialAds* interstitial = ChooseInterstitial();
    return interstitial && interstitial->IsLoaded();
}

bool AAdsManager::ShowInterstitialIfReady(const std::string&)
{
    IInterstitialAds* interstitial = ChooseInterstitial();
    if (!interstitial || !interstitial->ShowIfReady())
        return false;
    OnAdShown(AdType::Interstitial);
    return true;
}

bool AAdsManager::IsPopupReady() const
{
    const IPopupAds* popup = ChoosePopup();
    return popup && popup->IsLoaded();
}

bool AAdsManager::ShowPopupIfReady(const std::string& source)
{
    IPopupAds* popup = ChoosePopup();
    if (!popup || !popup->ShowIfReady(source))
        return false;
    OnAdShown(AdType::Popup);
    return true;
}

// --- Banners ---

bool AAdsManager::IsBannerReady() const
{
    const IBannerAds* banner = ChooseBanner(BannerPosition::Top, BannerSize::Normal);
    return banner && banner->IsLoaded(BannerPosition::Top, BannerSize::Normal);
}

bool AAdsManager::ShowBannerIfReady(BannerPosition position, BannerSize size)
{
    if (!_banner)
        _banner = ChooseBanner(position, size);
    _bannerVisible = _banner && _banner->ShowIfReady(position, size);
    if (_bannerVisible)
        OnBannerVisibilityChangeSignal.Dispatch(true);
    return _bannerVisible;
}

void AAdsManager::HideBanner(BannerPosition position)
{
    if (!_banner || !_bannerVisible)
        return;
    _banner->Hide(position);
    OnBannerVisibilityChangeSignal.Dispatch(false);
}

} // namespace vexa
