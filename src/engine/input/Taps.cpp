#include "engine/input/Taps.h"

#include "engine/base/Clock.h"
#include "engine/base/Context.h"
#include "engine/base/Screen.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <ranges>

namespace engine
{

Taps& Taps::Get()
{
    return Context::Get<Taps>();
}

void Taps::Add(glm::vec2 place)
{
    const double now = Clock::Get().RealTime();
    std::erase_if(_taps, [now](const Tap& tap) { return now - tap.Time > LongestGap; });
    const float reach = Reach * Screen::Get().Density();
    const auto isHere = [&](const Tap& tap) { return glm::distance(tap.Place, place) < reach; };
    const auto before = std::ranges::find_if(_taps | std::views::reverse, isHere);
    Tap tap{.Place = place, .Began = now, .Time = now, .Came = now};
    tap.Rest = _taps.empty() ? LongestGap : now - _taps.back().Time;
    if (tap.Rest > SecondsToRest)
        tap.Rested = now;
    else if (before == _taps.rbegin())
        tap.Came = before->Came;
    if (before != _taps.rend())
    {
        // A thumb never hits the same point twice, but stays where it is.
        tap.Place = glm::mix(before->Place, place, 0.5f);
        tap.Rested = std::max(tap.Rested, before->Rested);
        // Nor does it keep time like a clock.
        double rhythm = 0;
        for (const Tap& earlier : _taps)
            if (earlier.Rest < LongestGap)
                rhythm = std::max(rhythm, earlier.Rest);
        if (tap.Rest < std::max(ShortestRest, rhythm * 1.5))
            tap.Began = before->Began;
    }
    _taps.push_back(tap);
}

void Taps::LookAnew()
{
    _lookedAnew = Clock::Get().RealTime();
}

void Taps::Pay()
{
    LookAnew();
    if (!_taps.empty())
        _taps.back().Came = Never;
}

bool Taps::AreHeard(HeardTaps which, double seenSince) const
{
    if (which == HeardTaps::All || _taps.empty())
        return true;
    const Tap& tap = _taps.back();
    const double since = std::max(seenSince, _lookedAnew);
    const double seen = tap.Time - since;
    if (which == HeardTaps::AfterRest)
        return seen > SecondsToDecide &&
               (tap.Rested - since > SecondsToSee || tap.Time - std::max(tap.Came, since) > SecondsToInsist);
    return tap.Began > since || seen > SecondsToNotice;
}

bool Taps::GoOn() const
{
    return !_taps.empty() && _taps.back().Time - _taps.back().Began > SecondsToNotice;
}

} // namespace engine
