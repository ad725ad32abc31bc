#include "services/adverts/PriorityAdsManager.h"

#include "engine/audio/Audio.h"
#include "engine/describe/TypeDescription.h"

namespace vexa
{
namespace
{

template <class Unit>
void TellUnit(const AAdverts& adverts)
{
    if (auto* listener = dynamic_cast<IOnAdShownListener*>(adverts.Unit<Unit>()))
        listener->OnAdShown();
}

} // namespace

void PriorityAdsManager::Describe(engine::TypeDescription<PriorityAdsManager>& type)
{
    type.Extends<AAdsManager>();
    type.Field("FirstPriority", &PriorityAdsManager::FirstPriority);
    type.Field("MiddleRoundRobin", &PriorityAdsManager::MiddleRoundRobin);
    type.Field("BackFill", &PriorityAdsManager::BackFill);
    type.Field("MuteOnInterstitial", &PriorityAdsManager::MuteOnInterstitial);
}

std::vector<AAdverts*> PriorityAdsManager::Providers() const
{
    std::vector<AAdverts*> all;
    for (const auto* group : {&FirstPriority, &MiddleRoundRobin, &BackFill})
        for (const auto& each : *group)
            if (each)
                all.push_back(each.Get());
    return all;
}

std::vector<AAdverts*> PriorityAdsManager::GetAdverts() const
{
    std::vector<AAdverts*> all = Providers();
    if (MockAdverts)
        all.push_back(MockAdverts.Get());
    return all;
}

template <class Unit, class... Args>
Unit* PriorityAdsManager::FirstLoaded(Args... args) const
{
    for (const AAdverts* each : Providers())
        if (Unit* unit = each->Unit<Unit>(); unit && unit->IsLoaded(args...))
            return unit;
    return nullptr;
}

IRewardedVideoAds* PriorityAdsManager::ChooseRewardedVideo() const
{
    IRewardedVideoAds* mock = LoadedMock<IRewardedVideoAds>();
    return mock ? mock : FirstLoaded<IRewardedVideoAds>();
}

IInterstitialAds* PriorityAdsManager::ChooseInterstitial() const
{
    IInterstitialAds* mock = LoadedMock<IInterstitialAds>();
    return mock ? mock : FirstLoaded<IInterstitialAds>();
}

IPopupAds* PriorityAdsManager::ChoosePopup() const
{
    return FirstLoaded<IPopupAds>();
}

IBannerAds* PriorityAdsManager::ChooseBanner(BannerPosition position, BannerSize) const
{
    return FirstLoaded<IBannerAds>(position, BannerSize::Normal);
}

void PriorityAdsManager::OnAdShown(AdType type)
{
    if (type == AdType::RewardedVideo || (type == AdType::Interstitial && MuteOnInterstitial))
        engine::Audio::Get().SetPaused(true);
    const auto told = IsDeveloper && MockAdverts ? std::vector{MockAdverts.Get()} : Providers();
    for (const AAdverts* each : told)
    {
        if (type == AdType::RewardedVideo)
            TellUnit<IRewardedVideoAds>(*each);
        else if (type == AdType::Interstitial)
            TellUnit<IInterstitialAds>(*each);
        else
            TellUnit<IPopupAds>(*each);
    }
}

void PriorityAdsManager::OnRewardedVideoWatchResult(const std::string& uniqueVideoID, bool completed)
{
    engine::Audio::Get().SetPaused(false);
    AAdsManager::OnRewardedVideoWatchResult(uniqueVideoID, completed);
}

void PriorityAdsManager::OnInterstitialClosed()
{
    if (MuteOnInterstitial)
        engine::Audio::Get().SetPaused(false);
    AAdsManager::OnInterstitialClosed();
}

} // namespace vexa
