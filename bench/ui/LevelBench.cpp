#include "campaign/SkarnLevelManager.h"
#include "engine/content/Content.h"
#include "engine/ui/widgets/Button.h"
#include "level/Moves.h"
#include "level/turns/SkarnGameStateController.h"
#include "support/TimedGame.h"
#include "ui/campaign/SkarnCampaignScreenController.h"
#include "ui/level/AfterLevelArgs.h"
#include "ui/screens/SkarnCustomGameScreenController.h"
#include "view/screens/ScreenManager.h"

#include <fstream>
#include <unistd.h>

using namespace skarn;
using vexa::AGame;

namespace
{

template <class T>
T& OnScreen()
{
    return *engine::Scenes::Get().FindAll<T>().front();
}

void ShowScreen(const char* screen)
{
    auto& screens = *AGame::Service<vexa::ScreenManager>();
    screens.ChangeScreen(screen);
    do
        TimedGame::Frame();
    while (screens.IsChanging());
}

/// The player's own level, of so many cells in both directions. It is there some frames later.
void OrderLevel(const char* side, bool flat)
{
    ShowScreen("SkarnCustomGame");
    auto& order = OnScreen<SkarnCustomGameScreenController>();
    if (flat)
        order.Heights.resize(1);
    order.MaxTurns = 1000;
    order.WidthInput->SetText(side);
    order.HeightInput->SetText(side);
    order.NewGameButton->Press();
}

/// A map of 12 x 12 that is won.
void FinishLargeLevel()
{
    OrderLevel("12", true);
    auto& windows = *AGame::Service<vexa::WindowManager>();
    for (std::size_t move = 0; !windows.GetTopWindow();)
    {
        engine::FrameLoop::Get().Run(1 / 60.0);
        const auto levels = engine::Scenes::Get().FindAll<SkarnGameStateController>();
        if (levels.empty() || !levels.front()->IsInState<vexa::WaitingForInputState>())
            continue;
        const auto& biomes = levels.front()->World()->Data().BiomesInGame;
        AGame::Service<vexa::IMapEventAggregator>()->Trigger(
            PlayerChangedBiomeEvent(levels.front()->CurrentPlayer(), biomes[++move % biomes.size()].Get()));
    }
    windows.CloseAllWindowsImmediately();
    TimedGame::Frame();
}

void OpenTheResult(benchmark::State& state)
{
    const TimedGame game(state.range(0));
    FinishLargeLevel();
    ShowAfterLevelWindowEvent result;
    result.Won = true;
    result.Stars = 3;
    result.LevelNumber = 12;
    result.Reward = std::make_shared<vexa::CurrencyIntRewardInstance>(vexa::CurrencyAmountInt("coins", 60));
    auto& windows = *AGame::Service<vexa::WindowManager>();
    const auto* definition = engine::Content::Get().Find<vexa::WindowDefinition>("AfterLevel");
    TimedGame::Measure(state,
                       [&]
                       {
                           const double call = TimedGame::Time(
                               [&] { windows.OpenWindowOnRoot(definition, std::make_shared<AfterLevelArgs>(result)); });
                           int frames = 40;
                           const double longest = TimedGame::LongestFrame([&] { return --frames > 0; });
                           windows.CloseAllWindowsImmediately();
                           TimedGame::Frame();
                           return call + longest;
                       });
}
BENCHMARK(OpenTheResult)->ArgName("drawn")->Arg(false)->Arg(true)->Unit(benchmark::kMillisecond)->Iterations(5);

/// From the tap on a level to the first frame in which it is there: what a player waits, with 60 frames a second.
void StartALevel(benchmark::State& state)
{
    const TimedGame game(state.range(0));
    auto& screens = *AGame::Service<vexa::ScreenManager>();
    TimedGame::Measure(state,
                       [&]
                       {
                           ShowScreen("SkarnCampaignMenu");
                           for (int frame = 0; frame < 60; ++frame)
                               TimedGame::Frame();
                           OnScreen<SkarnCampaignScreenController>().Buttons[0]->View->NewGameButton->Press();
                           double waited = 0;
                           do
                               waited += std::max(TimedGame::Frame(), 1000 / 60.0);
                           while (screens.CurrentScreenID() != "SkarnLevel" || screens.IsChanging());
                           return waited;
                       });
}
/// Of the whole program, in MB. With drawing a software driver and its libraries are most of it.
double ResidentMemory()
{
    std::ifstream file("/proc/self/statm");
    double all = 0, resident = 0;
    file >> all >> resident;
    return resident * static_cast<double>(sysconf(_SC_PAGESIZE)) / (1 << 20);
}

/// The longest frame while the largest level begins, and what the program takes at the menu and in that level.
void LargestLevel(benchmark::State& state)
{
    const TimedGame game(state.range(0));
    state.counters["menu"] = ResidentMemory();
    TimedGame::Measure(state,
                       [&]
                       {
                           OrderLevel("20", false);
                           int frames = 120;
                           return TimedGame::LongestFrame([&] { return --frames > 0; });
                       });
    state.counters["level"] = ResidentMemory();
}
BENCHMARK(LargestLevel)->ArgName("drawn")->Arg(false)->Arg(true)->Unit(benchmark::kMillisecond)->Iterations(3);

/// A whole level without drawing, from the order to its last move: the longest frame until it is there, and of its
/// moves. On a phone five times slower than this machine none may take more than 3.3 ms here.
void PlayALargeLevel(benchmark::State& state)
{
    double start = 0, move = 0;
    for (auto _ : state)
    {
        const TimedGame game(false);
        OrderLevel(std::to_string(state.range(0)).c_str(), false);
        auto& windows = *AGame::Service<vexa::WindowManager>();
        for (bool hasBegun = false; !windows.GetTopWindow();)
        {
            double& longest = hasBegun ? move : start;
            longest = std::max(longest, TimedGame::Frame());
            const auto levels = engine::Scenes::Get().FindAll<SkarnGameStateController>();
            if (levels.empty() || !levels.front()->IsInState<vexa::WaitingForInputState>() ||
                levels.front()->IsDecided())
                continue;
            hasBegun = true;
            const Move next = GreedyMove(*levels.front()->LevelWorld);
            auto& bus = *AGame::Service<vexa::IMapEventAggregator>();
            if (next.Biome)
                bus.Trigger(PlayerChangedBiomeEvent(levels.front()->CurrentPlayer(), next.Biome));
            else
                bus.Trigger(PlayerChangedHeightEvent(levels.front()->CurrentPlayer(), next.HeightDelta));
        }
    }
    state.counters["start"] = start;
    state.counters["move"] = move;
}
BENCHMARK(PlayALargeLevel)->ArgName("side")->Arg(12)->Arg(20)->Unit(benchmark::kMillisecond)->Iterations(12);

BENCHMARK(StartALevel)->ArgName("drawn")->Arg(false)->Arg(true)->Unit(benchmark::kMillisecond)->Iterations(5);

} // namespace
