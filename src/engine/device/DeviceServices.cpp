#include "engine/device/DeviceServices.h"

#include "engine/base/Context.h"
#include "engine/device/LocalAdverts.h"
#include "engine/device/LocalAnalytics.h"
#include "engine/device/LocalNotifications.h"

namespace engine
{

DeviceServices::DeviceServices()
    : Adverts(std::make_unique<LocalAdverts>()), Analytics(std::make_unique<LocalAnalytics>()),
      Notifications(std::make_unique<LocalNotifications>()), Clock(std::make_unique<LocalClock>())
{
}

DeviceServices& DeviceServices::Get()
{
    return Context::Get<DeviceServices>();
}

} // namespace engine
