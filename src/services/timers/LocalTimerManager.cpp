/*
 * Keeps named timers that are saved between runs and lets them run out by comparing their end with
 * the current local time. The saved data holds a list each for running, paused and expired timers,
 * and a map by id points to the same objects; both must change together. Timers run out when a
 * check sees that they are due: every few frames in RefreshAll, or when one is looked up. Most
 * changes end in Changed, which queues the save and tells the listeners. While listeners hear of
 * an expiry, no other timer runs out by itself.
 */
#include "services/timers/LocalTimerManager.h"

#include "foundation/saving/SavingSettings.h"

#include <algorithm>

namespace vexa
{
namespace
{

void AddWithPrefix(std::vector<TimerHandle>& found, const TimeManagerSO::TimerList& timers, std::string_view prefix)
{
    // Appends to what is already found, so calls can be chained. An empty prefix matches every
    // timer.
    std::ranges::copy_if(timers, std::back_inserter(found),
                         [&](const auto& timer) { return timer->ID().starts_with(prefix); });
}

} // namespace

void LocalTimerManager::Describe(engine::TypeDescription<LocalTimerManager>& type)
{
    type.Extends<AServiceManager>();
    type.Field("UniqueSaveID", &LocalTimerManager::UniqueSaveID);
    type.Field("UpdateInterval", &LocalTimerManager::UpdateInterval);
}

void LocalTimerManager::RegisterOnCreate()
{
    AServiceManager::RegisterOnCreate();
    // The storage must exist before the first use of Data below.
    _storage =
        std::make_unique<JsonDataStorageDirty<TimeManagerSO>>(UniqueSaveID, SavingSettings::Get().WordOf(UniqueSaveID));
    // Later lists overwrite earlier ones, so if an id is in several, an active timer wins over an
    // expired one.
    for (const auto* list : {&Data().ExpiredTimers, &Data().RunningTimers, &Data().PausedTimers})
        for (const Timer& timer : *list)
            _timers[timer->ID()] = timer;
}

void LocalTimerManager::OnFrame()
{
    // A negative interval turns the check off. With 3 it runs on every third frame, with 0 or 1 on
    // each.
    if (UpdateInterval < 0 || ++_frames < UpdateInterval)
        return;
    _frames = 0;
    RefreshAll();
}

LocalTimerManager::Timer LocalTimerManager::Find(const std::string& timerID) const
{
    const auto found = _timers.find(timerID);
    return found == _timers.end() ? nullptr : found->second;
}

// Doesn't check the time: a timer that is due still counts as active until something expires it.
LocalTimerManager::Timer LocalTimerManager::FindActive(const std::string& timerID) const
{
    const Timer timer = Find(timerID);
    return timer && !timer->IsExpired() ? timer : nullptr;
}

void LocalTimerManager::Changed(TimerRefreshEvent event, const TimerHandle& timer)
{
    // Marked before the listeners are called, so the save is queued whatever they do.
    _storage->SetDirty(DirtyFlag::OnEndOfFrame);
    OnRefreshSignal.DispatchGuarded("Timer", event, timer);
}

// --- Start, pause, remove ---

TimerHandle LocalTimerManager::CreateTimer(const std::string& timerID, float seconds, const std::string& param)
{
    // A negative length counts as zero. Such a timer still starts as running and runs out at the
    // next check, not in this call.
    const float duration = std::max(seconds, 0.0f);
    const engine::DateTime end = GetCurrentLocalDateTime() + engine::TimeSpan::FromSeconds(duration);
    const Timer timer = Data().StartRunningTimer(timerID, duration, end.Ticks, param);
    _timers[timerID] = timer;
    Changed(TimerRefreshEvent::Added, timer);
    return timer;
}

// The moment of the pause is handed over because the time left is then counted up to it and stands
// still.
TimerHandle LocalTimerManager::PauseRunningTimer(const std::string& timerID)
{
    const Timer timer = Data().PauseRunningTimer(timerID, GetCurrentLocalTicks());
    if (timer)
        Changed(TimerRefreshEvent::Updated, timer);
    return timer;
}

TimerHandle LocalTimerManager::UnpauseTimer(const std::string& timerID)
{
    const Timer timer = Data().UnpauseTimer(timerID, GetCurrentLocalTicks());
    if (timer)
        Changed(TimerRefreshEvent::Updated, timer);
    return timer;
}

bool LocalTimerManager::Removed(const Timer& timer)
{
    if (!timer)
        return false;
    // Erased before the listeners hear of it, so they no longer find the id, and a timer they
    // start under it stays in the map.
    _timers.erase(timer->ID());
    Changed(TimerRefreshEvent::Disposed, timer);
    return true;
}

bool LocalTimerManager::RemoveTimer(const std::string& timerID)
{
    return RemoveExpiredTimer(timerID) || RemoveActiveTimer(timerID);
}

bool LocalTimerManager::RemoveActiveTimer(const std::string& timerID)
{
    // Running and paused timers are in separate lists; the second is tried only when the first had
    // none.
    return Removed(Data().RemoveRunningTimer(timerID)) || Removed(Data().RemovePausedTimer(timerID));
}

bool LocalTimerManager::RemoveExpiredTimer(const std::string& timerID)
{
    return Removed(Data().RemoveExpiredTimer(timerID));
}

// Empties the list and the map together. Unlike a removal by id, this sends no Disposed event.
void LocalTimerManager::ClearAllExpiredTimers()
{
    Data().ExpiredTimers.clear();
    std::erase_if(_timers, [](const auto& entry) { return entry.second->IsExpired(); });
    _storage->SetDirty(DirtyFlag::OnEndOfFrame);
}

void LocalTimerManager::ClearAllActiveTimers()
{
    Data().RunningTimers.clear();
    Data().PausedTimers.clear();
    // Not expired covers both lists emptied above, running and paused.
    std::erase_if(_timers, [](const auto& entry) { return !entry.second->IsExpired(); });
    _storage->SetDirty(DirtyFlag::OnEndOfFrame);
}

void LocalTimerManager::Clear()
{
    ClearAllExpiredTimers();
    ClearAllActiveTimers();
}

// --- Change ---

bool LocalTimerManager::AddTime(const std::string& timerID, float seconds)
{
    const Timer timer = FindActive(timerID);
    if (!timer)
        return false;
    timer->ExpireTicks = (engine::DateTime{timer->ExpireTicks} + engine::TimeSpan::FromSeconds(seconds)).Ticks;
    // The duration has to grow with the end, because KeepToDurations caps the end by it. A timer
    // of 60 seconds with 20 left that gets 30 more has a duration of 90 and 50 left; taking 30
    // away instead leaves -10, and it runs out at the next check.
    timer->Duration += seconds;
    // RefreshAll relies on the running timers being sorted by their end, so each change of the end
    // must be followed by this.
    Data().SortTimerOnDurationChange(timer);
    Changed(TimerRefreshEvent::Updated, timer);
    return true;
}

bool LocalTimerManager::IncreaseActiveTimer(const std::string& timerID, float seconds)
{
    return AddTime(timerID, seconds);
}

bool LocalTimerManager::DecreaseActiveTimer(const std::string& timerID, float seconds)
{
    return AddTime(timerID, -seconds);
}

// Counts anew from now, where AddTime keeps what has passed: a running timer with 20 seconds left
// that is set to 30 has 30 left.
bool LocalTimerManager::ChangeActiveTimerDuration(const std::string& timerID, float seconds)
{
    const Timer timer = FindActive(timerID);
    if (!timer)
        return false;
    timer->ExpireTicks = (GetCurrentLocalDateTime() + engine::TimeSpan::FromSeconds(seconds)).Ticks;
    timer->Duration = seconds;
    Data().SortTimerOnDurationChange(timer);
    Changed(TimerRefreshEvent::Updated, timer);
    return true;
}

bool LocalTimerManager::ChangeActiveTimerParam(const std::string& timerID, const std::string& param)
{
    const Timer timer = FindActive(timerID);
    if (!timer)
        return false;
    timer->SetParam(param);
    Changed(TimerRefreshEvent::Updated, timer);
    return true;
}

// --- Run out ---

bool LocalTimerManager::ExpireActiveTimer(const std::string& timerID, bool unpause, bool immediately)
{
    // The first call refuses a paused timer, so at most one of the two acts.
    return ExpireRunningTimer(timerID, immediately) || ExpirePausedTimer(timerID, unpause, immediately);
}

bool LocalTimerManager::ExpireRunningTimer(const std::string& timerID, bool immediately)
{
    const Timer timer = FindActive(timerID);
    if (!timer || timer->IsPaused())
        return false;
    timer->ExpireTicks = GetCurrentLocalTicks();
    Data().SortTimerOnDurationChange(timer);
    UpdateOnNextFrame();
    _storage->SetDirty(DirtyFlag::OnEndOfFrame);
    // Calls Expire directly and so works from within an expiry listener, where ExpireWhenDue would
    // refuse. Otherwise the end set above makes the timer due for a later check.
    if (immediately)
        Expire(timer);
    return true;
}

bool LocalTimerManager::ExpirePausedTimer(const std::string& timerID, bool unpause, bool immediately)
{
    const Timer timer = FindActive(timerID);
    if (!timer || !timer->IsPaused())
        return false;
    if (unpause)
    {
        // It must go on first, as ExpireRunningTimer turns paused timers away. Listeners therefore
        // get Updated before any Expired.
        UnpauseTimer(timerID);
        ExpireRunningTimer(timerID, immediately);
        return true;
    }
    // Both get the same moment, so the time left is exactly zero while the timer stays paused.
    timer->ExpireTicks = timer->PauseTicks = GetCurrentLocalTicks();
    Changed(TimerRefreshEvent::Updated, timer);
    return true;
}

void LocalTimerManager::SetAllExpired()
{
    // Paused timers keep their time. The ends are set in list order from the same clock, so the
    // list needs no sorting.
    for (const Timer& timer : Data().RunningTimers)
        timer->ExpireTicks = GetCurrentLocalTicks();
    RefreshAll();
}

// Lets a timer run out without asking whether it is due. Callers pass a handle of their own, since
// a reference into the running list would not outlast the removal.
void LocalTimerManager::Expire(const Timer& timer)
{
    timer->SetIsExpired(true);
    Data().RemoveRunningTimer(timer);
    // The flag and both lists are settled before anyone is told, so a listener that looks the
    // timer up finds it expired.
    Data().AddExpiredTimer(timer);

    // Only the outermost call clears the flag. A listener may expire another timer immediately,
    // and that inner call must not lift the block while the outer one is still telling.
    const bool outermost = !std::exchange(_isExpiring, true);
    Changed(TimerRefreshEvent::Expired, timer);
    // Looked up after the general signal, so listeners added for this id during it are called too.
    if (const auto listeners = _onExpired.find(timer->ID()); listeners != _onExpired.end())
        listeners->second.DispatchGuarded("Timer", timer);
    if (outermost)
        _isExpiring = false;
}

// Every expiry by time passes through here. The last condition turns away a handle whose timer was
// removed or whose id now belongs to another object.
bool LocalTimerManager::ExpireWhenDue(const Timer& timer)
{
    // A listener that starts a timer of no length again and looks it up would never come to an end.
    if (_isExpiring || timer->IsExpired() || timer->IsPaused() || !IsTicksExpired(timer->ExpireTicks) ||
        Find(timer->ID()) != timer)
        return false;
    Expire(timer);
    return true;
}

bool LocalTimerManager::RefreshTimerInfo(const TimerHandle& timer)
{
    // A null handle or one of another kind of timer gives false.
    const auto own = std::dynamic_pointer_cast<TimerInfoSO>(timer);
    return own && ExpireWhenDue(own);
}

void LocalTimerManager::KeepToDurations()
{
    const std::int64_t now = GetCurrentLocalTicks();
    // The current time is remembered on every call; only a clock that went back since the last one
    // gets past this line.
    if (now >= std::exchange(_lastTicks, now))
        return;
    // A copy, because sorting reorders the list and listeners may change it.
    const TimeManagerSO::TimerList running = Data().RunningTimers;
    // No timer may have more left than its duration. If one of 60 seconds ends at second 1060 and
    // the clock falls back to 400, it would have 660 left; its end becomes 460. Ends that are
    // already closer stay.
    for (const Timer& timer : running)
        if (const auto end = engine::DateTime{now} + engine::TimeSpan::FromSeconds(timer->Duration);
            end.Ticks < timer->ExpireTicks)
        {
            timer->ExpireTicks = end.Ticks;
            Data().SortTimerOnDurationChange(timer);
            Changed(TimerRefreshEvent::Updated, timer);
        }
}

void LocalTimerManager::RefreshAll()
{
    // Comes before the list is read, since it may move ends and reorder the timers.
    if (!_isExpiring)
        KeepToDurations();
    const TimeManagerSO::TimerList& running = Data().RunningTimers;
    // The list is sorted by end, so when the first timer isn't due, none is.
    if (_isExpiring || running.empty() || !IsTicksExpired(running.front()->ExpireTicks))
        return;
    // Includes timers that end at this very tick: with ends at 100, 200 and 300 and the time at
    // 200, the first two are taken.
    const auto end = std::ranges::upper_bound(running, GetCurrentLocalTicks(), {},
                                              [](const Timer& each) { return each->ExpireTicks; });
    // Listeners may change the list.
    const TimeManagerSO::TimerList due(running.begin(), end);
    // Each is tested again, as a listener of an earlier one may have paused, removed or prolonged
    // it.
    for (const Timer& timer : due)
        ExpireWhenDue(timer);
    // Sent once after the whole batch, with no timer, so receivers must expect null.
    Changed(TimerRefreshEvent::GlobalRefresh, nullptr);
}

void LocalTimerManager::AddExpiredTimerListener(const std::string& timerID,
                                                engine::Delegate<const TimerHandle&> listener)
{
    // Kept by id and not by timer, so a listener can be added before the timer exists and stays
    // when it is removed or started again.
    _onExpired[timerID].Add(std::move(listener));
}

void LocalTimerManager::RemoveExpiredTimerListener(const std::string& timerID,
                                                   const engine::Delegate<const TimerHandle&>& listener)
{
    if (const auto listeners = _onExpired.find(timerID); listeners != _onExpired.end())
        listeners->second.Remove(listener);
}

// --- Look up ---

TimerHandle LocalTimerManager::GetTimerInfo(const std::string& timerID)
{
    const Timer timer = Find(timerID);
    if (timer)
        ExpireWhenDue(timer);
    // May have run out in this very call; the handle then already says it is expired.
    return timer;
}

TimerHandle LocalTimerManager::GetActiveTimerInfo(const std::string& timerID)
{
    // Looked up before the expiry, so a timer that runs out in this call is still returned once.
    // The next call gives null.
    const Timer timer = FindActive(timerID);
    if (timer)
        ExpireWhenDue(timer);
    return timer;
}

TimerHandle LocalTimerManager::GetExpiredTimerInfo(const std::string& timerID) const
{
    const Timer timer = Find(timerID);
    return timer && timer->IsExpired() ? timer : nullptr;
}

void LocalTimerManager::GetUnconsumedExpiredTimers(const std::function<void(const TimerHandle&)>& callback)
{
    // A copy, because the callback may remove or restart timers. Due timers aren't expired here,
    // so call RefreshAll first to include them.
    const TimeManagerSO::TimerList expired = Data().ExpiredTimers;
    for (const Timer& timer : expired)
        if (!timer->IsConsumed())
            callback(timer);
}

std::vector<TimerHandle> LocalTimerManager::GetRunningTimersWithPrefix(std::string_view prefix) const
{
    std::vector<TimerHandle> found;
    // Paused timers are in a list of their own and not among these.
    AddWithPrefix(found, Data().RunningTimers, prefix);
    return found;
}

std::vector<TimerHandle> LocalTimerManager::GetExpiredTimersWithPrefix(std::string_view prefix) const
{
    std::vector<TimerHandle> found;
    AddWithPrefix(found, Data().ExpiredTimers, prefix);
    return found;
}

std::vector<TimerHandle> LocalTimerManager::GetTimersWithPrefix(std::string_view prefix) const
{
    std::vector<TimerHandle> found = GetRunningTimersWithPrefix(prefix);
    AddWithPrefix(found, Data().ExpiredTimers, prefix);
    return found;
}

bool LocalTimerManager::IsTimerActive(const std::string& timerID)
{
    // Expires what is due first, so even this question can set off listeners.
    RefreshAll();
    return FindActive(timerID) != nullptr;
}

bool LocalTimerManager::IsTimerRunning(const std::string& timerID)
{
    // Find can't give null here, because IsTimerActive has just found the same id.
    return IsTimerActive(timerID) && !Find(timerID)->IsPaused();
}

bool LocalTimerManager::IsTimerPaused(const std::string& timerID)
{
    return IsTimerActive(timerID) && Find(timerID)->IsPaused();
}

bool LocalTimerManager::IsTimerExpired(const std::string& timerID)
{
    RefreshAll();
    return GetExpiredTimerInfo(timerID) != nullptr;
}

std::optional<engine::TimeSpan> LocalTimerManager::GetRemainingTimeSpan(const std::string& timerID)
{
    // An unknown or expired id becomes a null handle, for which the other overload gives none.
    return GetRemainingTimeSpan(FindActive(timerID));
}

std::optional<engine::TimeSpan> LocalTimerManager::GetRemainingTimeSpan(const TimerHandle& timer)
{
    const auto own = std::dynamic_pointer_cast<TimerInfoSO>(timer);
    if (!own)
        return std::nullopt;
    // A paused timer is measured from its pause: with the end at 1000, the pause at 700 and the
    // time at 900, 300 are left, while a running one would have 100. An expired handle still gets
    // a number, counted from its old end.
    return engine::TimeSpan{own->ExpireTicks - (own->IsPaused() ? own->PauseTicks : GetCurrentLocalTicks())};
}

} // namespace vexa
