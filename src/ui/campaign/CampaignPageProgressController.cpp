#include "ui/campaign/CampaignPageProgressController.h"

#include "engine/describe/TypeDescription.h"

namespace skarn
{
namespace
{

void Show(const engine::Ref<engine::SceneObject>& group, bool shown)
{
    if (group)
        group->SetActive(shown);
}

} // namespace

void CampaignPageProgressController::SetProgress(std::int32_t percentage, bool giftClaimed, std::int32_t giftsClaimed)
{
    _numberOfGiftsClaimed = giftsClaimed;
    const bool complete = percentage >= 100;
    _clicks.Clear();
    if (complete && !giftClaimed)
        _clicks.Add(GiftButton->OnClick, this, &CampaignPageProgressController::OnClick);
    if (PercentageText)
        PercentageText->SetText(std::to_string(percentage) + "%");
    if (PercentageBar)
        PercentageBar->SetFillAmount(static_cast<float>(percentage) / 100);
    Show(PercentageGroup, !complete);
    Show(GiftButtonGroup, complete && !giftClaimed);
    Show(GiftClaimedGroup, complete && giftClaimed);
}

void CampaignPageProgressController::OnClick()
{
    // One gift for one tap, however often the player taps before the page is shown anew.
    _clicks.Clear();
    GiftInputArgs gift = GiftArgs;
    gift.CoinAmount += AdditionalCoinsPerClaimedGift * _numberOfGiftsClaimed;
    gift.FragmentAmount += AdditionalFragmentsPerClaimedGift * _numberOfGiftsClaimed;
    SendGameEvent(ClaimGiftEvent, std::make_shared<GiftInputArgs>(gift));
}

void CampaignPageProgressController::Describe(engine::TypeDescription<CampaignPageProgressController>& type)
{
    type.Extends<AViewBehaviour>();
    type.Field("GiftInputArgs", &CampaignPageProgressController::GiftArgs);
    type.Field("AdditionalCoinsPerClaimedGift", &CampaignPageProgressController::AdditionalCoinsPerClaimedGift);
    type.Field("AdditionalFragmentsPerClaimedGift", &CampaignPageProgressController::AdditionalFragmentsPerClaimedGift);
    type.Field("PercentageText", &CampaignPageProgressController::PercentageText);
    type.Field("PercentageBar", &CampaignPageProgressController::PercentageBar);
    type.Field("PercentageGroup", &CampaignPageProgressController::PercentageGroup);
    type.Field("GiftButton", &CampaignPageProgressController::GiftButton);
    type.Field("GiftButtonGroup", &CampaignPageProgressController::GiftButtonGroup);
    type.Field("GiftClaimedGroup", &CampaignPageProgressController::GiftClaimedGroup);
}

} // namespace skarn
