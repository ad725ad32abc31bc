/*
 * Checks how a purchase task finds its place in an ordered list and how weighted priorities choose
 * the enemy to strike.
 */
#include "hexmap/UnitsTest.h"

#include "hexmap/brains/CityTaskBrain.h"
#include "hexmap/brains/UnitTaskBrain.h"

using namespace vexa;
using namespace vexa::test;

namespace
{

TEST(CityTasks, WhatHasPriorityGoesBeforeWhatHasNone)
{
    const UseTechnologyOnCellEvent nothing(nullptr, nullptr, nullptr, 1);
    std::vector<AIPurchaseTask> list;
    for (const auto& [priority, importance] :
         std::vector<std::pair<bool, int>>{{false, 120}, {false, 230}, {true, 110}, {false, 230}})
        AddTaskToOrderedList(list, {priority, importance, nothing, {}});
    std::vector<int> order;
    for (const AIPurchaseTask& task : list)
        order.push_back(task.Importance);
    // The 110 with priority is ahead of the 120 and of the later 230, and behind the 230 that was
    // there before it.
    EXPECT_EQ(order, (std::vector{230, 110, 230, 120}));
}

TEST_F(UnitsTest, TheBestTargetIsStruck)
{
    LoadGround(5, 1);
    const HexUnit& unit = Place({2, 2}, 0);
    HexUnit& healthy = Place({2, 3}, 1);
    HexUnit& weak = Place({2, 1}, 1);
    weak.Data()->SetHitPoints(2, false);
    // The answer is an index into this list, so the healthy unit, listed twice, counts as two
    // targets.
    const std::vector<ABaseUnit*> enemies{&healthy, &weak, &healthy};

    EnemyKilledInOneHitPriority killed;
    DamageFromEnemyPriority danger;
    BasicUnitTaskBrain brain;
    engine::Random random(1);
    // With danger at 100 the healthy unit wins over the 10 for a kill; with danger at -5 the weak
    // one wins.
    brain.UnitPriorityEntries = {{&killed, 10, true}, {&danger, 100, false}};
    EXPECT_EQ(brain.GetEnemyToAttack(unit, enemies, random), 0u) << "it was looked at first, and is more dangerous";
    brain.UnitPriorityEntries = {{&killed, 10, true}, {&danger, -5, false}};
    EXPECT_EQ(brain.GetEnemyToAttack(unit, enemies, random), 1u);
    // Nothing speaks for anyone: chance decides.
    brain.UnitPriorityEntries = {{&danger, -5, false}};
    std::set<std::size_t> chosen;
    // The seed is fixed, so these 50 draws are the same in each run.
    for (int i = 0; i < 50; ++i)
        chosen.insert(brain.GetEnemyToAttack(unit, enemies, random));
    EXPECT_EQ(chosen.size(), 3u);
}

} // namespace
