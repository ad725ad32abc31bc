#include "services/ServicesGame.h"
#include "services/timers/LocalTimerManager.h"

#include <benchmark/benchmark.h>

namespace
{

/// What timers cost in a frame in which none runs out, with as many of them.
void CheckTimers(benchmark::State& state)
{
    ServicesGame game;
    auto& timers = game.Add<vexa::LocalTimerManager>();
    for (int i = 0; i < state.range(0); ++i)
        timers.CreateTimer("timer " + std::to_string(i), 3600);
    for (auto _ : state)
        timers.RefreshAll();
}
BENCHMARK(CheckTimers)->Arg(10)->Arg(5000);

void StartTimerAnew(benchmark::State& state)
{
    ServicesGame game;
    auto& timers = game.Add<vexa::LocalTimerManager>();
    for (int i = 0; i < state.range(0); ++i)
        timers.CreateTimer("timer " + std::to_string(i), 3600);
    for (auto _ : state)
        timers.CreateTimer("timer 7", 60);
}
BENCHMARK(StartTimerAnew)->Arg(10)->Arg(5000);

} // namespace
