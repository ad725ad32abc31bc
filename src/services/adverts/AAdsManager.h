#pragma once

#include "core/AServiceManager.h"
#include "services/adverts/AAdverts.h"

#include <optional>
#include <vector>

namespace vexa
{

/// Adverts of one or several providers. What they report is passed on once a frame: of a state the last word, of the
/// videos' results every one.
class AAdsManager : public AServiceManager<IAds>, public IAds
{
public:
    /// Prefers the adverts for tests, as far as they are loaded.
    bool IsDeveloper = false;
    engine::Ref<AAdverts> MockAdverts;

    bool IsRewardedVideoReady() const override;
    bool IsRewardedVideoTurnedOff() const override { return false; }
    bool ShowRewardedVideoIfReady(const std::string& locationID) override;
    bool IsRewardedVideoPlaying() const override { return _isVideoPlaying; }
    /// Tells everybody again.
    void UpdateRewardedVideoAvailability();

    bool IsInterstitialReady() const;
    bool ShowInterstitialIfReady(const std::string& source) override;
    engine::Signal<bool> OnInterstitialLoadedSignal;
    engine::Signal<> OnInterstitialClosedSignal;

    bool IsPopupReady() const;
    bool ShowPopupIfReady(const std::string& source);
    engine::Signal<bool> OnPopupLoadedSignal;
    engine::Signal<> OnPopupClosedSignal;

    bool IsBannerReady() const;
    bool ShowBannerIfReady(BannerPosition position, BannerSize size) override;
    void HideBanner(BannerPosition position) override;
    engine::Signal<bool> OnBannerVisibilityChangeSignal;

    /// The game's providers.
    virtual std::vector<AAdverts*> GetAdverts() const = 0;
    template <class T>
    std::vector<T*> GetAdverts() const
    {
        std::vector<T*> found;
        for (AAdverts* each : GetAdverts())
            if (T* match = dynamic_cast<T*>(each))
                found.push_back(match);
        return found;
    }

    static void Describe(engine::TypeDescription<AAdsManager>& type);

protected:
    enum class AdType
    {
        Interstitial,
        RewardedVideo,
        Popup
    };

    // Which one to ask; null for none.

    virtual IRewardedVideoAds* ChooseRewardedVideo() const = 0;
    virtual IInterstitialAds* ChooseInterstitial() const = 0;
    virtual IPopupAds* ChoosePopup() const = 0;
    virtual IBannerAds* ChooseBanner(BannerPosition position, BannerSize size) const = 0;
    /// It is on the screen.
    virtual void OnAdShown(AdType type) {}

    template <class Unit>
    Unit* LoadedMock() const
    {
        Unit* unit = IsDeveloper && MockAdverts ? MockAdverts->Unit<Unit>() : nullptr;
        return unit && unit->IsLoaded() ? unit : nullptr;
    }

    // Providers report here.

    void LinkAdvertSignals(const AAdverts& adverts);
    virtual void OnRewardedVideoWatchResult(const std::string& uniqueVideoID, bool completed);
    virtual void OnInterstitialClosed() { _interstitialClosed = true; }

    void OnStarted() override;
    void OnFrame() override;

private:
    struct VideoResult
    {
        std::string UniqueVideoID;
        bool Completed;
    };

    void OnRewardedVideoNotShown(const std::string& uniqueVideoID) { _videosNotShown.push_back(uniqueVideoID); }
    void OnRewardedVideoAvailabilityChange(bool loaded) { _rewardedVideoLoaded = loaded; }
    void OnPopupLoaded(bool loaded) { _popupLoaded = loaded; }
    void OnPopupClosed() { _popupClosed = true; }
    void OnInterstitialLoaded(bool loaded) { _interstitialLoaded = loaded; }

    // What there is to tell in the next frame.

    std::optional<bool> _rewardedVideoLoaded;
    std::vector<std::string> _videosNotShown;
    std::vector<VideoResult> _videoResults;
    std::optional<bool> _rewardedVideoPlaying;
    std::optional<bool> _popupLoaded;
    bool _popupClosed = false;
    std::optional<bool> _interstitialLoaded;
    bool _interstitialClosed = false;

    std::string _playingVideoID;
    bool _isVideoPlaying = false;
    /// The first one that was chosen shows all banners.
    engine::Ref<IBannerAds> _banner;
    bool _bannerVisible = false;
};

} // namespace vexa
