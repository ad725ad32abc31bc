#pragma once

#include "engine/object/SceneObject.h"
#include "services/adverts/IAds.h"

namespace vexa
{

// The kinds of adverts that one provider has. Each is a component beside its AAdverts.

class IBannerAds
{
public:
    virtual ~IBannerAds() = default;
    /// True when it shows, now or as soon as it is loaded.
    virtual bool ShowIfReady(BannerPosition position, BannerSize size) = 0;
    virtual void Hide(BannerPosition position) = 0;
    virtual bool IsLoaded(BannerPosition position, BannerSize size) const = 0;
};

class IInterstitialAds
{
public:
    virtual ~IInterstitialAds() = default;
    virtual bool ShowIfReady(const std::string& adTag = {}) = 0;
    virtual bool IsLoaded(const std::string& adTag = {}) const = 0;
    engine::Signal<bool> OnInterstitialLoadedChangeSignal;
    engine::Signal<> OnInterstitialClosedSignal;
};

class IPopupAds
{
public:
    virtual ~IPopupAds() = default;
    virtual bool ShowIfReady(const std::string& source, const std::string& adTag = {}) = 0;
    virtual bool IsLoaded(const std::string& adTag = {}) const = 0;
    engine::Signal<bool> OnPopupLoadedChangeSignal;
    engine::Signal<> OnPopupClosedSignal;
};

class IRewardedVideoAds
{
public:
    virtual ~IRewardedVideoAds() = default;
    virtual bool ShowIfReady(const std::string& uniqueVideoID, const std::string& adTag = {}) = 0;
    virtual bool IsLoaded(const std::string& adTag = {}) const = 0;
    engine::Signal<bool> OnVideoLoadedChangeSignal;
    /// See IAds::OnRewardedVideoResultSignal.
    engine::Signal<const std::string&, bool> OnVideoWatchResultSignal;
    /// It never came onto the screen. The result follows.
    engine::Signal<const std::string&> OnVideoNotShownSignal;
};

/// A unit that wants to know when an advert of its kind was shown, also one of another provider.
class IOnAdShownListener
{
public:
    virtual ~IOnAdShownListener() = default;
    virtual void OnAdShown() = 0;
};

/// The adverts of one provider.
class AAdverts : public engine::Component
{
public:
    /// Takes its object along when scenes change. For one at the root of a scene.
    bool SetDontDestroyOnLoad = true;

    // Null when it has none, or a disabled one.

    IBannerAds* Banner() const { return Unit<IBannerAds>(); }
    IInterstitialAds* Interstitial() const { return Unit<IInterstitialAds>(); }
    IPopupAds* Popup() const { return Unit<IPopupAds>(); }
    IRewardedVideoAds* RewardedVideo() const { return Unit<IRewardedVideoAds>(); }
    template <class T>
    T* Unit() const
    {
        T* unit = GetSceneObject().GetComponent<T>();
        return unit && dynamic_cast<engine::Component&>(*unit).Enabled() ? unit : nullptr;
    }

    static void Describe(engine::TypeDescription<AAdverts>& type);

protected:
    void OnCreated() override;
};

} // namespace vexa
