#pragma once

#include "services/reminders/NotificationPresets.h"

namespace skarn
{

/// The next special offer may come.
class SpecialOfferAvailableNotificationPreset : public vexa::LocalNotificationPreset
{
public:
    std::optional<vexa::ScheduleSetup> OnRescheduleRequest(vexa::NotificationOptions& options) const override;
};

} // namespace skarn
