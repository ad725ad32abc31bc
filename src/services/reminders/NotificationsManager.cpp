/*
 * Turns the configured list of reminders into notifications on the phone and passes on which of
 * them the player tapped. Going to the background walks the list in priority order, asks the
 * presets for a setup and schedules those that pass the chance and spacing checks; coming back
 * cancels them by id. A tapped id is looked up in the same list, and the preset found goes through
 * a promise to the tracker, which logs it. Scheduling and cancelling by mode do nothing until the
 * phone's service is initialized.
 */
#include "services/reminders/NotificationsManager.h"

#include "engine/base/Random.h"
#include "engine/describe/TypeDescription.h"
#include "engine/device/DeviceServices.h"
#include "services/analytics/IAnalytics.h"

#include <algorithm>
#include <cstdlib>

namespace vexa
{
namespace
{

engine::INotificationService& Phone()
{
    return *engine::DeviceServices::Get().Notifications;
}

/// In ticks of universal time.
std::int64_t FirstTime(const ScheduleSetup& setup)
{
    const engine::DateTime now = engine::DateTime::UtcNow();
    const bool byDate =
        setup.Type == ScheduleTypes::SingleByDateTime || setup.Type == ScheduleTypes::RepeatingByDateTime;
    // The date is local, so only its distance from local now is carried over: at 18:00 local and
    // 16:00 universal, a trigger at 20:00 gives 18:00 universal. A date type without a date falls
    // through to the seconds below.
    if (byDate && setup.FirstTrigger)
        return (now + (*setup.FirstTrigger - engine::DateTime::LocalNow())).Ticks;
    return (now + engine::TimeSpan::FromSeconds(setup.FirstTriggerInSeconds)).Ticks;
}

} // namespace

void NotificationProbability::Describe(engine::TypeDescription<NotificationProbability>& type)
{
    type.Field("Notification", &NotificationProbability::Notification);
    type.Field("MinSecondsFromOtherNotifications", &NotificationProbability::MinSecondsFromOtherNotifications);
    type.Field("ChanceToSkip", &NotificationProbability::ChanceToSkip);
}

void NotificationsManager::Describe(engine::TypeDescription<NotificationsManager>& type)
{
    type.Extends<AServiceManager>();
    type.Field("Enabled", &NotificationsManager::Enabled);
    type.Field("NotificationPresetsByPriority", &NotificationsManager::NotificationPresetsByPriority);
}

void NotificationsManager::RegisterOnCreate()
{
    AServiceManager::RegisterOnCreate();
    if (!Enabled)
        return;
    // The handlers go on before Initialize, so that events raised while it runs are heard.
    Phone().OnClicked.Add(this, &NotificationsManager::OnNotificationClicked);
    Phone().OnReceived.Add(this, &NotificationsManager::OnNotificationsReceived);
    Phone().OnRegistered.Add(this, &NotificationsManager::OnRegistered);
    Phone().OnInitialized.Add(this, &NotificationsManager::OnInitialized);
    Phone().Initialize();
}

void NotificationsManager::OnInitialized()
{
    // Clearing must come first, or it would take away what the next line schedules.
    Phone().CancelAll();
    RescheduleNotifications(ScheduleModes::OnGameStart);
}

void NotificationsManager::OnApplicationPause(bool paused)
{
    if (paused)
        RescheduleNotifications(ScheduleModes::OnSwitchToBackground);
    else
        CancelNotificationInMode(ScheduleModes::OnSwitchToBackground);
}

void NotificationsManager::RescheduleNotifications(ScheduleModes mode)
{
    std::vector<std::int64_t> delays;
    for (const NotificationProbability& each : NotificationPresetsByPriority)
    {
        // The chance is drawn only for presets of the right mode. With a ChanceToSkip of 0.25, a
        // draw of 0.1 skips the reminder and 0.25 lets it through.
        if (!each.Notification || each.Notification->ScheduleMode != mode ||
            engine::Random::Shared().NextDouble() < each.ChanceToSkip)
            continue;
        // A fresh map for each preset keeps the options of one reminder out of the next.
        NotificationOptions options;
        const auto setup = each.Notification->OnRescheduleRequest(options);
        if (!setup)
            continue;
        const std::int64_t delay = setup->FirstTriggerInSeconds;
        // Only reminders accepted earlier in this call count. With 3600 taken and a minimum of
        // 600, a delay of 4000 is dropped and 4200 passes, as a gap of exactly the minimum is
        // enough.
        if (std::ranges::any_of(delays, [&](std::int64_t other)
                                { return std::abs(other - delay) < each.MinSecondsFromOtherNotifications; }))
            continue;
        delays.push_back(delay);
        ScheduleNotification(*each.Notification, *setup, options);
    }
}

void NotificationsManager::ScheduleNotification(const ALocalNotificationPreset& preset, const ScheduleSetup& setup,
                                                const NotificationOptions& options)
{
    if (!Phone().IsInitialized())
        return;
    // A single reminder gets interval 0, even if its setup has IntervalSeconds filled in.
    const bool repeats =
        setup.Type == ScheduleTypes::RepeatingAfterSeconds || setup.Type == ScheduleTypes::RepeatingByDateTime;
    Phone().Schedule({.Id = preset.UniqueID,
                      .Title = preset.GetLocalizedTitleString(),
                      .Text = preset.GetLocalizedTextString(),
                      .Profile = preset.NotificationProfile,
                      .Options = options,
                      .FirstTime = FirstTime(setup),
                      .IntervalSeconds = repeats ? setup.IntervalSeconds : 0});
}

// Cancels by id alone, whether or not the preset was scheduled. A preset of another mode with the
// same id would lose its reminder too, so ids must differ.
void NotificationsManager::CancelNotificationInMode(ScheduleModes mode)
{
    if (!Phone().IsInitialized())
        return;
    for (const NotificationProbability& each : NotificationPresetsByPriority)
        if (each.Notification && each.Notification->ScheduleMode == mode)
            Phone().Cancel(each.Notification->UniqueID);
}

// The first match wins when ids repeat. The pointer belongs to the entry in the list; the caller
// doesn't own it.
const ALocalNotificationPreset* NotificationsManager::GetNotificationPresetByID(std::int32_t id) const
{
    for (const NotificationProbability& each : NotificationPresetsByPriority)
        if (each.Notification && each.Notification->UniqueID == id)
            return each.Notification.Get();
    return nullptr;
}

// An id that is no longer in the list is dropped, so listeners get a preset that is not null; the
// tracker relies on that.
void NotificationsManager::OnNotificationClicked(const engine::LocalNotification& notification)
{
    if (const ALocalNotificationPreset* preset = GetNotificationPresetByID(notification.Id))
        _whenClicked.Dispatch(preset);
}

// --- NotificationClickedTracker ---

void NotificationClickedTracker::OnStarted()
{
    if (auto* notifications = AGame::Service<NotificationsManager>())
        notifications->WhenNotificationClicked().Then(this, &NotificationClickedTracker::OnClicked);
}

void NotificationClickedTracker::OnClicked(const ALocalNotificationPreset* const& preset)
{
    if (preset->TrackingID.empty())
        return;
    if (auto* analytics = AGame::Service<IAnalytics>())
        analytics->LogEvent("notification_clicked", "id", preset->TrackingID);
    // Reached even without an analytics service; only a preset without TrackingID leaves the
    // tracker in place.
    engine::Destroy(this);
}

} // namespace vexa
