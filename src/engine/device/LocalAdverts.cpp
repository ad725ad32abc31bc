#include "engine/device/LocalAdverts.h"

#include "engine/base/Clock.h"
#include "engine/base/MainThread.h"
#include "engine/content/Content.h"
#include "engine/content/Instantiate.h"
#include "engine/device/AdvertScreen.h"
#include "engine/object/Scene.h"
#include "engine/ui/RectTransform.h"

namespace engine
{
namespace
{

const std::string NothingToShow = "No advert";

/// A copy of the template, or a bare object, that outlives the scenes.
SceneObject& MakeKept(const char* name)
{
    const SceneObject* original = Content::Get().FindTemplate(name);
    SceneObject& made = original ? Instantiate(*original) : SceneObject::Create(name);
    Scenes::Get().KeepAcrossScenes(made);
    return made;
}

} // namespace

LocalAdverts::~LocalAdverts() = default;

void LocalAdverts::Later(std::function<void()> work)
{
    MainThread::Post(
        [life = _life.GetLife(), work = std::move(work)]
        {
            if (life.Alive())
                work();
        });
}

void LocalAdverts::At(double realTime, std::function<void()> work)
{
    Later(
        [this, realTime, work = std::move(work)]
        {
            if (Clock::Get().RealTime() < realTime)
                At(realTime, work);
            else
                work();
        });
}

void LocalAdverts::Initialize(const std::string&, const std::vector<std::string>&)
{
    if (std::exchange(_isInitialized, true))
        return;
    Later([this] { OnRewardedVideoAvailabilityChanged.Dispatch(IsRewardedVideoAvailable()); });
}

void LocalAdverts::ShowScreen(std::function<void(bool)> onClosed)
{
    const bool endsEarly = Behaviour == AdvertBehaviour::EndsEarly;
    const auto close = [this, life = _life.GetLife(), endsEarly, onClosed = std::move(onClosed)](bool seenToEnd)
    {
        if (!life.Alive())
            return;
        _screen = nullptr;
        onClosed(seenToEnd && !endsEarly);
    };
    _screen = &MakeKept("AdvertScreen").GetOrAddComponent<AdvertScreen>();
    _screen->Begin(endsEarly ? Seconds / 2 : Seconds, close);
}

// --- Banner ---

void LocalAdverts::LoadBanner(BannerShape shape, BannerPlace place)
{
    HideBanner();
    if (_banner)
        Destroy(_banner.Get());
    _banner = nullptr;
    if (Behaviour == AdvertBehaviour::Refuses || Behaviour == AdvertBehaviour::Fails)
        return Later([this] { OnBannerLoadFailed.Dispatch(NothingToShow); });

    _banner = &MakeKept("AdvertBanner");
    const SceneObject* strip = _banner->FindChild("Canvas/Safe/Strip");
    if (auto* area = strip ? dynamic_cast<RectTransform*>(&strip->GetTransform()) : nullptr)
    {
        const float edge = place == BannerPlace::Top ? 1.0f : 0.0f;
        area->SetAnchors({0, edge}, {1, edge});
        area->SetPivot({0.5f, edge});
        area->SetAnchoredPosition({0, 0});
        if (shape == BannerShape::Large)
            area->SetHeight(area->Size().y * 2);
    }
    Later([this] { OnBannerLoaded.Dispatch(); });
}

void LocalAdverts::DisplayBanner()
{
    if (_banner)
        _banner->SetActive(true);
}

void LocalAdverts::HideBanner()
{
    if (_banner)
        _banner->SetActive(false);
}

bool LocalAdverts::IsBannerShown() const
{
    return _banner && _banner->ActiveSelf();
}

// --- Interstitial ---

void LocalAdverts::LoadInterstitial()
{
    Later(
        [this]
        {
            if (Behaviour == AdvertBehaviour::Refuses)
                return OnInterstitialLoadFailed.Dispatch(NothingToShow);
            _interstitialIsLoaded = true;
            OnInterstitialReady.Dispatch();
        });
}

bool LocalAdverts::IsInterstitialReady()
{
    return _interstitialIsLoaded && !_screen && Behaviour != AdvertBehaviour::Refuses;
}

void LocalAdverts::ShowInterstitial()
{
    if (!IsInterstitialReady() || Behaviour == AdvertBehaviour::Fails)
        return Later([this] { OnInterstitialShowFailed.Dispatch(NothingToShow); });
    _interstitialIsLoaded = false;
    ShowScreen([this](bool) { OnInterstitialClosed.Dispatch(); });
    Later(
        [this]
        {
            OnInterstitialOpened.Dispatch();
            OnInterstitialShowSucceeded.Dispatch();
        });
}

// --- Rewarded video ---

bool LocalAdverts::IsRewardedVideoAvailable()
{
    return _isInitialized && !_screen && Behaviour != AdvertBehaviour::Refuses;
}

void LocalAdverts::ShowRewardedVideo(const std::optional<std::string>& placement)
{
    if (!IsRewardedVideoAvailable() || Behaviour == AdvertBehaviour::Fails)
        return Later([this] { OnRewardedVideoShowFailed.Dispatch(NothingToShow); });
    ShowScreen(
        [this, placement = placement.value_or("")](bool seenToEnd)
        {
            const auto reward = [this, placement] { OnRewardedVideoRewarded.Dispatch(placement); };
            if (seenToEnd)
            {
                OnRewardedVideoEnded.Dispatch();
                if (Behaviour == AdvertBehaviour::RewardsLate)
                    At(Clock::Get().RealTime() + RewardDelay, reward);
                else
                    reward();
            }
            OnRewardedVideoClosed.Dispatch();
        });
    Later(
        [this]
        {
            OnRewardedVideoOpened.Dispatch();
            OnRewardedVideoStarted.Dispatch();
        });
}

} // namespace engine
