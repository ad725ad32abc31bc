#include "offers/SpecialOfferAvailableNotificationPreset.h"

#include "offers/HexSpecialOfferManager.h"

#include <cmath>

namespace skarn
{

std::optional<vexa::ScheduleSetup>
SpecialOfferAvailableNotificationPreset::OnRescheduleRequest(vexa::NotificationOptions&) const
{
    const auto* offers = vexa::AGame::Service<HexSpecialOfferManager>();
    if (!offers || !offers->SpecialOfferCooldownTimer || !offers->SpecialOfferCooldownTimer->IsRunning())
        return std::nullopt;
    const double left = offers->SpecialOfferCooldownTimer->GetRemainingTime();
    return vexa::ScheduleSetup{.FirstTriggerInSeconds = static_cast<std::int32_t>(std::lround(left))};
}

} // namespace skarn
