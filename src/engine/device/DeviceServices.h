#pragma once

#include "engine/device/IAdvertService.h"
#include "engine/device/IAnalyticsService.h"
#include "engine/device/IDeviceClock.h"
#include "engine/device/INotificationService.h"

#include <memory>

namespace engine
{

/// What a phone offers beside its screen. Each begins as a local form that works on every machine; a phone's build puts
/// its own in its place before the first scene.
class DeviceServices
{
public:
    DeviceServices();
    static DeviceServices& Get();

    std::unique_ptr<IAdvertService> Adverts;
    std::unique_ptr<IAnalyticsService> Analytics;
    std::unique_ptr<INotificationService> Notifications;
    std::unique_ptr<IDeviceClock> Clock;
};

} // namespace engine
