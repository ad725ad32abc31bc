#pragma once

#include "services/adverts/AAdsManager.h"

namespace vexa
{

/// Adverts of one provider.
class SingleAdsManager : public AAdsManager
{
public:
    engine::Ref<AAdverts> Adverts;

    using AAdsManager::GetAdverts;
    std::vector<AAdverts*> GetAdverts() const override;

    static void Describe(engine::TypeDescription<SingleAdsManager>& type);

protected:
    IRewardedVideoAds* ChooseRewardedVideo() const override { return MockOr<IRewardedVideoAds>(); }
    IInterstitialAds* ChooseInterstitial() const override { return MockOr<IInterstitialAds>(); }
    IPopupAds* ChoosePopup() const override { return Adverts ? Adverts->Popup() : nullptr; }
    IBannerAds* ChooseBanner(BannerPosition, BannerSize) const override
    {
        return Adverts ? Adverts->Banner() : nullptr;
    }

private:
    /// Loaded or not: asking one that is not loaded makes it load.
    template <class Unit>
    Unit* MockOr() const
    {
        if (Unit* mock = LoadedMock<Unit>())
            return mock;
        return Adverts ? Adverts->Unit<Unit>() : nullptr;
    }
};

} // namespace vexa
