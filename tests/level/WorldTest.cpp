#include "hexmap/units/HexUnit.h"
#include "hexmap/units/WorldUnits.h"
#include "level/objects/SkarnForest.h"
#include "level/TestLevel.h"

#include <gtest/gtest.h>

using namespace skarn;

namespace
{

TEST(World, HasWhatTheMapPutOnItsCells)
{
    SkarnForestPreset forest;
    forest.TreeCount = 3;
    vexa::BaseBuildableMapObjectPreset hut;
    vexa::HexUnitPresetStats strength;
    strength.HitPoints = 7;
    vexa::LandHexUnitPreset rider;
    rider.LevelStats = {&strength};
    TestLevel level("o@ at ~t ~h ar", {.Things = {{'t', &forest}, {'h', &hut}, {'r', &rider}}});
    const auto* trees = level.At(1, 0).GetCellEntityOfType<SkarnForest>();
    ASSERT_TRUE(trees);
    EXPECT_EQ(trees->Data->Count, 3);
    EXPECT_FALSE(level.At(2, 0).GetCellEntityOfType<SkarnForest>()) << "no trees in the water";
    EXPECT_TRUE(level.At(3, 0).GetCellEntityOfType<vexa::BaseBuildableMapObject>());

    auto* unit = level.At(4, 0).GetCellEntityOfType<vexa::HexUnit>();
    ASSERT_TRUE(unit);
    EXPECT_EQ(unit->BaseData()->HitPoints(), 7);
    EXPECT_EQ(unit->Owner(), level.World->CurrentPlayer());

    const auto built = level.World->CreateNewBuildableMapObject(hut, level.At(4, 0), nullptr, vexa::Direction::N);
    EXPECT_EQ(level.At(4, 0).GetCellEntityOfType<vexa::BaseBuildableMapObject>(), built.get());

    const SkarnMapPersistentData& data = level.Data->PersistentData();
    EXPECT_EQ(data.GetTileData(4, 0), &level.At(4, 0).LevelData());
    for (const vexa::Position2D outside : {vexa::Position2D(-1, 0), {5, 0}, {0, -1}, {0, 1}})
        EXPECT_FALSE(data.GetTileData(outside)) << outside.ToString();
}

TEST(World, HoldsUnitsToo)
{
    TestLevel level("o@ a");
    vexa::HexUnitPresetStats stats;
    vexa::LandHexUnitPreset soldier;
    soldier.LevelStats = {&stats};
    SkarnHexCell& cell = level.At(1, 0);
    vexa::HexUnit& unit = vexa::CreateNewUnit(*level.World, soldier, cell, level.World->CurrentPlayer(),
                                              vexa::Direction::N, level.World->WorldGraphics.Get());
    EXPECT_EQ(cell.Units(), std::vector<vexa::ABaseUnit*>{&unit});
    unit.RemoveFromGameWorld();
    EXPECT_TRUE(level.World->Units().empty());
}

TEST(World, NeedsAHero)
{
    EXPECT_THROW(TestLevel("o a"), std::logic_error);
}

} // namespace
