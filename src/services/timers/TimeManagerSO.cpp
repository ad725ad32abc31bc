/*
 * Moves timers between three lists, running, paused and expired, and hands the same shared object
 * along, so whoever holds a timer sees its new state. The running list stays sorted by
 * `ExpireTicks`, because each insertion here goes through SortedAddRunningTimer. OnInitialized
 * restores both rules, one list per id and sorted running timers, which the other methods then
 * take for granted.
 */
#include "services/timers/TimeManagerSO.h"

#include "engine/describe/TypeDescription.h"

#include <algorithm>
#include <set>

namespace vexa
{
namespace
{

std::int64_t ExpireTicksOf(const TimeManagerSO::Timer& timer)
{
    return timer->ExpireTicks;
}

} // namespace

void TimerInfoSO::Describe(engine::TypeDescription<TimerInfoSO>& type)
{
    type.Field("ID", &TimerInfoSO::_id);
    type.Field("Param", &TimerInfoSO::_param);
    type.Field("Duration", &TimerInfoSO::Duration);
    type.Field("ExpireTicks", &TimerInfoSO::ExpireTicks);
    type.Field("PauseTicks", &TimerInfoSO::PauseTicks);
    type.Field("IsExpired", &TimerInfoSO::_isExpired);
    type.Field("IsConsumed", &TimerInfoSO::_isConsumed);
}

void TimeManagerSO::Describe(engine::TypeDescription<TimeManagerSO>& type)
{
    type.Field("ExpiredTimers", &TimeManagerSO::ExpiredTimers);
    type.Field("RunningTimers", &TimeManagerSO::RunningTimers);
    type.Field("PausedTimers", &TimeManagerSO::PausedTimers);
}

/// Whatever the file held, the lists are as everybody relies on them.
void TimeManagerSO::OnInitialized()
{
    // One set serves all three lists, so their order decides who survives a duplicate: an id both
    // running and expired stays running. Null entries go first, before their id could be read.
    std::set<std::string> ids;
    for (TimerList* list : {&RunningTimers, &PausedTimers, &ExpiredTimers})
        std::erase_if(*list, [&](const Timer& timer) { return !timer || !ids.insert(timer->ID()).second; });
    std::ranges::stable_sort(RunningTimers, {}, ExpireTicksOf);
}

TimeManagerSO::Timer TimeManagerSO::TakeOut(TimerList& list, const std::string& id)
{
    const auto at = std::ranges::find(
        list, id, [](const Timer& timer) -> auto& { return timer->ID(); });
    if (at == list.end())
        return nullptr;
    // Copied before the erase, which invalidates the iterator.
    Timer taken = *at;
    list.erase(at);
    return taken;
}

TimeManagerSO::Timer TimeManagerSO::StartRunningTimer(const std::string& id, float duration, std::int64_t expireTicks,
                                                      const std::string& param)
{
    // An existing object is reused, so every field but the id has to be reset below.
    Timer timer = RemoveRunningTimer(id);
    if (!timer)
        timer = RemovePausedTimer(id);
    if (!timer)
        timer = RemoveExpiredTimer(id);
    if (!timer)
        timer = std::make_shared<TimerInfoSO>(id);
    timer->SetParam(param);
    timer->Duration = duration;
    timer->ExpireTicks = expireTicks;
    timer->PauseTicks = 0;
    timer->SetIsExpired(false);
    timer->SetIsConsumed(false);
    return SortedAddRunningTimer(timer);
}

const TimeManagerSO::Timer& TimeManagerSO::SortedAddRunningTimer(const Timer& timer)
{
    // Behind equal ones: into 100, 200, 300 a new 200 goes just before the 300.
    RunningTimers.insert(std::ranges::upper_bound(RunningTimers, timer->ExpireTicks, {}, ExpireTicksOf), timer);
    return timer;
}

void TimeManagerSO::SortTimerOnDurationChange(const Timer& timer)
{
    // Found by identity, not by a binary search, since the changed `ExpireTicks` may already break
    // the order. Adding without the check would put a paused timer in two lists.
    if (RemoveRunningTimer(timer))
        SortedAddRunningTimer(timer);
}

TimeManagerSO::Timer TimeManagerSO::PauseRunningTimer(const std::string& id, std::int64_t nowTicks)
{
    const Timer timer = RemoveRunningTimer(id);
    if (!timer)
        return nullptr;
    timer->PauseTicks = nowTicks;
    PausedTimers.push_back(timer);
    return timer;
}

TimeManagerSO::Timer TimeManagerSO::UnpauseTimer(const std::string& id, std::int64_t nowTicks)
{
    const Timer timer = RemovePausedTimer(id);
    if (!timer)
        return nullptr;
    // Due at 1000, paused at 400 and resumed at 700, it is now due at 1300: 600 ticks are left, as
    // before.
    timer->ExpireTicks += nowTicks - timer->PauseTicks;
    timer->PauseTicks = 0;
    return SortedAddRunningTimer(timer);
}

} // namespace vexa
