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
    Tap tap{place, now, now};
    if (before != _taps.rend()) // A thumb never hits the same point twice, but stays where it is.
        tap = {glm::mix(before->Place, place, 0.5f), before->Began, now};
    _taps.push_back(tap);
}

bool Taps::IsMeant(double seenSince) const
{
    return IsMeantToPay(seenSince) || _taps.back().Time - seenSince > SecondsToNotice;
}

bool Taps::IsMeantToPay(double seenSince) const
{
    return _taps.empty() || (_taps.back().Began > seenSince && _taps.back().Time - seenSince > SecondsToSee);
}

} // namespace engine
