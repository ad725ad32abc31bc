#pragma once

#include "engine/base/Signal.h"

#include <optional>
#include <string>
#include <vector>

namespace engine
{

enum class BannerShape
{
    Standard,
    Large,
    /// As high as suits the screen.
    Adaptive
};

enum class BannerPlace
{
    Top,
    Bottom
};

/// Brings adverts of three kinds to the screen. What becomes of them is told by the signals, some frames later and on
/// the main thread.
class IAdvertService
{
public:
    virtual ~IAdvertService() = default;

    /// Once for each kind that the game uses.
    virtual void Initialize(const std::string& applicationKey, const std::vector<std::string>& units) = 0;
    virtual void SetPaused(bool paused) = 0;

    /// A strip at the edge of the screen. It shows as soon as it is loaded, unless it is hidden again.
    virtual void LoadBanner(BannerShape shape, BannerPlace place) = 0;
    virtual void DisplayBanner() = 0;
    virtual void HideBanner() = 0;
    Signal<> OnBannerLoaded;
    Signal<const std::string&> OnBannerLoadFailed;
    Signal<> OnBannerClicked;
    Signal<> OnBannerScreenPresented;
    Signal<> OnBannerScreenDismissed;
    Signal<> OnBannerLeftApplication;

    /// Takes the whole screen for a moment.
    virtual void LoadInterstitial() = 0;
    virtual bool IsInterstitialReady() = 0;
    virtual void ShowInterstitial() = 0;
    Signal<> OnInterstitialReady;
    Signal<const std::string&> OnInterstitialLoadFailed;
    Signal<> OnInterstitialShowSucceeded;
    Signal<const std::string&> OnInterstitialShowFailed;
    Signal<> OnInterstitialClicked;
    Signal<> OnInterstitialOpened;
    Signal<> OnInterstitialClosed;

    /// A video that the player chooses to watch for a reward. It loads on its own.
    virtual bool IsRewardedVideoAvailable() = 0;
    virtual void ShowRewardedVideo(const std::optional<std::string>& placement = {}) = 0;
    Signal<> OnRewardedVideoOpened;
    Signal<> OnRewardedVideoClosed;
    Signal<bool> OnRewardedVideoAvailabilityChanged;
    Signal<> OnRewardedVideoStarted;
    Signal<> OnRewardedVideoEnded;
    /// It was watched to its end. With the placement.
    Signal<const std::string&> OnRewardedVideoRewarded;
    Signal<const std::string&> OnRewardedVideoShowFailed;
    Signal<const std::string&> OnRewardedVideoClicked;
};

} // namespace engine
