#include "engine/base/Random.h"

#include <atomic>
#include <chrono>
#include <stdexcept>

namespace engine
{
namespace
{

std::atomic<bool> runIsSeeded = false;
std::atomic<std::int32_t> nextSeed = 0;
std::atomic<int> seededRuns = 0;

std::int32_t SeedOfNext()
{
    if (runIsSeeded)
        return Random(nextSeed++).Next();
    return static_cast<std::int32_t>(std::chrono::steady_clock::now().time_since_epoch().count() / 100);
}

} // namespace

Random::Random() : Random(SeedOfNext()) {}

void Random::SeedRun(std::int32_t seed)
{
    nextSeed = seed;
    runIsSeeded = true;
    ++seededRuns;
}

Random& Random::Shared()
{
    thread_local Random shared;
    thread_local int run = seededRuns;
    if (run != seededRuns)
    {
        run = seededRuns;
        shared = Random();
    }
    return shared;
}

Random::Random(std::int32_t seed) : _state(static_cast<std::uint32_t>(seed)) {}

// A counter that is stirred: equal seeds give equal runs, and seeds that lie side by side give unrelated ones.
std::uint64_t Random::Draw()
{
    std::uint64_t z = (_state += 0x9E3779B97F4A7C15u);
    z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9u;
    z = (z ^ (z >> 27)) * 0x94D049BB133111EBu;
    return z ^ (z >> 31);
}

std::int32_t Random::Next()
{
    return Next(0, INT32_MAX);
}

std::int32_t Random::Next(std::int32_t max)
{
    return Next(0, max);
}

std::int32_t Random::Next(std::int32_t min, std::int32_t max)
{
    if (max < min)
        throw std::invalid_argument("Random::Next: max is below min");
    const std::uint64_t range = static_cast<std::uint64_t>(std::int64_t{max} - min);
    // The upper half of the draw, scaled: no division and no second draw.
    return static_cast<std::int32_t>(min + static_cast<std::int64_t>(((Draw() >> 32) * range) >> 32));
}

double Random::NextDouble()
{
    return static_cast<double>(Draw() >> 11) * 0x1.0p-53;
}

} // namespace engine
