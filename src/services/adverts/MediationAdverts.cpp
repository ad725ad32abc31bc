#include "services/adverts/MediationAdverts.h"

#include "engine/describe/TypeDescription.h"
#include "engine/device/DeviceServices.h"

namespace vexa
{
namespace
{

engine::IAdvertService& Service()
{
    return MediationAdverts::Service();
}

engine::BannerShape ShapeOf(BannerSize size)
{
    if (size == BannerSize::Large)
        return engine::BannerShape::Large;
    const bool fixed = size == BannerSize::Undefined || size == BannerSize::Small;
    return fixed ? engine::BannerShape::Standard : engine::BannerShape::Adaptive;
}

} // namespace

engine::IAdvertService& MediationAdverts::Service()
{
    return *engine::DeviceServices::Get().Adverts;
}

void MediationAdverts::Describe(engine::TypeDescription<MediationAdverts>& type)
{
    type.Extends<AAdverts>();
    type.Field("AndroidAppID", &MediationAdverts::AndroidAppID);
}

void MediationAdverts::OnCreated()
{
    AAdverts::OnCreated();
    if (Banner())
        Service().Initialize(AndroidAppID, {"banner"});
    if (Interstitial())
        Service().Initialize(AndroidAppID, {"interstitial"});
    if (RewardedVideo())
        Service().Initialize(AndroidAppID, {"rewardedvideo"});
}

// --- Rewarded videos ---

void MediationRewardedVideoAds::Describe(engine::TypeDescription<MediationRewardedVideoAds>& type)
{
    type.Field("RewardDelay", &MediationRewardedVideoAds::RewardDelay);
}

void MediationRewardedVideoAds::OnStarted()
{
    Service().OnRewardedVideoRewarded.Add(this, &MediationRewardedVideoAds::OnRewarded);
    Service().OnRewardedVideoEnded.Add(this, &MediationRewardedVideoAds::OnEnded);
    Service().OnRewardedVideoClosed.Add(this, &MediationRewardedVideoAds::OnClosed);
    Service().OnRewardedVideoShowFailed.Add(this, &MediationRewardedVideoAds::OnShowFailed);
    Service().OnRewardedVideoAvailabilityChanged.Add(this, &MediationRewardedVideoAds::TellAvailability);
    _isInitialized = true;
    TellAvailability(true);
}

bool MediationRewardedVideoAds::IsLoaded(const std::string&) const
{
    return _isInitialized && !_video && Service().IsRewardedVideoAvailable();
}

bool MediationRewardedVideoAds::ShowIfReady(const std::string& uniqueVideoID, const std::string& adTag)
{
    if (!IsLoaded())
        return false;
    _video = {.UniqueID = uniqueVideoID};
    if (_unrewarded && !_unrewarded->SeenToEnd)
        _unrewarded.reset();
    Service().ShowRewardedVideo(adTag.empty() ? std::nullopt : std::optional(adTag));
    return true;
}

void MediationRewardedVideoAds::End(std::optional<Video>& video, bool watched)
{
    const std::string uniqueID = std::exchange(video, std::nullopt)->UniqueID;
    OnVideoWatchResultSignal.Dispatch(uniqueID, watched);
    TellAvailability(true);
}

void MediationRewardedVideoAds::OnRewarded(const std::string&)
{
    // Nobody says whose it is, but a video that was not seen to its end has not earned one yet.
    if (_video && (_video->SeenToEnd || !_unrewarded))
        End(_video, true);
    else if (_unrewarded && _unrewarded->SeenToEnd)
        _unrewarded.reset();
    else if (_unrewarded)
        End(_unrewarded, true);
}

void MediationRewardedVideoAds::OnEnded()
{
    if (_video)
        _video->SeenToEnd = true;
}

void MediationRewardedVideoAds::OnClosed()
{
    if (_video && !std::exchange(_video->IsClosed, true))
    {
        if (_video->SeenToEnd)
            EndUnrewarded();
        else
            StartRoutine(WaitForReward());
    }
    TellAvailability(true);
}

engine::Routine MediationRewardedVideoAds::WaitForReward()
{
    co_await engine::RealSeconds(RewardDelay);
    if (_video && _video->IsClosed)
        EndUnrewarded();
}

void MediationRewardedVideoAds::EndUnrewarded()
{
    _unrewarded = _video;
    End(_video, _video->SeenToEnd);
}

void MediationRewardedVideoAds::OnShowFailed(const std::string&)
{
    if (!_video || _video->IsClosed)
        return;
    OnVideoNotShownSignal.Dispatch(_video->UniqueID);
    End(_video, false);
}

// --- Interstitials ---

void MediationInterstitialAds::Describe(engine::TypeDescription<MediationInterstitialAds>& type)
{
    type.Field("AutoPreload", &MediationInterstitialAds::AutoPreload);
    type.Field("AutoPreloadDelay", &MediationInterstitialAds::AutoPreloadDelay);
    type.Field("TryLoadOnFailedShowRequest", &MediationInterstitialAds::TryLoadOnFailedShowRequest);
    type.Field("ReloadAfterShown", &MediationInterstitialAds::ReloadAfterShown);
}

void MediationInterstitialAds::OnStarted()
{
    Service().OnInterstitialReady.Add(this, &MediationInterstitialAds::OnReady);
    Service().OnInterstitialLoadFailed.Add(this, &MediationInterstitialAds::OnLoadFailed);
    Service().OnInterstitialClosed.Add(this, &MediationInterstitialAds::OnClosed);
    if (AutoPreload)
        StartRoutine(Preload());
}

engine::Routine MediationInterstitialAds::Preload()
{
    co_await engine::Seconds(AutoPreloadDelay);
    Load();
}

bool MediationInterstitialAds::IsLoaded(const std::string&) const
{
    return Service().IsInterstitialReady();
}

void MediationInterstitialAds::Load()
{
    if (_isLoading || IsLoaded())
        return;
    _isLoading = true;
    Service().LoadInterstitial();
}

bool MediationInterstitialAds::ShowIfReady(const std::string&)
{
    if (IsLoaded())
    {
        Service().ShowInterstitial();
        return true;
    }
    if (TryLoadOnFailedShowRequest)
        Load();
    return false;
}

void MediationInterstitialAds::OnReady()
{
    _isLoading = false;
    OnInterstitialLoadedChangeSignal.Dispatch(IsLoaded());
}

void MediationInterstitialAds::OnClosed()
{
    OnInterstitialClosedSignal.Dispatch();
    if (ReloadAfterShown)
        Load();
}

// --- Banners ---

void MediationBannerAds::Describe(engine::TypeDescription<MediationBannerAds>& type)
{
    type.Field("AutoPreload", &MediationBannerAds::AutoPreload);
    type.Field("AutoPreloadDelay", &MediationBannerAds::AutoPreloadDelay);
    type.Field("PreloadSize", &MediationBannerAds::PreloadSize);
    type.Field("PreloadPosition", &MediationBannerAds::PreloadPosition);
}

void MediationBannerAds::OnStarted()
{
    Service().OnBannerLoaded.Add(this, &MediationBannerAds::OnLoaded);
    Service().OnBannerLoadFailed.Add(this, &MediationBannerAds::OnLoadFailed);
    Service().OnBannerScreenPresented.Add(this, &MediationBannerAds::HideUnlessShown);
    if (AutoPreload)
        StartRoutine(Preload());
}

engine::Routine MediationBannerAds::Preload()
{
    co_await engine::Seconds(AutoPreloadDelay);
    if (_isShown)
        co_return;
    Load(PreloadPosition, PreloadSize);
    Hide(PreloadPosition);
}

bool MediationBannerAds::IsLoaded(BannerPosition position, BannerSize size) const
{
    return _isLoaded && position == _position && size == _size;
}

bool MediationBannerAds::Load(BannerPosition position, BannerSize size)
{
    if (_isLoading || IsLoaded(position, size))
        return false;
    _position = position;
    _size = size;
    _isLoaded = false;
    _isLoading = true;
    Service().LoadBanner(ShapeOf(size),
                         position == BannerPosition::Top ? engine::BannerPlace::Top : engine::BannerPlace::Bottom);
    return true;
}

bool MediationBannerAds::ShowIfReady(BannerPosition position, BannerSize size)
{
    if (IsLoaded(position, size))
        Service().DisplayBanner();
    else
        Load(position, size);
    _isShown = true;
    return true;
}

void MediationBannerAds::Hide(BannerPosition)
{
    if (_isLoaded)
        Service().HideBanner();
    _isShown = false;
}

void MediationBannerAds::OnLoaded()
{
    _isLoaded = true;
    _isLoading = false;
    HideUnlessShown();
}

void MediationBannerAds::HideUnlessShown()
{
    if (!_isShown)
        Service().HideBanner();
}

} // namespace vexa
