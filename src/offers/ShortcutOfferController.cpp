#include "offers/ShortcutOfferController.h"

#include "economy/rewards/ARewardDisplay.h"
#include "engine/base/Context.h"
#include "engine/describe/TypeDescription.h"
#include "money/exchange/ClaimReward.h"

namespace skarn
{
namespace
{

/// The last offer that was proposed anywhere.
struct Rotation
{
    std::size_t Next = 0;
};

Rotation& SharedRotation()
{
    return engine::Context::Get<Rotation>();
}

} // namespace

void ShortcutOfferController::Describe(engine::TypeDescription<ShortcutOfferController>& type)
{
    type.Extends<VideoButton>();
    type.Field("RewardsDisplay", &ShortcutOfferController::RewardsDisplay);
    type.Field("ClaimRewardWindow", &ShortcutOfferController::ClaimRewardWindow);
    type.Field("VideoLimitPerPage", &ShortcutOfferController::VideoLimitPerPage);
    type.Field("Offers", &ShortcutOfferController::Offers);
}

void ShortcutOfferController::ShowNextOffer()
{
    _videoCounter = 0;
    GetNextOffer();
    UpdateState();
}

ShortcutOfferController::Proposal ShortcutOfferController::FindNextOffer() const
{
    std::size_t& next = SharedRotation().Next;
    for (std::size_t i = 0; i < Offers.size() && _videoCounter < VideoLimitPerPage; ++i)
    {
        const std::size_t index = (next + i) % Offers.size();
        vexa::OfferInstance instance = Offers[index] ? Offers[index]->CreateOfferInstance() : vexa::OfferInstance();
        if (instance.OfferID.empty() || !instance.RewardInstance)
            continue;
        next = index + 1;
        return {Offers[index], std::move(instance)};
    }
    return {};
}

void ShortcutOfferController::GetNextOffer()
{
    _current = FindNextOffer();
    SetLocationID(_current.Instance.OfferID);
    SetReward(_current.Instance.RewardInstance,
              [offer = std::dynamic_pointer_cast<ADiminishingTimedOfferDefinition>(_current.Definition),
               id = _current.Instance.OfferID]
              {
                  if (offer)
                      offer->OfferConsumed(id);
              });
    if (RewardsDisplay)
        RewardsDisplay->SetReward(_current.Instance.RewardInstance);
}

bool ShortcutOfferController::IsVideoAndRewardReady() const
{
    return VideoButton::IsVideoAndRewardReady() && _current.Instance.RewardInstance;
}

void ShortcutOfferController::OnVideoWatched()
{
    ClaimReward(Reward(), ClaimRewardWindow.Get(), this);
    ++_videoCounter;
    GetNextOffer();
}

} // namespace skarn
