#include "services/reminders/NotificationPresets.h"

#include "core/AGame.h"
#include "engine/describe/TypeDescription.h"
#include "engine/text/Languages.h"
#include "progress/GlobalData.h"
#include "services/timers/ITimerManager.h"

#include <cmath>

namespace vexa
{

void ScheduleSetup::Describe(engine::TypeDescription<ScheduleSetup>& type)
{
    type.Field("Type", &ScheduleSetup::Type);
    type.Field("FirstTriggerInSeconds", &ScheduleSetup::FirstTriggerInSeconds);
    type.Field("FirstTrigger", &ScheduleSetup::FirstTrigger);
    type.Field("IntervalSeconds", &ScheduleSetup::IntervalSeconds);
}

void ALocalNotificationPreset::Describe(engine::TypeDescription<ALocalNotificationPreset>& type)
{
    type.Field("UniqueID", &ALocalNotificationPreset::UniqueID);
    type.Field("ScheduleMode", &ALocalNotificationPreset::ScheduleMode);
    type.Field("NotificationProfile", &ALocalNotificationPreset::NotificationProfile);
    type.Field("TrackingID", &ALocalNotificationPreset::TrackingID);
}

void LocalNotificationPreset::Describe(engine::TypeDescription<LocalNotificationPreset>& type)
{
    type.Extends<ALocalNotificationPreset>();
    type.Field("TitleTerm", &LocalNotificationPreset::TitleTerm);
    type.Field("TextTerm", &LocalNotificationPreset::TextTerm);
}

std::string LocalNotificationPreset::GetLocalizedTitleString() const
{
    return engine::Languages::Get().Translate(TitleTerm);
}

std::string LocalNotificationPreset::GetLocalizedTextString() const
{
    return engine::Languages::Get().Translate(TextTerm);
}

void LocalAutoNotificationPreset::Describe(engine::TypeDescription<LocalAutoNotificationPreset>& type)
{
    type.Extends<LocalNotificationPreset>();
    type.Field("ScheduleSetup", &LocalAutoNotificationPreset::ScheduleSetup);
}

void TimerNotificationPreset::Describe(engine::TypeDescription<TimerNotificationPreset>& type)
{
    type.Extends<LocalNotificationPreset>();
    type.Field("TimerID", &TimerNotificationPreset::TimerID);
}

std::optional<ScheduleSetup> TimerNotificationPreset::OnRescheduleRequest(NotificationOptions&) const
{
    auto* timers = AGame::Service<ITimerManager>();
    if (!timers || !timers->IsTimerRunning(TimerID))
        return std::nullopt;
    const auto left = timers->GetRemainingTimeSpan(TimerID);
    if (!left)
        return std::nullopt;
    return ScheduleSetup{.FirstTriggerInSeconds = static_cast<std::int32_t>(std::lround(left->TotalSeconds()))};
}

} // namespace vexa

namespace skarn
{
namespace
{

std::int32_t LevelsWon()
{
    const MainCampaignSO* campaign = GlobalData::MainCampaignData();
    return campaign ? campaign->GetCompletedLevelsCount() : 0;
}

} // namespace

void AutoPersonalizedNotificationPreset::Describe(engine::TypeDescription<AutoPersonalizedNotificationPreset>& type)
{
    type.Extends<LocalAutoNotificationPreset>();
    type.Field("LevelNumberParamName", &AutoPersonalizedNotificationPreset::LevelNumberParamName);
}

std::optional<vexa::ScheduleSetup>
AutoPersonalizedNotificationPreset::OnRescheduleRequest(vexa::NotificationOptions& options) const
{
    return LevelsWon() > 0 ? LocalAutoNotificationPreset::OnRescheduleRequest(options) : std::nullopt;
}

std::string AutoPersonalizedNotificationPreset::GetLocalizedTitleString() const
{
    engine::TextParameter number(LevelNumberParamName, std::to_string(LevelsWon()));
    return engine::FillIn(LocalAutoNotificationPreset::GetLocalizedTitleString(), {&number});
}

std::string AutoPersonalizedNotificationPreset::GetLocalizedTextString() const
{
    engine::TextParameter number(LevelNumberParamName, std::to_string(LevelsWon()));
    return engine::FillIn(LocalAutoNotificationPreset::GetLocalizedTextString(), {&number});
}

} // namespace skarn
