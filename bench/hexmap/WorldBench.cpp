#include "core/DefaultGame.h"
#include "engine/base/Context.h"
#include "engine/object/Scene.h"
#include "hexmap/TestWorld.h"

#include <benchmark/benchmark.h>
#include <malloc.h>

using namespace vexa;

namespace
{

/// A level's map from its records: cells made, neighbours found, one event raised for each.
void BuildWorldOf2500Cells(benchmark::State& state)
{
    constexpr int Side = 50;
    std::size_t memory = 0;
    for (auto _ : state)
    {
        state.PauseTiming();
        engine::Context::Reset();
        engine::SceneObject::Create("game").AddComponent<DefaultGame>();
        MapEventAggregator bus;
        MapSequencer sequencer;
        AGame::RegisterService<IMapEventAggregator>(&bus);
        AGame::RegisterService<IMapSequencer>(&sequencer);
        auto& world = engine::SceneObject::Create("world").AddComponent<test::TestWorld>();
        world.MakeRecords(Side, Side);
        const std::size_t before = mallinfo2().uordblks;
        state.ResumeTiming();

        world.LoadWorld({&bus, &sequencer});
        for (test::TestCell* cell : world.Cells())
            bus.Trigger(CellHighlightedEvent(cell));

        state.PauseTiming();
        memory = mallinfo2().uordblks - before;
        engine::Context::Reset();
        state.ResumeTiming();
    }
    state.counters["bytes/cell"] = static_cast<double>(memory) / (Side * Side);
    state.counters["s/cell"] =
        benchmark::Counter(Side * Side, benchmark::Counter::kIsIterationInvariantRate | benchmark::Counter::kInvert);
}
BENCHMARK(BuildWorldOf2500Cells)->Unit(benchmark::kMillisecond);

} // namespace
