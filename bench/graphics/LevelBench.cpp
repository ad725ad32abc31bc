#include "graphics/SeenLevel.h"

#include "engine/graphics/GraphicsDevice.h"
#include "engine/graphics/MeshRenderer.h"
#include "level/waves/PlayerMoveWave.h"
#include "support/TimedGame.h"

#include <benchmark/benchmark.h>

using namespace skarn;

namespace
{

/// A small picture: a processor draws here, and pixels are not what is measured.
constexpr glm::ivec2 Size(45, 80);

/// A map of so many cells in both directions, most of it one large region.
std::string Drawing(int side)
{
    std::string drawing;
    for (int row = 0; row < side; ++row)
        for (int column = 0; column < side; ++column)
        {
            const bool isHero = row == side / 2 && column == side / 2;
            const char biome = "ojshcj"[(row / 3 * 5 + column / 2 * 3 + row) % 6];
            drawing += (column ? " "
                        : row  ? " | "
                               : "") +
                       std::string(1, isHero ? 'o' : biome) +
                       (isHero                            ? "@"
                        : (row * 7 + column * 5) % 4 == 0 ? "^"
                                                          : "");
        }
    return drawing;
}

/// Everything in sight, as at the end of a level.
void Uncover(SeenLevel& level)
{
    for (SkarnHexCell* cell : level.World->Cells())
    {
        cell->SetRevealedForPlayer(1, true);
        if (!cell->IsOwned())
            cell->Looks().NewMergedState = MergedStates::Revealed;
    }
    level.World->SetObserver(1);
    // Until all land has got its light.
    for (int frame = 0; frame < 60; ++frame)
        engine::FrameLoop::Get().Run(1 / 60.0);
    engine::Display::Get().Capture();
}

/// And waits until it is drawn.
void Draw()
{
    engine::Graphics::Get().DrawPicture();
    benchmark::DoNotOptimize(engine::Display::Get().Device()->Read(nullptr));
}

/// A frame with its logic and all commands to the driver.
void Frames(benchmark::State& state, bool moves)
{
    SeenLevel level(Drawing(static_cast<int>(state.range(0))), Size);
    Uncover(level);
    int calls = 0, frames = 0;
    double bytes = 0;
    const auto begin = [&]
    {
        level.PlayOut();
        level.Sequencer.AppendMapEvent(std::make_shared<ChangeHeightSAction>(*level.World, 0));
        for (int frame = 0; frame < 60; ++frame)
            engine::FrameLoop::Get().Run(1 / 60.0);
    };
    for (auto _ : state)
    {
        if (moves && frames % 30 == 0)
        {
            state.PauseTiming();
            begin();
            state.ResumeTiming();
        }
        engine::FrameLoop::Get().Run(1 / 60.0);
        Draw();
        const auto& drawn = engine::Graphics::Get().LastFrame();
        calls = std::max(calls, drawn.Calls);
        bytes += drawn.BytesSent;
        ++frames;
    }
    state.counters["calls"] = calls;
    state.counters["bytes"] = benchmark::Counter(bytes, benchmark::Counter::kAvgIterations);
}

/// The longest frame of each move until most of the map is won, without a display: cells change their meshes in it.
void BusiestFrame(benchmark::State& state)
{
    std::optional<SeenLevel> level;
    int move = 0;
    for (auto _ : state)
    {
        if (move % 6 == 0)
        {
            level.reset();
            level.emplace(Drawing(static_cast<int>(state.range(0))));
            Uncover(*level);
        }
        level->Sequencer.AppendMapEvent(
            std::make_shared<ChangeBiomeSAction>(*level->World, level->Biome("jshcjs"[move++ % 6])));
        double longest = 0;
        do
            longest = std::max(longest, TimedGame::Time([] { engine::FrameLoop::Get().Run(1 / 60.0); }));
        while (level->Sequencer.IsPlaying());
        state.SetIterationTime(longest / 1000);
    }
}

/// The same land through a shader that does nothing but place it.
void VertexStage(benchmark::State& state, bool plain)
{
    SeenLevel level(Drawing(20), Size);
    Uncover(level);
    engine::Material material(engine::Shader::Find("Sprites/Default"));
    for (auto* renderer : engine::Scenes::Get().FindAll<engine::MeshRenderer>())
    {
        const engine::Ref<engine::Material> own = renderer->SharedMaterial();
        const bool isLand = own && own->GetShader() && own->GetShader()->Name() == "Level/Land" &&
                            renderer->GetSceneObject().GetComponentInParents<vexa::MeshMerger>();
        renderer->SetEnabled(isLand);
        if (isLand && plain)
            renderer->SetSharedMaterial(&material);
    }
    engine::Graphics::Get().DrawPicture();
    for (auto _ : state)
    {
        Draw();
    }
    state.counters["triangles"] = engine::Graphics::Get().LastFrame().Triangles;
}

BENCHMARK_CAPTURE(Frames, AtRest, false)->Arg(12)->Arg(20)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(Frames, InAMove, true)->Arg(12)->Arg(20)->Unit(benchmark::kMicrosecond);
BENCHMARK(BusiestFrame)->Arg(12)->Arg(20)->UseManualTime()->Iterations(12)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(VertexStage, Land, false)->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(VertexStage, Plain, true)->Unit(benchmark::kMicrosecond);

} // namespace
