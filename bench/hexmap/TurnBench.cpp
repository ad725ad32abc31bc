/*
 * Times whole turns of a match by running frames until the turn number changes. The setup
 * registers types and services, begins the match with limits that keep it from ending or growing,
 * and then gives player 2 up to 20 soldiers. All iterations go on with the same match, so each
 * turn starts from where the one before left the units.
 */
#include "core/DefaultGame.h"
#include "engine/base/Context.h"
#include "engine/describe/TypeRegistry.h"
#include "hexmap/HexmapTypes.h"
#include "hexmap/Match.h"

#include <benchmark/benchmark.h>

using namespace vexa;

namespace
{

/// A computer player's whole turn with 20 units that look for something to do, frames included.
void ComputersTurnWith20Units(benchmark::State& state)
{
    engine::Context::Reset();
    RegisterHexmapTypes(engine::TypeRegistry::Get());
    engine::SceneObject::Create("game").AddComponent<DefaultGame>();
    MapEventAggregator bus;
    MapSequencer sequencer;
    AGame::RegisterService<IMapEventAggregator>(&bus);
    AGame::RegisterService<IMapSequencer>(&sequencer);
    test::MatchAssets assets;
    // Nobody builds, settles or wins.
    assets.CityKind.CityLevelBonuses = {{.LevelUpPopulation = 1000000}};
    assets.Soldier.CapableOfCityCapture = false;
    auto& match = engine::SceneObject::Create("controller").AddComponent<test::Match>();
    // However many iterations are run, the turn number does not get to the last turn.
    match.LastTurn = INT_MAX;
    match.SettlersCost = INT_MAX;
    match.Begin(assets, bus, sequencer, 1, assets.Naive, assets.Defensive);
    test::TestWorld& world = *match.World();
    int units = 0;
    // The first 20 cells that are neither water nor taken get a unit each; with fewer such cells
    // there are fewer units.
    for (test::TestCell* cell : world.Cells())
        if (units < 20 && cell->Data->Terrain.TerrainTilePreset != &assets.Water && !cell->IsTaken())
        {
            CreateNewUnit(world, assets.Soldier, *cell, world.GetPlayerByItsNumber(2), Direction::N, nullptr);
            ++units;
        }
    for (auto _ : state)
    {
        // One iteration is as many frames of 0.01 as the turn needs, so a turn that waits longer
        // also costs more frames.
        const int turn = world.TurnNumber();
        while (world.TurnNumber() == turn)
            engine::FrameLoop::Get().Run(0.01);
    }
    // Done while the assets, the bus and the sequencer are still alive, since the match was given
    // references to them.
    engine::Context::Reset();
}
BENCHMARK(ComputersTurnWith20Units)->Unit(benchmark::kMicrosecond);

} // namespace
