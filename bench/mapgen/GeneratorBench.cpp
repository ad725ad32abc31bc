#include "mapgen/SkarnNodeMapGenerator.h"

#include "engine/content/Content.h"
#include "skarn/GameContent.h"

#include <benchmark/benchmark.h>
#include <malloc.h>

using namespace vexa;

namespace
{

skarn::SkarnNodeMapGenerator& Generator(const std::string& name)
{
    static const bool opened = []
    {
        skarn::OpenGameContent();
        return true;
    }();
    benchmark::DoNotOptimize(opened);
    auto& generator = *engine::Content::Get().Find<skarn::SkarnNodeMapGenerator>(name);
    skarn::SkarnNodeMapGenerator::Biomes biomes;
    for (const char* biome : {"Frost", "Sun", "Fern", "Ember", "Night"})
        biomes.emplace_back(engine::Content::Get().Find<skarn::SkarnBiomePreset>(biome));
    skarn::SkarnNodeMapGenerator::Heights heights;
    for (const char* height : {"LowLand", "MiddleLand", "HighLand"})
        heights.emplace_back(engine::Content::Get().Find<TerrainTilePreset>(height));
    generator.SetBiomes(biomes);
    generator.SetHeights(heights);
    return generator;
}

/// Time in step with the cells; Kept is what a finished map holds.
void Generate(benchmark::State& state, const char* name)
{
    auto& generator = Generator(name);
    const int side = static_cast<int>(state.range(0));
    std::int32_t seed = 0;
    for (auto _ : state)
        generator.GenerateMap({{side, side}, HexGridType::even_q}, ++seed, {});

    const std::size_t before = mallinfo2().uordblks;
    std::vector<std::shared_ptr<MapGenerationResult>> kept;
    for (int i = 0; i < 4; ++i)
        generator.GenerateMap({{side, side}, HexGridType::even_q}, ++seed,
                              {&generator, [&](bool, const auto& map) { kept.push_back(map); }});
    state.counters["KeptKB"] = static_cast<double>(mallinfo2().uordblks - before) / 4 / 1024;
    state.SetComplexityN(std::int64_t{side} * side);
}
BENCHMARK_CAPTURE(Generate, Basic, "BasicGenerator")->Arg(12)->Arg(32)->Arg(64)->Arg(128)->Arg(256)->Complexity();
BENCHMARK_CAPTURE(Generate, Water, "WaterGenerator")->Arg(12)->Arg(256);

} // namespace
