#include "core/AGame.h"
#include "support/TimedGame.h"
#include "view/screens/ScreenManager.h"

using namespace vexa;

namespace
{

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
