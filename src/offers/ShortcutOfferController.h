#pragma once

#include "offers/DiminishingOffers.h"
#include "services/adverts/VideoButton.h"
#include "view/windows/WindowDefinition.h"

namespace vexa
{
class ARewardDisplay;
}

namespace skarn
{

/// A video button whose rewards take turns. All of them together go through the list, whatever screen they are on.
class ShortcutOfferController : public VideoButton
{
public:
    engine::Ref<vexa::ARewardDisplay> RewardsDisplay;
    /// Without one the reward is added at once.
    engine::Ref<vexa::WindowDefinition> ClaimRewardWindow;
    /// From one ShowNextOffer to the next.
    std::int32_t VideoLimitPerPage = 3;
    std::vector<std::shared_ptr<vexa::IOfferDefinition>> Offers;

    /// For every screen that is opened.
    void ShowNextOffer();

    static void Describe(engine::TypeDescription<ShortcutOfferController>& type);

protected:
    bool IsVideoAndRewardReady() const override;
    void OnVideoWatched() override;

private:
    struct Proposal
    {
        std::shared_ptr<vexa::IOfferDefinition> Definition;
        vexa::OfferInstance Instance;
    };

    Proposal FindNextOffer() const;
    void GetNextOffer();

    Proposal _current;
    std::int32_t _videoCounter = 0;
};

} // namespace skarn
