#pragma once

#include "engine/device/IAdvertService.h"
#include "services/adverts/AAdverts.h"

namespace vexa
{

/// The adverts of the device's advert service. Its units stand beside it.
class MediationAdverts : public AAdverts
{
public:
    /// By which the service knows the game.
    std::string AndroidAppID;

    static engine::IAdvertService& Service();
    static void Describe(engine::TypeDescription<MediationAdverts>& type);

protected:
    void OnCreated() override;

private:
    void OnApplicationPause(bool paused) override { Service().SetPaused(paused); }
};

/// One video at a time, and for each one result. What was seen to its end counts as soon as it is closed, however late
/// the service is with its reward. Some services never say that a video has ended: without a reward it counts as broken
/// off after a while, and a reward that comes even later still counts.
class MediationRewardedVideoAds : public engine::Component, public IRewardedVideoAds
{
public:
    /// Real seconds that a reward may take after the close.
    float RewardDelay = 1;

    bool ShowIfReady(const std::string& uniqueVideoID, const std::string& adTag) override;
    bool IsLoaded(const std::string& adTag = {}) const override;

    static void Describe(engine::TypeDescription<MediationRewardedVideoAds>& type);

private:
    struct Video
    {
        std::string UniqueID;
        bool SeenToEnd = false;
        bool IsClosed = false;
    };

    void OnStarted() override;
    /// Tells everybody, and that the next one may be watched.
    void End(std::optional<Video>& video, bool watched);
    void EndUnrewarded();
    void OnRewarded(const std::string& placement);
    void OnEnded();
    void OnClosed();
    void OnShowFailed(const std::string& error);
    void TellAvailability(bool) { OnVideoLoadedChangeSignal.Dispatch(IsLoaded()); }
    engine::Routine WaitForReward();

    /// Until it has a result.
    std::optional<Video> _video;
    /// The last one that had its result before its reward, which may still come.
    std::optional<Video> _unrewarded;
    bool _isInitialized = false;
};

class MediationInterstitialAds : public engine::Component, public IInterstitialAds
{
public:
    bool AutoPreload = true;
    /// Seconds after the start, which has enough to load.
    float AutoPreloadDelay = 5;
    bool TryLoadOnFailedShowRequest = true;
    bool ReloadAfterShown = true;

    bool ShowIfReady(const std::string& adTag) override;
    bool IsLoaded(const std::string& adTag = {}) const override;
    void Load();

    static void Describe(engine::TypeDescription<MediationInterstitialAds>& type);

private:
    void OnStarted() override;
    void OnReady();
    void OnLoadFailed(const std::string&) { _isLoading = false; }
    void OnClosed();
    engine::Routine Preload();

    bool _isLoading = false;
};

class MediationBannerAds : public engine::Component, public IBannerAds
{
public:
    bool AutoPreload = true;
    float AutoPreloadDelay = 5;
    BannerSize PreloadSize = BannerSize::Normal;
    BannerPosition PreloadPosition = BannerPosition::Bottom;

    bool ShowIfReady(BannerPosition position, BannerSize size) override;
    void Hide(BannerPosition position) override;
    bool IsLoaded(BannerPosition position, BannerSize size) const override;
    /// False when it is there already, or another one is on its way.
    bool Load(BannerPosition position, BannerSize size);
    bool IsShown() const { return _isShown; }

    static void Describe(engine::TypeDescription<MediationBannerAds>& type);

private:
    void OnStarted() override;
    void OnLoaded();
    void OnLoadFailed(const std::string&) { _isLoaded = _isLoading = false; }
    void HideUnlessShown();
    engine::Routine Preload();

    BannerSize _size = BannerSize::Undefined;
    BannerPosition _position = BannerPosition::None;
    bool _isLoaded = false;
    bool _isLoading = false;
    bool _isShown = false;
};

} // namespace vexa
