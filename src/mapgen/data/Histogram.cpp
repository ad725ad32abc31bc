#include "mapgen/data/Histogram.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace vexa
{

Histogram::Histogram(std::span<const float> values, int samples, bool ignoreZero)
    : _counts(static_cast<std::size_t>(std::max(samples, 1)))
{
    float max = std::numeric_limits<float>::lowest();
    for (const float value : values)
        max = std::max(max, value);
    _binWidth = max / static_cast<float>(_counts.size());

    const float last = static_cast<float>(_counts.size() - 1);
    for (const float value : values)
    {
        if (value == 0 && ignoreZero)
            continue;
        const float bin = value / _binWidth;
        // Written so that no number at all, as when everything is 0, falls into the first part.
        ++_counts[static_cast<std::size_t>(bin > 0 ? std::min(bin, last) : 0)];
        ++_numOfEntries;
    }
}

std::vector<float> Histogram::GetApproximateDistribution(std::span<const float> levels) const
{
    std::vector<float> limits;
    if (_numOfEntries == 0)
        limits.resize(levels.size());
    const auto target = [&] { return std::floor(levels[limits.size()] * static_cast<float>(_numOfEntries)); };
    float counted = 0;
    for (std::size_t bin = 0; bin < _counts.size(); ++bin)
    {
        const auto count = static_cast<float>(_counts[bin]);
        while (limits.size() < levels.size() && target() < counted + count)
            limits.push_back(_binWidth * static_cast<float>(bin) + (target() - counted) / count * _binWidth);
        counted += count;
    }
    limits.resize(levels.size(), 1);
    if (_numOfEntries != 0 && !limits.empty())
        limits.back() = 1;
    return limits;
}

} // namespace vexa
