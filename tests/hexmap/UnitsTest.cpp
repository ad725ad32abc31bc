#include "hexmap/LevelTest.h"

#include "engine/base/Random.h"
#include "hexmap/cities/BaseCity.h"
#include "hexmap/units/HexUnit.h"
#include "hexmap/units/WorldUnits.h"

#include <map>

using namespace vexa;
using namespace vexa::test;

namespace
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
        for (const auto& record : World->Records)
            record->Terrain.TerrainTilePreset = &Ground[random.Next(5)];
        World->LoadWorld({Bus.get(), Sequencer.get()});

        Stats.ForbiddenTerrain = TerrainTag::Water;
        Stats.MovementPoints = 8;
        Preset.LevelStats = {&Stats};
        for (int i = 0; i < 2; ++i)
        {
            auto record = std::make_shared<PlayerPersistentData>(World->GetNewUniqueEntityID());
            record->PlayerNumber = record->TeamNumber = i + 2;
            Sides[i] = &engine::SceneObject::Create("side").AddComponent<TestPlayer>();
            Sides[i]->Initialize(record, nullptr, {}, &Relations);
            World->AddPlayer(Sides[i]);
        }
    }
    HexUnit& Place(Position2D at, int side)
    {
        return CreateNewUnit(*World, Preset, *World->GetCell(at), Sides[side], Direction::N, nullptr);
    }

    TerrainTilePreset Ground[5];
    HexUnitPresetStats Stats;
    LandHexUnitPreset Preset;
    TeamRelationsManager Relations{EntityRelation::Enemy};
    TestPlayer* Sides[2] = {};
};

TEST_F(UnitsTest, PathsAreTheCheapest)
{
    LoadGround(14, 7);
    HexUnit& unit = Place({6, 6}, 0);
    ABaseCell* origin = unit.Cell();
    // Lets costs fall until none does.
    std::map<const ABaseCell*, int> costs{{origin, 0}};
    for (bool changed = true; changed;)
    {
        changed = false;
        for (TestCell* cell : World->Cells())
            if (costs.contains(cell))
                for (const auto& next : cell->GetCachedNeighbours())
                    if (next && unit.IsCellAccessible(*next))
                        if (const int cost = costs[cell] + next->MovementCost();
                            !costs.contains(next.Get()) || cost < costs[next.Get()])
                        {
                            costs[next.Get()] = cost;
                            changed = true;
                        }
    }
    const CellPaths paths = unit.CachePathsInDistance(12, false);
    for (ABaseCell* cell : World->Cells())
    {
        const CellPath* path = paths.Find(cell);
        const bool isNear = cell != origin && costs.contains(cell) && costs[cell] <= 12;
        ASSERT_EQ(path != nullptr, isNear);
        if (path)
        {
            EXPECT_EQ(path->MovementCost, costs[cell]);
            EXPECT_EQ(path->DestinationCell(), cell);
            EXPECT_LE(unit.GetPathTowards(*path).MovementCost, 8);
        }
        if (cell != origin && costs.contains(cell))
        {
            const auto all = World->IGameWorldState::Cells();
            EXPECT_EQ(unit.FindCellPath(all, *cell).MovementCost, costs[cell]);
        }
    }
    EXPECT_TRUE(unit.FindCellPath(World->IGameWorldState::Cells(), *origin).Path.empty());
}

TEST_F(UnitsTest, FightUntilOneIsGone)
{
    LoadGround(5, 1);
    HexUnit& attacker = Place({2, 2}, 0);
    HexUnit& defender = Place({2, 3}, 1);
    EXPECT_EQ(defender.GetFinalDamageFrom(attacker, 4), 3);
    attacker.Data()->SetHitPoints(5, false);
    EXPECT_EQ(defender.GetFinalDamageFrom(attacker, 4), 2);
    EXPECT_TRUE(attacker.SpendActionPoint());
    EXPECT_EQ(attacker.MovementPoints(), 0);

    for (int strikes = 0; !defender.IsDestroyed() && strikes < 20; ++strikes)
        EXPECT_TRUE(attacker.DealDamage(defender));
    ASSERT_TRUE(defender.IsDestroyed());
    defender.RemoveFromGameWorld();
    EXPECT_FALSE(World->GetCell({2, 3})->IsTaken());
    EXPECT_EQ(GetEnemyUnits(*World, 2, false).size(), 0u);
    EXPECT_EQ(GetOwnedUnits(*World, 2).size(), 1u);
    Frame();
}

TEST_F(UnitsTest, CitiesGrowWithWhatIsLeftOver)
{
    LoadGround(3, 1);
    CityPreset preset;
    preset.CityLevelBonuses = {{.LevelUpPopulation = 10}, {.LevelUpPopulation = 20}};
    auto record = std::make_shared<CityPersistentData>(World->GetNewUniqueEntityID());
    record->CityPreset = &preset;
    record->PopulationProgress = 4;
    auto& city = engine::SceneObject::Create("city").AddComponent<BaseCity>();
    city.Initialize(record, *World->GetCell({1, 1}));
    Sides[0]->RegisterOwnedEntity(city, true);
    city.AddPopulation(30);
    EXPECT_EQ(city.Level(), 2);
    EXPECT_EQ(city.PopulationProgress(), 4);
    EXPECT_EQ(city.TotalPopulation(), 30);
    // One that costs nothing does not go on for ever.
    preset.CityLevelBonuses = {{.LevelUpPopulation = 0}};
    city.AddPopulation(1);
    EXPECT_EQ(city.Level(), 2);
}

} // namespace
