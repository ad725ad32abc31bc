#include "core/AGame.h"
#include "support/TimedGame.h"
#include "view/screens/ScreenManager.h"

#include <fstream>

using namespace vexa;

namespace
{

/// From nothing to the menu, and what the game has in memory then. Drawn, a processor's own driver is in it.
void ReachTheMenu(benchmark::State& state)
{
    int frames = 0;
    double time = 0;
    for (auto _ : state)
    {
        const double start = TimedGame::ThreadTime();
        const TimedGame game(state.range(0), 0);
        const auto isThere = []
        {
            const auto* screens = AGame::Service<ScreenManager>();
            return screens && !screens->CurrentScreenID().empty();
        };
        for (frames = 0; !isThere(); ++frames)
            TimedGame::Frame();
        time += TimedGame::ThreadTime() - start;
        long pages = 0;
        std::ifstream("/proc/self/statm") >> pages >> pages;
        state.counters["MB"] = static_cast<double>(pages) * 4096 / 1e6;
    }
    state.counters["frames"] = frames;
    state.counters["thread ms"] = benchmark::Counter(time, benchmark::Counter::kAvgIterations);
}
BENCHMARK(ReachTheMenu)->ArgName("drawn")->Arg(false)->Arg(true)->Unit(benchmark::kMillisecond)->Iterations(1);

/// The question that the menu has loaded ahead.
void OpenAWindow(benchmark::State& state)
{
    const TimedGame game(state.range(0));
    auto& windows = *AGame::Service<WindowManager>();
    TimedGame::Measure(state,
                       [&]
                       {
                           const double call =
                               TimedGame::Time([&] { windows.OpenWindowOnRoot("Confirmation", "Really?"); });
                           int frames = 30;
                           const double longest = TimedGame::LongestFrame([&] { return --frames > 0; });
                           windows.CloseAllWindowsImmediately();
                           TimedGame::Frame();
                           return call + longest;
                       });
}
BENCHMARK(OpenAWindow)->ArgName("drawn")->Arg(false)->Arg(true)->Unit(benchmark::kMillisecond)->Iterations(5);

/// From the menu to another screen and back.
void ChangeScreens(benchmark::State& state)
{
    const TimedGame game(state.range(0));
    auto& screens = *AGame::Service<ScreenManager>();
    TimedGame::Measure(state,
                       [&]
                       {
                           double longest = 0;
                           for (const char* screen : {"SkarnCustomGame", "SkarnMenu"})
                           {
                               screens.ChangeScreen(screen);
                               longest =
                                   std::max(longest, TimedGame::LongestFrame([&] { return screens.IsChanging(); }));
                           }
                           return longest;
                       });
}
BENCHMARK(ChangeScreens)->ArgName("drawn")->Arg(false)->Arg(true)->Unit(benchmark::kMillisecond)->Iterations(5);

} // namespace
