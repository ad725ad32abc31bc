#include "core/AGame.h"
#include "engine/base/Context.h"
#include "engine/base/Screen.h"
#include "engine/base/TemporaryFolder.h"
#include "engine/device/Device.h"
#include "engine/graphics/Display.h"
#include "engine/graphics/Graphics.h"
#include "support/StartGame.h"
#include "view/screens/ScreenManager.h"

#include <benchmark/benchmark.h>
#include <ctime>
#include <fstream>

using namespace vexa;

namespace
{

/// The real game at its menu, with or without drawing it.
class Menu
{
public:
    explicit Menu(bool drawn, int frames = 120)
    {
        engine::Context::Reset();
        engine::Device::Get().SetDataFolder(_folder.Path());
        if (drawn)
            engine::Display::Get().Open({.Size = {540, 960}, .Offscreen = true});
        else
            engine::Screen::Get().SetSize({540, 960});
        StartGame(0);
        for (int frame = 0; frame < frames; ++frame)
            Frame();
    }
    ~Menu() { engine::Context::Reset(); }

    /// Milliseconds of this thread: without the GPU, which draws in threads of its own here.
    static double Frame()
    {
        const bool drawn = engine::Display::Get().IsOpen();
        const double frame = Time(
            [&]
            {
                engine::FrameLoop::Get().Run(1 / 60.0);
                // Offscreen nobody else asks for it.
                if (drawn)
                    engine::Graphics::Get().DrawPicture();
            });
        // Waits for the GPU, which else falls behind.
        if (drawn)
            engine::Display::Get().Capture();
        return frame;
    }
    template <class Work>
    static double Time(Work work)
    {
        const double start = ThreadTime();
        work();
        return ThreadTime() - start;
    }
    static double ThreadTime()
    {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
    }
    /// Runs frames for as long as `more` wants.
    template <class More>
    static double LongestFrame(More more)
    {
        double longest = 0;
        do
            longest = std::max(longest, Frame());
        while (more());
        return longest;
    }
    /// Nothing is dropped while the longest frame stays below 16 ms. The first time, pictures and letters are sent.
    template <class Show>
    static void Measure(benchmark::State& state, Show show)
    {
        state.counters["first"] = show();
        double longest = 0;
        for (auto _ : state)
            longest = std::max(longest, show());
        state.counters["longest"] = longest;
    }

private:
    engine::TemporaryFolder _folder;
};

/// From nothing to the menu, and what the game has in memory then. Drawn, a processor's own driver is in it.
void ReachTheMenu(benchmark::State& state)
{
    int frames = 0;
    double time = 0;
    for (auto _ : state)
    {
        const double start = Menu::ThreadTime();
        const Menu menu(state.range(0), 0);
        const auto isThere = []
        {
            const auto* screens = AGame::Service<ScreenManager>();
            return screens && !screens->CurrentScreenID().empty();
        };
        for (frames = 0; !isThere(); ++frames)
            Menu::Frame();
        time += Menu::ThreadTime() - start;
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
    const Menu menu(state.range(0));
    auto& windows = *AGame::Service<WindowManager>();
    Menu::Measure(state,
                  [&]
                  {
                      const double call = Menu::Time([&] { windows.OpenWindowOnRoot("Confirmation", "Really?"); });
                      int frames = 30;
                      const double longest = Menu::LongestFrame([&] { return --frames > 0; });
                      windows.CloseAllWindowsImmediately();
                      Menu::Frame();
                      return call + longest;
                  });
}
BENCHMARK(OpenAWindow)->ArgName("drawn")->Arg(false)->Arg(true)->Unit(benchmark::kMillisecond)->Iterations(5);

/// From the menu to another screen and back.
void ChangeScreens(benchmark::State& state)
{
    const Menu menu(state.range(0));
    auto& screens = *AGame::Service<ScreenManager>();
    Menu::Measure(state,
                  [&]
                  {
                      double longest = 0;
                      for (const char* screen : {"SkarnCustomGame", "SkarnMenu"})
                      {
                          screens.ChangeScreen(screen);
                          longest = std::max(longest, Menu::LongestFrame([&] { return screens.IsChanging(); }));
                      }
                      return longest;
                  });
}
BENCHMARK(ChangeScreens)->ArgName("drawn")->Arg(false)->Arg(true)->Unit(benchmark::kMillisecond)->Iterations(5);

} // namespace
