#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"
#include "ui/gifts/GiftInputArgs.h"
#include "view/screens/ABaseViewBehaviour.h"

namespace skarn
{

/// How many of a page's stars the player has; with all of them, the gift. Each gift of a world holds more than the one
/// before it.
class CampaignPageProgressController : public vexa::AViewBehaviour
{
public:
    /// With the gift as parameter.
    static constexpr const char* ClaimGiftEvent = "ClaimGiftEvent";

    GiftInputArgs GiftArgs;
    std::int32_t AdditionalCoinsPerClaimedGift = 0;
    std::int32_t AdditionalFragmentsPerClaimedGift = 0;
    engine::Ref<engine::Label> PercentageText;
    engine::Ref<engine::Image> PercentageBar;
    engine::Ref<engine::SceneObject> PercentageGroup;
    engine::Ref<engine::Button> GiftButton;
    engine::Ref<engine::SceneObject> GiftButtonGroup;
    engine::Ref<engine::SceneObject> GiftClaimedGroup;

    void SetProgress(std::int32_t percentage, bool giftClaimed, std::int32_t giftsClaimed);

    static void Describe(engine::TypeDescription<CampaignPageProgressController>& type);

private:
    void OnClick();

    std::int32_t _numberOfGiftsClaimed = 0;
    engine::Connections _clicks;
};

} // namespace skarn
