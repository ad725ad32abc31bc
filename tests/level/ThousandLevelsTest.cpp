#include "engine/motion/Animator.h"
#include "level/boosters/ABaseBoosterPreset.h"
#include "level/GeneratedLevel.h"
#include "level/turns/SkarnWaitForSequenceActions.h"
#include "progress/GlobalData.h"
#include "skarn/GameContent.h"
#include "support/SaveFolder.h"

#include <gtest/gtest.h>

using namespace skarn;

namespace
{

/// What holds whenever nothing moves.
void CheckWorld(const GeneratedLevel& level, bool isConnected)
{
    const SkarnGameWorld& world = *level.World;
    std::size_t owned = 0, seen = 0;
    int land = 0;
    for (const SkarnHexCell* cell : world.Cells())
    {
        owned += cell->IsOwned();
        land += cell->IsOwned() && cell->IsConvertible();
        seen += cell->IsRevealed();
        ASSERT_EQ(cell->IsRevealed(), cell->IsRevealedForPlayer(1));
        ASSERT_TRUE(!cell->IsOwned() || cell->HeightLevel() == world.CurrentHeightLevel());
        ASSERT_FALSE(cell->IsRevealed() && cell->IsShadow());
    }
    ASSERT_EQ(owned, world.OwnedCells().size());
    ASSERT_EQ(seen - owned, world.RevealedUnownedCells().size());

    ASSERT_EQ(world.CurrentPlayer()->Wallet()->GetIntCurrencyPocket("Hex")->Value(), land);
    const auto& hero = dynamic_cast<const SkarnPlayerHeroGraphic&>(*world.PlayerHeroUnit->Graphic());
    ASSERT_TRUE(!hero.CharacterAnimator || hero.CharacterAnimator->Speed() == 1);
    // Things and spells also win land from afar.
    if (!isConnected)
        return;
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

void DrinkPotion(GeneratedLevel& level)
{
    ManaPotionBoosterPreset().DoBoosterAction(*level.World, {level.World, [] {}});
    level.Turns->SetNewGameState<SkarnWaitForSequenceActions>(true, true, 1.0f);
    level.PlayOut();
}

/// Taps and presses while everything plays, as nobody should.
class RestlessLevel : public GeneratedLevel
{
public:
    RestlessLevel(const Order& order, engine::Random& random) : GeneratedLevel(order), _random(random) {}

    void Frame() override
    {
        GeneratedLevel::Frame();
        if (!Turns || _random.Next(10) > 0)
            return;
        const SkarnCells& cells = World->Cells();
        Bus.Trigger(vexa::CellClickedEvent(cells[_random.Next(static_cast<std::int32_t>(cells.size()))], {}));
        if (_random.Next(5) == 0)
            Bus.Trigger(ChangeGameSpeedEvent(static_cast<GameSpeed>(_random.Next(3))));
        if (_random.Next(20) == 0)
        {
            Sequencer.Pause(true);
            GeneratedLevel::Frame();
            Sequencer.Pause(false);
        }
    }

private:
    engine::Random& _random;
};

TEST(ThousandLevels, EndForAnyPlayer)
{
    const SaveFolder folder(false);
    OpenGameContent();
    engine::Random random(1);
    const auto heroes = engine::Content::Get().All<SkarnPlayerHeroPreset>();
    const char* wanted = std::getenv("LEVELS");
    const int count = wanted ? std::stoi(wanted) : 300;
    int won[3] = {};
    for (int i = 0; i < count; ++i)
    {
        const int player = i % 3;
        GeneratedLevel::Order order{.Size = {5 + i % 9, 5 + i % 11},
                                    .Seed = i,
                                    .Biomes = 3 + i % 2,
                                    .Heights = 1 + i / 3 % 3,
                                    .Turns = 5 + i % 40,
                                    .Things = i / 9 % 3};
        if (order.Things > 0)
        {
            order.Hero = heroes[i % heroes.size()];
            order.HeroLevel = i / heroes.size() % SkarnHeroManager::HeroMaxLevelDefault + 1;
        }
        if (i % 5 > 0)
            order.Water = static_cast<WaterObstacleType>(i % 4);
        SCOPED_TRACE(testing::Message() << order.Size.Width << " x " << order.Size.Height << ", seed " << i);
        const auto level =
            player == 2 ? std::make_unique<RestlessLevel>(order, random) : std::make_unique<GeneratedLevel>(order);
        int ends = 0;
        const auto listen = [&]<class E>(std::function<void(const E&)> call)
        { level->Bus.Register<E>(vexa::EventHandler<E>(level->World, std::move(call))); };
        listen(std::function<void(const ShowAfterLevelWindowEvent&)>(
            [&](const ShowAfterLevelWindowEvent& end)
            {
                ++ends;
                won[player] += end.Won;
                ASSERT_EQ(end.Won, level->World->ConvertedAll());
            }));
        // The window asks; who takes the offer plays on.
        listen(std::function<void(const OutOfTurnsEvent&)>(
            [&](const OutOfTurnsEvent& offer)
            {
                if (offer.PossibleExtraTurns && i % 2)
                    level->Bus.Trigger(AddBonusMovesEvent(offer.BonusMoves));
                else
                    level->Bus.Trigger(LevelEndedEvent(false));
            }));
        for (int moves = 0; ends == 0; ++moves)
        {
            ASSERT_LT(moves, 1000) << "the level never ends";
            level->Ask(player == 0 ? level->RandomMove(random) : GreedyMove(*level->World));
            level->PlayOut();
            if (ends == 0 && order.Hero && moves % 4 == 0)
                DrinkPotion(*level);
            CheckWorld(*level, order.Things == 0);
        }
        level->PlayOut();
        EXPECT_EQ(ends, 1);
    }
    for (const auto* hero : heroes)
        EXPECT_GT(GlobalData::StatisticsData().GetSpellContextCount(hero->HeroId), 0) << hero->HeroId;
    for (const char* thing : {"volcano", "geyser", "oracle", "runestone"})
        EXPECT_GT(GlobalData::StatisticsData().GetActivatedObjectsCount(thing), 0) << thing;
    EXPECT_GT(won[0], 0);
    EXPECT_GT(won[1], won[0]) << "thinking must pay";
}

} // namespace
