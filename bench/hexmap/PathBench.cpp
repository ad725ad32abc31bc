/*
 * Times the search for a path between opposite corners of a map whose ground has three different
 * costs. The setup goes in order: the services are registered, the records are made and given
 * their terrain, the world is loaded, and a unit is placed at 0, 0. The loop then repeats
 * FindCellPath alone, with the list of cells taken beforehand.
 */
#include "core/DefaultGame.h"
#include "engine/base/Context.h"
#include "hexmap/TestWorld.h"
#include "hexmap/units/HexUnit.h"
#include "hexmap/units/WorldUnits.h"

#include <benchmark/benchmark.h>

using namespace vexa;

namespace
{

/// From one corner of 50 x 50 cells to the other.
void PathAcrossTheMap(benchmark::State& state)
{
    constexpr int Side = 50;
    engine::Context::Reset();
    engine::SceneObject::Create("game").AddComponent<DefaultGame>();
    MapEventAggregator bus;
    MapSequencer sequencer;
    AGame::RegisterService<IMapEventAggregator>(&bus);
    AGame::RegisterService<IMapSequencer>(&sequencer);
    auto& world = engine::SceneObject::Create("world").AddComponent<test::TestWorld>();
    TerrainTilePreset ground[3];
    for (int i = 0; i < 3; ++i)
        ground[i].MovementCost = i + 1;
    world.MakeRecords(Side, Side);
    // A fixed seed gives the same ground in each run, so that times stay comparable.
    engine::Random random(1);
    for (const auto& record : world.Records)
        record->Terrain.TerrainTilePreset = &ground[random.Next(3)];
    world.LoadWorld({&bus, &sequencer});
    HexUnitPresetStats stats;
    LandHexUnitPreset preset;
    preset.LevelStats = {&stats};
    const HexUnit& unit =
        CreateNewUnit(world, preset, *world.GetCell({0, 0}), world.GetPlayerByItsNumber(1), Direction::N, nullptr);

    const auto cells = world.IGameWorldState::Cells();
    const ABaseCell& corner = *world.GetCell({Side - 1, Side - 1});
    for (auto _ : state)
        benchmark::DoNotOptimize(unit.FindCellPath(cells, corner).MovementCost);
    // Resets while the presets, the bus and the sequencer, which are locals here, still exist.
    engine::Context::Reset();
}
BENCHMARK(PathAcrossTheMap)->Unit(benchmark::kMicrosecond);

} // namespace
