#pragma once

#include "foundation/saving/ASaveObject.h"
#include "services/timers/ITimerManager.h"

#include <vector>

namespace vexa
{

/// A timer as it is saved. Instants are ticks of the timer service's local time.
class TimerInfoSO : public ITimerInfo
{
public:
    /// Seconds, the most that can be left. `ExpireTicks` decides.
    float Duration = 0;
    std::int64_t ExpireTicks = 0;
    /// When it was paused; 0 while it is not.
    std::int64_t PauseTicks = 0;

    TimerInfoSO() = default;
    explicit TimerInfoSO(std::string id) : _id(std::move(id)) {}

    const std::string& ID() const override { return _id; }
    const std::string& Param() const override { return _param; }
    void SetParam(std::string param) { _param = std::move(param); }
    bool IsExpired() const override { return _isExpired; }
    void SetIsExpired(bool expired) { _isExpired = expired; }
    bool IsConsumed() const override { return _isConsumed; }
    void SetIsConsumed(bool consumed) { _isConsumed = consumed; }
    bool IsPaused() const override { return PauseTicks > 0; }

    static void Describe(engine::TypeDescription<TimerInfoSO>& type);

private:
    std::string _id;
    std::string _param;
    bool _isExpired = false;
    bool _isConsumed = false;
};

/// All timers. Each is in one of the lists, once.
class TimeManagerSO : public AJsonSaveObjectDirty
{
public:
    using Timer = std::shared_ptr<TimerInfoSO>;
    using TimerList = std::vector<Timer>;

    /// In the order in which they ran out.
    TimerList ExpiredTimers;
    /// The next one to run out first; equal ones in the order in which they were started.
    TimerList RunningTimers;
    /// In the order of pausing.
    TimerList PausedTimers;

    /// Starts a timer, or the one with this id anew, whatever has become of it.
    Timer StartRunningTimer(const std::string& id, float duration, std::int64_t expireTicks, const std::string& param);
    /// Puts it in its place among the running ones.
    const Timer& SortedAddRunningTimer(const Timer& timer);
    /// After a change of `ExpireTicks`. A timer that is not running stays where it is.
    void SortTimerOnDurationChange(const Timer& timer);
    void AddExpiredTimer(const Timer& timer) { ExpiredTimers.push_back(timer); }

    // Null when there is no such timer.

    Timer PauseRunningTimer(const std::string& id, std::int64_t nowTicks);
    /// It runs out as much later as it was paused.
    Timer UnpauseTimer(const std::string& id, std::int64_t nowTicks);
    Timer RemoveRunningTimer(const std::string& id) { return TakeOut(RunningTimers, id); }
    Timer RemovePausedTimer(const std::string& id) { return TakeOut(PausedTimers, id); }
    Timer RemoveExpiredTimer(const std::string& id) { return TakeOut(ExpiredTimers, id); }
    bool RemoveRunningTimer(const Timer& timer) { return std::erase(RunningTimers, timer) > 0; }

    void OnInitialized() override;
    static void Describe(engine::TypeDescription<TimeManagerSO>& type);

private:
    static Timer TakeOut(TimerList& list, const std::string& id);
};

} // namespace vexa
