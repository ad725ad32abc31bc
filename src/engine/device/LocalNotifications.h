#pragma once

#include "engine/device/INotificationService.h"

namespace engine
{

/// Keeps the list that a phone would keep, and shows nothing.
class LocalNotifications : public INotificationService
{
public:
    /// What is still to come, in the order of scheduling.
    std::vector<LocalNotification> Pending() const;
    /// As if the player had tapped it.
    void Click(std::int32_t id);

    void Initialize() override;
    bool IsInitialized() const override { return _initialized; }
    void Schedule(const LocalNotification& notification) override;
    void Cancel(std::int32_t id) override;
    void CancelAll() override;

private:
    std::vector<LocalNotification> _scheduled;
    bool _initialized = false;
};

} // namespace engine
