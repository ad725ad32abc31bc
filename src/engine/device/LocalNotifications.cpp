#include "engine/device/LocalNotifications.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"

#include <algorithm>

namespace engine
{

void LocalNotifications::Initialize()
{
    // The signal's life stands for that of this service.
    const auto answer = [this, life = OnInitialized.GetLife()]
    {
        if (!life.Alive())
            return;
        _initialized = true;
        OnInitialized.DispatchGuarded("Notifications are ready");
    };
    MainThread::Post(answer);
}

std::vector<LocalNotification> LocalNotifications::Pending() const
{
    std::vector<LocalNotification> pending;
    const std::int64_t now = Clock::Get().UtcTicks();
    std::ranges::copy_if(_scheduled, std::back_inserter(pending),
                         [&](const LocalNotification& each)
                         { return each.IntervalSeconds > 0 || each.FirstTime > now; });
    return pending;
}

void LocalNotifications::Schedule(const LocalNotification& notification)
{
    if (!_initialized)
        return;
    constexpr std::int64_t ticksPerSecond = 10'000'000;
    Cancel(notification.Id);
    _scheduled.push_back(notification);
    LogInfo("Notification {} in {} s: {} | {}", notification.Id,
            (notification.FirstTime - Clock::Get().UtcTicks()) / ticksPerSecond, notification.Title, notification.Text);
}

void LocalNotifications::Cancel(std::int32_t id)
{
    std::erase_if(_scheduled, [&](const LocalNotification& each) { return each.Id == id; });
}

void LocalNotifications::CancelAll()
{
    _scheduled.clear();
}

void LocalNotifications::Click(std::int32_t id)
{
    const auto at = std::ranges::find(_scheduled, id, &LocalNotification::Id);
    if (at == _scheduled.end())
        return;
    const LocalNotification clicked = *at;
    if (clicked.IntervalSeconds == 0)
        _scheduled.erase(at);
    OnClicked.DispatchGuarded("Notification", clicked);
}

} // namespace engine
