/*
 * Sets up a small war for unit tests: a square map whose cells draw one of five grounds from a
 * seeded generator, and two players. LoadGround has to run before Place, because it makes both the
 * cells and the players that Place looks up. Grounds, unit stats and relations are handed on by
 * address, so they live in the fixture.
 */
#pragma once

#include "engine/base/Random.h"
#include "hexmap/LevelTest.h"
#include "hexmap/units/HexUnit.h"
#include "hexmap/units/WorldUnits.h"

namespace vexa::test
{

/// A map of random ground, and units of two players at war.
class UnitsTest : public LevelTest
{
protected:
    void LoadGround(int side, std::int32_t seed)
    {
        engine::Random random(seed);
        for (int i = 0; i < 5; ++i)
        {
            Ground[i].MovementCost = i + 1;
            Ground[i].TerrainTags = i == 4 ? TerrainTag::Water : TerrainTag::Land;
        }
        World->MakeRecords(side, side);
        // Terrain goes into the records first, because LoadWorld then loads the map from them.
        for (const auto& record : World->Records)
            record->Terrain.TerrainTilePreset = &Ground[random.Next(5)];
        World->LoadWorld({Bus.get(), Sequencer.get()});

        Stats.ForbiddenTerrain = TerrainTag::Water;
        Stats.MovementPoints = 8;
        Preset.LevelStats = {&Stats};
        for (int i = 0; i < 2; ++i)
        {
            auto record = std::make_shared<PlayerPersistentData>(World->GetNewUniqueEntityID());
            // Sides 0 and 1 become players 2 and 3, each alone in a team, so the default Enemy
            // applies between them.
            record->PlayerNumber = record->TeamNumber = i + 2;
            Sides[i] = &engine::SceneObject::Create("side").AddComponent<TestPlayer>();
            Sides[i]->Initialize(record, nullptr, {}, &Relations);
            World->AddPlayer(Sides[i]);
        }
    }
    HexUnit& Place(Position2D at, int side)
    {
        return CreateNewUnit(*World, Preset, *World->GetCell(at), Sides[side], Direction::N, Graphics);
    }

    /// Null draws nothing.
    AWorldGraphics* Graphics = nullptr;
    /// The last is water; each costs one more than the one before it.
    TerrainTilePreset Ground[5];
    HexUnitPresetStats Stats;
    LandHexUnitPreset Preset;
    TeamRelationsManager Relations{EntityRelation::Enemy};
    TestPlayer* Sides[2] = {};
};

} // namespace vexa::test
