#include "view/ViewGame.h"
#include "view/windows/BaseWindowController.h"

#include <benchmark/benchmark.h>
#include <chrono>
#include <fmt/format.h>

using namespace vexa;

namespace
{

std::filesystem::path Folder()
{
    return std::filesystem::temp_directory_path() / "skarn_view_bench";
}

void OpenAndCloseAPreloadedWindow(benchmark::State& state)
{
    ViewGame game(Folder());
    std::string widgets;
    for (int i = 0; i < 50; ++i)
        widgets += fmt::format("{}{{ \"Name\": \"widget{}\", \"ViewUniversalBehaviour\": {{}} }}", i ? ", " : "", i);
    game.OpenContent({{"Window.template.json", "{ \"BaseWindowController\": {}, \"Children\": [" + widgets + "] }"}});
    auto& definition = engine::Content::Get().Add("Definition", std::make_unique<WindowDefinition>());
    definition.ID = definition.ResourcePath = "Window";
    definition.PreloadSetting = WindowPreloadSetting::Preload;
    game.Windows->WindowDefinitions = {&definition};
    game.Windows->PreloadWindows();
    for (auto _ : state)
    {
        const auto window = game.Windows->OpenWindowOnRoot(&definition);
        game.Windows->CloseWindow(window);
    }
}
BENCHMARK(OpenAndCloseAPreloadedWindow)->Unit(benchmark::kMicrosecond);

struct Screens : engine::ISceneSource
{
    bool Has(const std::string&) const override { return true; }
    void Build(const std::string&, engine::Scene&) override
    {
        auto& root = engine::SceneObject::Create("root");
        root.AddComponent<BaseScreenController>();
        for (int i = 0; i < 200; ++i)
            engine::SceneObject::Create("view", &root).AddComponent<ParentViewBehaviour>();
    }
};

/// The longest frame counts: the change drops none when it is below 16 ms.
void ChangeBetweenTwoLoadedScreens(benchmark::State& state)
{
    ViewGame game(Folder());
    engine::Scenes::Get().SetSource(std::make_shared<Screens>());
    game.Manager->ScreenPreloadSetting = {{"A", ScreenPreloadType::Preload}, {"B", ScreenPreloadType::Preload}};
    game.Manager->ChangeScreen("A");
    game.Frames(20);
    double longest = 0;
    bool toB = true;
    for (auto _ : state)
    {
        game.Manager->ChangeScreen(toB ? "B" : "A");
        toB = !toB;
        do
        {
            const auto start = std::chrono::steady_clock::now();
            game.Frames(1);
            const std::chrono::duration<double, std::milli> frame = std::chrono::steady_clock::now() - start;
            longest = std::max(longest, frame.count());
        } while (game.Manager->IsChanging());
    }
    state.counters["longest frame in ms"] = longest;
}
BENCHMARK(ChangeBetweenTwoLoadedScreens)->Unit(benchmark::kMicrosecond);

} // namespace
