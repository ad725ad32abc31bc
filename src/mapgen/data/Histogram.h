#pragma once

#include <span>
#include <vector>

namespace vexa
{

/// How many values lie in each part between 0 and the largest. Tells below which value a share of them lies.
class Histogram
{
public:
    /// `ignoreZero` leaves values of exactly 0 out.
    Histogram(std::span<const float> values, int samples, bool ignoreZero);

    int NumOfEntries() const { return _numOfEntries; }

    /// For each level, a share from 0 to 1, the value below which about that share lies; for the last one it is always
    /// 1. The levels have to grow.
    std::vector<float> GetApproximateDistribution(std::span<const float> levels) const;

private:
    std::vector<int> _counts;
    float _binWidth = 0;
    int _numOfEntries = 0;
};

} // namespace vexa
