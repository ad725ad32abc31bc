#include "engine/app/FrameLoop.h"
#include "engine/base/Clock.h"
#include "engine/base/Context.h"
#include "engine/content/Content.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Display.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/ShaderVariants.h"
#include "engine/object/Scene.h"
#include "skarn/GameContent.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace
{

constexpr glm::ivec2 Size(540, 960);

/// From nothing to the first picture of a scene, and each part of the way in milliseconds. Of the loading screen it is
/// what a player waits for at every start.
void FirstPicture(benchmark::State& state, const char* scene, const char* variants)
{
    double display = 0, content = 0, shaders = 0, loading = 0, picture = 0;
    const auto part = [&](double& sum, auto work)
    {
        const double start = Clock::Get().RealTime();
        work();
        sum += (Clock::Get().RealTime() - start) * 1000;
    };
    for (auto _ : state)
    {
        Context::Reset();
        part(display, [] { Display::Get().Open({.Size = Size, .Offscreen = true}); });
        part(content, [] { skarn::OpenGameContent(); });
        if (variants)
            part(shaders, [&] { Content::Get().Find<ShaderVariants>(variants)->WarmUp(); });
        part(loading,
             [&]
             {
                 Scenes::Get().LoadNow(scene, LoadMode::Alone);
                 FrameLoop::Get().Run(0.016);
             });
        // Meshes and pictures are sent, and what the driver put off is done.
        part(picture, [] { Display::Get().Capture(); });
    }
    for (const auto& [name, sum] : {std::pair("display", display),
                                    {"content", content},
                                    {"shaders", shaders},
                                    {"scene", loading},
                                    {"picture", picture}})
        state.counters[name] = benchmark::Counter(sum, benchmark::Counter::kAvgIterations);
    Context::Reset();
}

/// What a frame costs before the GPU has anything to do: finding and sorting what the cameras see.
void CollectWorld(benchmark::State& state)
{
    Context::Reset();
    skarn::OpenGameContent();
    Scenes::Get().LoadNow("GalleryWorld", LoadMode::Alone);
    FrameLoop::Get().Run(0.016);
    DrawView view;
    view.Camera = Scenes::Get().FindAll<Camera>().front();
    for (auto _ : state)
        benchmark::DoNotOptimize(Graphics::Get().Collect(view).Calls().size());
    Context::Reset();
}

/// A frame of it with all commands to the driver; a processor draws here, so make the picture small.
void DrawWorld(benchmark::State& state)
{
    Context::Reset();
    Display::Get().Open({.Size = {45, 80}, .Offscreen = true, .Samples = 1});
    skarn::OpenGameContent();
    Scenes::Get().LoadNow("GalleryWorld", LoadMode::Alone);
    FrameLoop::Get().Run(0.016);
    Display::Get().Capture();
    for (auto _ : state)
        Graphics::Get().DrawPicture();
    state.counters["calls"] = Graphics::Get().LastFrame().Calls;
    state.counters["bytes"] = Graphics::Get().LastFrame().BytesSent;
    Context::Reset();
}

BENCHMARK_CAPTURE(FirstPicture, LoadingScreen, "Loading", nullptr)->Unit(benchmark::kMillisecond)->Iterations(5);
BENCHMARK_CAPTURE(FirstPicture, World, "GalleryWorld", "LevelShaders")->Unit(benchmark::kMillisecond)->Iterations(5);
BENCHMARK(CollectWorld)->Unit(benchmark::kMicrosecond);
BENCHMARK(DrawWorld)->Unit(benchmark::kMicrosecond);

} // namespace
