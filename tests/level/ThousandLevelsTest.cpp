#include "level/GeneratedLevel.h"
#include "skarn/GameContent.h"
#include "support/SaveFolder.h"

#include <gtest/gtest.h>

using namespace skarn;

namespace
{

/// What holds whenever nothing moves.
void CheckWorld(const GeneratedLevel& level)
{
    const SkarnGameWorld& world = *level.World;
    std::size_t owned = 0, seen = 0;
    for (const SkarnHexCell* cell : world.Cells())
    {
        owned += cell->IsOwned();
        seen += cell->IsRevealed();
        ASSERT_EQ(cell->IsRevealed(), cell->IsRevealedForPlayer(1));
        ASSERT_TRUE(!cell->IsOwned() || cell->HeightLevel() == world.CurrentHeightLevel());
        ASSERT_FALSE(cell->IsRevealed() && cell->IsShadow());
    }
    ASSERT_EQ(owned, world.OwnedCells().size());
    ASSERT_EQ(seen - owned, world.RevealedUnownedCells().size());

    // From the hero over owned land to all of it.
    SkarnCells reached{world.OriginCell()};
    std::unordered_set<const SkarnHexCell*> known(reached.begin(), reached.end());
    for (std::size_t i = 0; i < reached.size(); ++i)
        for (const auto& neighbor : reached[i]->Neighbors())
            if (auto* beside = static_cast<SkarnHexCell*>(neighbor.Get());
                beside && beside->IsOwned() && known.insert(beside).second)
                reached.push_back(beside);
    ASSERT_EQ(reached.size(), owned);
}

TEST(ThousandLevels, EndForAnyPlayer)
{
    const SaveFolder folder(false);
    OpenGameContent();
    engine::Random random(1);
    int turns[2] = {};
    for (int i = 0; i < 200; ++i)
    {
        GeneratedLevel::Order order{
            .Size = {5 + i % 9, 5 + i % 11}, .Seed = i, .Biomes = 3 + i % 2, .Heights = 1 + i % 3};
        if (i % 5 > 0)
            order.Water = static_cast<WaterObstacleType>(i % 4);
        SCOPED_TRACE(testing::Message() << order.Size.Width << " x " << order.Size.Height << ", seed " << i);
        GeneratedLevel level(order);
        const int atStart = static_cast<int>(level.World->OwnedCells().size());
        while (!level.World->ConvertedAll())
        {
            ASSERT_LT(++turns[i % 2], 20'000) << "a level never ends";
            level.Play(i % 2 ? level.GreedyMove() : level.RandomMove(random));
            CheckWorld(level);
            ASSERT_EQ(atStart + level.Paid, static_cast<int>(level.World->OwnedCells().size()));
        }
    }
    EXPECT_LT(turns[1], turns[0]) << "thinking must pay";
}

} // namespace
