#pragma once

#include "engine/base/Ref.h"
#include "engine/device/IAdvertService.h"

#include <functional>

namespace engine
{

class AdvertScreen;
class SceneObject;

/// How the local adverts behave, so that a test can see what the game makes of it.
enum class AdvertBehaviour
{
    /// As the player decides: seen to the end, or closed before.
    Plays,
    /// There is none.
    Refuses,
    /// Ready, but nothing comes when it is to be shown; banners don't load.
    Fails,
    /// Closed by itself before the reward.
    EndsEarly,
    /// Seen to the end, but the reward comes only some time after the advert is gone.
    RewardsLate
};

/// Acts like a phone's adverts without advertising anything: the templates "AdvertScreen" and "AdvertBanner" take their
/// place on the screen. Without them the same happens, unseen.
class LocalAdverts : public IAdvertService
{
public:
    ~LocalAdverts() override;

    AdvertBehaviour Behaviour = AdvertBehaviour::Plays;
    float Seconds = 5;
    /// Real seconds from the close to a late reward.
    float RewardDelay = 3;

    void Initialize(const std::string& applicationKey, const std::vector<std::string>& units) override;
    void SetPaused(bool paused) override {}

    void LoadBanner(BannerShape shape, BannerPlace place) override;
    void DisplayBanner() override;
    void HideBanner() override;
    bool IsBannerShown() const;

    void LoadInterstitial() override;
    bool IsInterstitialReady() override;
    void ShowInterstitial() override;

    bool IsRewardedVideoAvailable() override;
    void ShowRewardedVideo(const std::optional<std::string>& placement) override;

private:
    /// In the next frame, unless the service is gone by then.
    void Later(std::function<void()> work);
    /// In the first frame in which real time has come so far.
    void At(double realTime, std::function<void()> work);
    void ShowScreen(std::function<void(bool seenToEnd)> onClosed);

    Object _life;
    Ref<AdvertScreen> _screen;
    Ref<SceneObject> _banner;
    bool _isInitialized = false;
    bool _interstitialIsLoaded = false;
};

} // namespace engine
