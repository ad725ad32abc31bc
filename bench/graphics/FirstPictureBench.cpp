#include "engine/app/FrameLoop.h"
#include "engine/base/Clock.h"
#include "engine/base/Context.h"
#include "engine/graphics/Display.h"
#include "engine/object/Scene.h"
#include "skarn/GameContent.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace
{

constexpr glm::ivec2 Size(540, 960);

/// What a player waits for at every start: from nothing to the picture of the loading screen, and each part of the way
/// in milliseconds.
void FirstPicture(benchmark::State& state)
{
    double display = 0, content = 0, loading = 0, picture = 0;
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
        part(loading,
             [&]
             {
                 Scenes::Get().LoadNow("Loading", LoadMode::Alone);
                 FrameLoop::Get().Run(0.016);
             });
        // Meshes and pictures are sent, and what the driver put off is done.
        part(picture, [] { Display::Get().Capture(); });
    }
    for (const auto& [name, sum] :
         {std::pair("display", display), {"content", content}, {"scene", loading}, {"picture", picture}})
        state.counters[name] = benchmark::Counter(sum, benchmark::Counter::kAvgIterations);
    Context::Reset();
}

BENCHMARK(FirstPicture)->Unit(benchmark::kMillisecond)->Iterations(5);

} // namespace
