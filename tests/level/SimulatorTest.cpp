#include "level/GeneratedLevel.h"
#include "levels/MapSource.h"
#include "levels/Players.h"
#include "skarn/GameContent.h"
#include "support/SaveFolder.h"

#include <gtest/gtest.h>

using namespace skarn;

namespace
{

/// The levels are measured by rules that were written a second time. They must win the same land by the same moves.
TEST(Simulator, PlaysByTheRulesOfTheGame)
{
    const SaveFolder folder(false);
    OpenGameContent();
    simulator::MapSource source;
    for (int seed = 1; seed <= 60; ++seed)
    {
        SCOPED_TRACE(seed);
        GeneratedLevel::Order order{.Size = {5 + seed % 6, 6 + seed % 5},
                                    .Seed = seed,
                                    .Biomes = 3 + seed % 2,
                                    .Heights = 1 + seed % 3,
                                    // Those that leave nothing to chance.
                                    .Things = seed % 3,
                                    .Kinds = {"PlaceVolcano", "PlaceRunestoneOne", "PlaceRunestoneTriangle"}};
        simulator::MapOrder same{order.Size.Width, order.Size.Height, order.Biomes, order.Heights, seed};
        if (seed % 5 < 4)
        {
            order.Water = static_cast<WaterObstacleType>(seed % 5);
            same.Water = static_cast<simulator::WaterKind>(seed % 5);
        }
        if (order.Things > 0)
            same.Things = {{simulator::Thing::Volcano, order.Things},
                           {simulator::Thing::RunestoneOne, order.Things},
                           {simulator::Thing::RunestoneTriangle, order.Things}};

        GeneratedLevel level(order);
        const auto map = source.Make(same);
        const simulator::Game game{*map, {.What = simulator::Spell::None}, source.Things()};
        simulator::Random random(static_cast<std::uint64_t>(seed));
        simulator::State state = simulator::Start(game, random);
        const std::vector<Move> heights{{nullptr, 1}, {nullptr, -1}};
        while (true)
        {
            for (const SkarnHexCell* cell : level.World->Cells())
            {
                const int index = cell->OffsetCoord().x + cell->OffsetCoord().y * map->Width;
                ASSERT_EQ(cell->IsOwned(), state.Owned.Has(index)) << "turn " << state.Turns << ", cell " << index;
            }
            ASSERT_EQ(level.World->Data().TurnNumber().Value(), state.Turns);
            if (IsWon(game, state))
                break;
            const int move = CasualMove(game, state, random, 0.3);
            ASSERT_TRUE(Play(game, state, move, random));
            level.Ask(move < order.Biomes ? Move{level.World->Data().BiomesInGame[move].Get()}
                                          : heights[static_cast<std::size_t>(move - order.Biomes)]);
            level.PlayOut();
        }
        EXPECT_TRUE(level.World->ConvertedAll());
    }
}

/// Else the player pays for nothing. `levels.py heroes` tells how strong they are.
TEST(Simulator, EachLevelOfAHeroWinsMoreLand)
{
    const SaveFolder folder(false);
    OpenGameContent();
    simulator::MapSource source;
    std::vector<std::unique_ptr<simulator::Map>> maps;
    for (int world = 1; world <= 4; ++world)
        for (int level = 100; level < 120; level += 2)
            maps.push_back(source.Make(source.OrderOf(*source.World(world).GetLevelSettings(level))));
    for (const auto* hero : engine::Content::Get().All<SkarnPlayerHeroPreset>())
    {
        int before = 0;
        for (int level = 1; level <= SkarnHeroManager::HeroMaxLevelDefault && !hero->OnlyInLessons; ++level)
        {
            const simulator::Cast spell = source.Hero(level, hero->Name());
            int land = 0;
            for (const auto& map : maps)
                for (std::uint64_t play = 0; play < 20; ++play)
                {
                    simulator::Random random(play);
                    simulator::State end;
                    PlayLevel({*map, spell, source.Things()}, simulator::Player::Greedy, random, 6, &end);
                    land += end.OwnedLand;
                }
            // Most levels bring three per cent in six turns. On other maps some bring one, and luck a fifth of one.
            EXPECT_GT(land, 1.005 * before) << hero->Name() << " at level " << level;
            before = land;
        }
    }
}

} // namespace
