#pragma once

#include "engine/base/DateTime.h"
#include "engine/base/Signal.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace vexa
{

/// A named timer as the game sees it. It stays the same object when the timer is paused, has run out or is started
/// again, and outlives its removal.
class ITimerInfo
{
public:
    virtual ~ITimerInfo() = default;
    virtual const std::string& ID() const = 0;
    /// What its starter noted on it; may be empty.
    virtual const std::string& Param() const = 0;
    virtual bool IsExpired() const = 0;
    /// Somebody has made use of it since it ran out.
    virtual bool IsConsumed() const = 0;
    virtual bool IsPaused() const = 0;
};
using TimerHandle = std::shared_ptr<ITimerInfo>;

enum class TimerRefreshEvent
{
    GlobalRefresh, ///< A check is over in which timers ran out. Comes without a timer.
    Added,         ///< Started, perhaps again.
    Updated,       ///< Paused, resumed, made longer or shorter, or given another param.
    Expired,
    Disposed
};

/// Timers that go on while the game is closed, each known by its id.
class ITimerManager
{
public:
    virtual ~ITimerManager() = default;
    engine::Signal<TimerRefreshEvent, const TimerHandle&> OnRefreshSignal;

    /// Starts a timer, or starts the one with this id anew.
    virtual TimerHandle CreateTimer(const std::string& timerID, float seconds, const std::string& param = {}) = 0;

    // Null or false when there is no such timer. An active one is running or paused.

    virtual TimerHandle PauseRunningTimer(const std::string& timerID) = 0;
    virtual TimerHandle UnpauseTimer(const std::string& timerID) = 0;
    virtual bool RemoveTimer(const std::string& timerID) = 0;
    virtual bool RemoveActiveTimer(const std::string& timerID) = 0;
    virtual bool RemoveExpiredTimer(const std::string& timerID) = 0;
    virtual bool IncreaseActiveTimer(const std::string& timerID, float seconds) = 0;
    virtual bool DecreaseActiveTimer(const std::string& timerID, float seconds) = 0;
    virtual bool ChangeActiveTimerParam(const std::string& timerID, const std::string& param) = 0;
    /// Lets it run out now or, when not `immediately`, in the next frame. A paused one goes on to do so if `unpause`,
    /// else it stays paused with no time left.
    virtual bool ExpireActiveTimer(const std::string& timerID, bool unpause, bool immediately) = 0;

    // Looking a timer up lets it run out when it is time.

    virtual TimerHandle GetTimerInfo(const std::string& timerID) = 0;
    virtual TimerHandle GetActiveTimerInfo(const std::string& timerID) = 0;
    virtual void GetUnconsumedExpiredTimers(const std::function<void(const TimerHandle&)>& callback) = 0;
    virtual bool IsTimerRunning(const std::string& timerID) = 0;
    /// True when the timer runs out in this call.
    virtual bool RefreshTimerInfo(const TimerHandle& timer) = 0;
    virtual void RefreshAll() = 0;

    /// Below zero for a timer whose time has come but that no check has seen yet. None when there is no such timer, by
    /// id also when it has run out.
    virtual std::optional<engine::TimeSpan> GetRemainingTimeSpan(const std::string& timerID) = 0;
    virtual std::optional<engine::TimeSpan> GetRemainingTimeSpan(const TimerHandle& timer) = 0;
    std::optional<std::int64_t> GetRemainingTicks(const TimerHandle& timer)
    {
        const auto left = GetRemainingTimeSpan(timer);
        return left ? std::optional(left->Ticks) : std::nullopt;
    }

    // The clock by which timers run.

    virtual engine::DateTime GetCurrentLocalDateTime() const = 0;
    virtual engine::DateTime GetCurrentUtcDateTime() const = 0;
    std::int64_t GetCurrentLocalTicks() const { return GetCurrentLocalDateTime().Ticks; }

    /// Writes them now, and not only at the end of the frame.
    virtual void Save() = 0;
};

} // namespace vexa
