#include "level/GeneratedLevel.h"
#include "skarn/GameContent.h"
#include "support/SaveFolder.h"

#include <benchmark/benchmark.h>
#include <chrono>

using namespace skarn;

namespace
{

void OpenContent()
{
    static const SaveFolder folder(false);
    static const bool opened = (OpenGameContent(), true);
    benchmark::DoNotOptimize(opened);
}

GeneratedLevel::Order OrderOf(int side, int seed)
{
    return {.Size = {side, side}, .Seed = seed, .Biomes = 4, .Heights = 3};
}

/// In frames as long as a phone's.
class TimedLevel : public GeneratedLevel
{
public:
    using GeneratedLevel::GeneratedLevel;
    double LongestFrame = 0;
    int Frames = 0;

    void Frame() override
    {
        const auto start = std::chrono::steady_clock::now();
        engine::FrameLoop::Get().Run(1 / 60.0);
        const std::chrono::duration<double, std::milli> time = std::chrono::steady_clock::now() - start;
        LongestFrame = std::max(LongestFrame, time.count());
        ++Frames;
    }
};

/// Whole levels by the greedy player, drawing aside. LongestFrame is in milliseconds, of a level in the middle: now and
/// then another program takes the processor away.
void PlayLevel(benchmark::State& state)
{
    OpenContent();
    double moves = 0, frames = 0;
    std::vector<double> longest;
    int seed = 0;
    for (auto _ : state)
    {
        TimedLevel level(OrderOf(static_cast<int>(state.range(0)), ++seed));
        for (; !level.World->ConvertedAll(); ++moves)
        {
            level.Ask(GreedyMove(*level.World));
            level.PlayOut();
        }
        longest.push_back(level.LongestFrame);
        frames += level.Frames;
    }
    const auto middle = longest.begin() + static_cast<std::ptrdiff_t>(longest.size() / 2);
    std::ranges::nth_element(longest, middle);
    state.counters["LongestFrame"] = *middle;
    state.counters["Frames"] = benchmark::Counter(frames, benchmark::Counter::kAvgIterations);
    state.counters["Moves"] = benchmark::Counter(moves, benchmark::Counter::kAvgIterations);
}
BENCHMARK(PlayLevel)->Arg(8)->Arg(12)->Arg(20)->Unit(benchmark::kMillisecond);

/// The search alone, over a map that is all one biome: nothing can be larger.
void Search(benchmark::State& state)
{
    OpenContent();
    GeneratedLevel::Order order = OrderOf(static_cast<int>(state.range(0)), 1);
    order.Biomes = order.Heights = 1;
    GeneratedLevel level(order);
    // Nobody owns anything, so all of it is won anew each time.
    for (SkarnHexCell* cell : level.World->Cells())
    {
        cell->SetBiome(level.World->Data().BiomesInGame.front().Get());
        cell->SetOwnedState(false, false);
    }
    const SkarnCells start{level.World->OriginCell()};
    std::size_t won = 0;
    for (auto _ : state)
        won = level.World->GetCellsToConvert(start.front()->Biome(), 0, start, false).WonCount();
    state.counters["Won"] = static_cast<double>(won);
}
BENCHMARK(Search)->Arg(8)->Arg(20)->Unit(benchmark::kMicrosecond);

} // namespace
