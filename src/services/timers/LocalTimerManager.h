#pragma once

#include "core/AServiceManager.h"
#include "foundation/saving/JsonDataStorage.h"
#include "services/timers/TimeManagerSO.h"

#include <limits>
#include <map>
#include <unordered_map>

namespace vexa
{

/// The game's timers, by the device's local time. They are written in the frame in which they change, together with
/// what the player got for them.
///
/// Every few frames the timers whose time has come run out, the earliest first. One that is started while others are
/// running out waits for the next check, however short it is.
class LocalTimerManager : public AServiceManager<ITimerManager>, public ITimerManager
{
public:
    std::string UniqueSaveID = "casy";
    /// Frames from one check to the next; below 0 there are none.
    std::int32_t UpdateInterval = 10;

    TimerHandle CreateTimer(const std::string& timerID, float seconds, const std::string& param = {}) override;
    TimerHandle PauseRunningTimer(const std::string& timerID) override;
    TimerHandle UnpauseTimer(const std::string& timerID) override;
    bool RemoveTimer(const std::string& timerID) override;
    bool RemoveActiveTimer(const std::string& timerID) override;
    bool RemoveExpiredTimer(const std::string& timerID) override;
    // Without a word to anybody.
    void ClearAllExpiredTimers();
    void ClearAllActiveTimers();
    void Clear();

    bool IncreaseActiveTimer(const std::string& timerID, float seconds) override;
    bool DecreaseActiveTimer(const std::string& timerID, float seconds) override;
    /// From now on.
    bool ChangeActiveTimerDuration(const std::string& timerID, float seconds);
    bool ChangeActiveTimerParam(const std::string& timerID, const std::string& param) override;

    bool ExpireActiveTimer(const std::string& timerID, bool unpause, bool immediately) override;
    bool ExpireRunningTimer(const std::string& timerID, bool immediately);
    bool ExpirePausedTimer(const std::string& timerID, bool unpause, bool immediately);
    void SetAllExpired();

    TimerHandle GetTimerInfo(const std::string& timerID) override;
    TimerHandle GetActiveTimerInfo(const std::string& timerID) override;
    TimerHandle GetExpiredTimerInfo(const std::string& timerID) const;
    void GetUnconsumedExpiredTimers(const std::function<void(const TimerHandle&)>& callback) override;
    // Paused ones are not among them.
    std::vector<TimerHandle> GetRunningTimersWithPrefix(std::string_view prefix) const;
    std::vector<TimerHandle> GetExpiredTimersWithPrefix(std::string_view prefix) const;
    std::vector<TimerHandle> GetTimersWithPrefix(std::string_view prefix) const;

    bool IsTimerActive(const std::string& timerID);
    bool IsTimerRunning(const std::string& timerID) override;
    bool IsTimerPaused(const std::string& timerID);
    bool IsTimerExpired(const std::string& timerID);
    bool IsTimerDefined(const std::string& timerID) const { return _timers.contains(timerID); }

    std::optional<engine::TimeSpan> GetRemainingTimeSpan(const std::string& timerID) override;
    std::optional<engine::TimeSpan> GetRemainingTimeSpan(const TimerHandle& timer) override;

    bool RefreshTimerInfo(const TimerHandle& timer) override;
    void RefreshAll() override;
    void UpdateOnNextFrame() { _frames = UpdateInterval; }

    /// Called whenever the timer with this id runs out in this run of the game.
    void AddExpiredTimerListener(const std::string& timerID, engine::Delegate<const TimerHandle&> listener);
    void RemoveExpiredTimerListener(const std::string& timerID, const engine::Delegate<const TimerHandle&>& listener);

    engine::DateTime GetCurrentLocalDateTime() const override { return engine::DateTime::LocalNow(); }
    engine::DateTime GetCurrentUtcDateTime() const override { return engine::DateTime::UtcNow(); }
    std::int64_t GetCurrentUtcTicks() const { return GetCurrentUtcDateTime().Ticks; }
    bool IsTicksExpired(std::int64_t ticks) const { return GetCurrentLocalTicks() >= ticks; }
    bool IsDateExpired(engine::DateTime date) const { return GetCurrentLocalDateTime() >= date; }

    void Save() override { _storage->Save(); }

    static void Describe(engine::TypeDescription<LocalTimerManager>& type);

protected:
    void RegisterOnCreate() override;

private:
    using Timer = TimeManagerSO::Timer;

    void OnFrame() override;

    TimeManagerSO& Data() const { return _storage->Data(); }
    Timer Find(const std::string& timerID) const;
    Timer FindActive(const std::string& timerID) const;
    /// Saves and tells.
    void Changed(TimerRefreshEvent event, const TimerHandle& timer);
    bool Removed(const Timer& timer);
    bool AddTime(const std::string& timerID, float seconds);
    /// A clock that was put back makes nobody wait longer than a timer was set for.
    void KeepToDurations();
    bool ExpireWhenDue(const Timer& timer);
    void Expire(const Timer& timer);

    std::unique_ptr<JsonDataStorageDirty<TimeManagerSO>> _storage;
    /// All of them, by id.
    std::unordered_map<std::string, Timer> _timers;
    std::map<std::string, engine::Signal<const TimerHandle&>> _onExpired;
    std::int32_t _frames = 0;
    /// When timers were looked at last.
    std::int64_t _lastTicks = std::numeric_limits<std::int64_t>::max();
    /// Listeners are hearing of one that ran out.
    bool _isExpiring = false;
};

} // namespace vexa
