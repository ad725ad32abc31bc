#pragma once

#include "engine/base/Signal.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace engine
{

/// A message that the phone shows while the game is closed.
struct LocalNotification
{
    /// A new one replaces the pending one with the same id.
    std::int32_t Id = 0;
    std::string Title;
    std::string Text;
    /// Sound and icon.
    std::string Profile;
    /// Comes back with the notification when the player taps it.
    std::map<std::string, std::string> Options;
    /// When it is first shown, in ticks of Clock::UtcTicks.
    std::int64_t FirstTime = 0;
    /// 0 for once.
    std::int64_t IntervalSeconds = 0;
};

/// Reminders that the phone keeps for the game. All signals come on the main thread.
class INotificationService
{
public:
    virtual ~INotificationService() = default;

    /// OnInitialized follows when the service is ready; until then nothing can be scheduled or cancelled.
    virtual void Initialize() = 0;
    virtual bool IsInitialized() const = 0;
    virtual void Schedule(const LocalNotification& notification) = 0;
    virtual void Cancel(std::int32_t id) = 0;
    virtual void CancelAll() = 0;

    Signal<> OnInitialized;
    /// The player opened the game by tapping this one.
    Signal<const LocalNotification&> OnClicked;
    Signal<const std::vector<LocalNotification>&> OnReceived;
    /// The provider's name, and by which name it knows this device.
    Signal<const std::string&, const std::string&> OnRegistered;
};

} // namespace engine
