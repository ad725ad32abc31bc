#pragma once

#include <cstdint>

namespace engine
{

/// Random numbers that are the same on every device for the same seed. Levels, drops and effects all use it; the
/// standard library's generators and distributions are no substitute, they differ between platforms.
class Random
{
public:
    /// Seeded by the clock, or by the run's own seed.
    Random();
    explicit Random(std::int32_t seed);

    /// From now on the generators that would ask the clock get seeds that follow from this one, in the order in which
    /// they are made: the run can be repeated.
    static void SeedRun(std::int32_t seed);

    /// For whoever has no generator of its own. Each thread has one; it begins anew when the run is seeded.
    static Random& Shared();

    /// 0 to the largest 32-bit integer, that one excluded.
    std::int32_t Next();
    /// 0 <= n < max; 0 when max is 0. One draw whatever the arguments, as for all operations here.
    std::int32_t Next(std::int32_t max);
    /// min <= n < max; min when both are equal.
    std::int32_t Next(std::int32_t min, std::int32_t max);
    /// 0 <= x < 1.
    double NextDouble();

private:
    std::uint64_t Draw();

    std::uint64_t _state;
};

} // namespace engine
