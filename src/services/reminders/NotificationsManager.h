#pragma once

#include "core/AServiceManager.h"
#include "engine/base/Promise.h"
#include "engine/device/INotificationService.h"
#include "services/reminders/NotificationPresets.h"

namespace vexa
{

/// One reminder with what keeps it from coming.
struct NotificationProbability
{
    engine::Ref<ALocalNotificationPreset> Notification;
    /// It gives way to those before it that would come closer than this.
    std::int32_t MinSecondsFromOtherNotifications = 0;
    /// 0 to 1.
    float ChanceToSkip = 0;

    static void Describe(engine::TypeDescription<NotificationProbability>& type);
};

/// Hands the reminders to the phone when the player leaves, and takes them back when he returns.
class NotificationsManager : public AServiceManager<NotificationsManager>
{
public:
    bool Enabled = true;
    /// The most important first.
    std::vector<NotificationProbability> NotificationPresetsByPriority;

    /// Asks all reminders of this mode whether and when they want to come.
    void RescheduleNotifications(ScheduleModes mode);
    void CancelNotificationInMode(ScheduleModes mode);
    void ScheduleNotification(const ALocalNotificationPreset& preset, const ScheduleSetup& setup,
                              const NotificationOptions& options = {});
    const ALocalNotificationPreset* GetNotificationPresetByID(std::int32_t id) const;

    /// The one by which the player opened the game, the first in this run.
    engine::Promise<const ALocalNotificationPreset*>& WhenNotificationClicked() { return _whenClicked; }
    /// By which name the provider of messages from outside knows this device.
    engine::Promise<std::string>& WhenPushTokenReceived() { return _whenPushTokenReceived; }
    const std::vector<engine::LocalNotification>& ReceivedNotifications() const { return _receivedNotifications; }

    static void Describe(engine::TypeDescription<NotificationsManager>& type);

protected:
    void RegisterOnCreate() override;

private:
    void OnApplicationPause(bool paused) override;
    void OnInitialized();
    void OnNotificationClicked(const engine::LocalNotification& notification);
    void OnNotificationsReceived(const std::vector<engine::LocalNotification>& all) { _receivedNotifications = all; }
    void OnRegistered(const std::string& provider, const std::string& id) { _whenPushTokenReceived.Dispatch(id); }

    engine::Promise<const ALocalNotificationPreset*> _whenClicked;
    engine::Promise<std::string> _whenPushTokenReceived;
    std::vector<engine::LocalNotification> _receivedNotifications;
};

/// Tells analytics by which reminder the game was opened, once.
class NotificationClickedTracker : public engine::Component
{
private:
    void OnStarted() override;
    void OnClicked(const ALocalNotificationPreset* const& preset);
};

} // namespace vexa
