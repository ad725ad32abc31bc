#include "hexmap/Match.h"
#include "hexmap/LevelTest.h"

#include <cstdlib>

using namespace vexa;
using namespace vexa::test;

namespace
{

/// A few matches; MATCHES=1000 plays more.
TEST_F(LevelTest, ComputersPlayToTheEnd)
{
    const char* matches = std::getenv("MATCHES");
    MatchAssets assets;
    PlayerBrain* brains[] = {&assets.Naive, &assets.Advanced, &assets.Defensive};
    int kills = 0, captures = 0, founded = 0, farms = 0, researched = 0;
    for (int seed = 1; seed <= (matches ? std::atoi(matches) : 30); ++seed)
    {
        auto& match = engine::SceneObject::Create("controller").AddComponent<Match>();
        match.Begin(assets, *Bus, *Sequencer, seed, *brains[seed % 3], *brains[seed / 3 % 3]);
        for (int frames = 0; !match.GameEnded() && frames < 20000; ++frames)
            Frame();
        ASSERT_TRUE(match.GameEnded()) << "somebody waits for ever with seed " << seed;
        ASSERT_EQ(match.Faults, std::vector<std::string>()) << "with seed " << seed;
        kills += match.Kills;
        captures += match.Captures;
        founded += match.Founded;
        farms += match.Farms;
        for (int player = 2; player <= 3; ++player)
            researched += match.World()->GetPlayerByItsNumber(player)->AllowUnitMovementMask() == TerrainTag::Water;
        TearDown();
        SetUp();
    }
    EXPECT_GT(kills, 0);
    EXPECT_GT(captures, 0);
    EXPECT_GT(founded, 0);
    EXPECT_GT(farms, 0);
    EXPECT_GT(researched, 0);
}

TEST_F(LevelTest, APersonLeavesTurnsToTheComputer)
{
    MatchAssets assets;
    assets.Soldier.CapableOfCityCapture = false;
    HumanWithNaiveAIAutoplayBrain person;
    person.UnitTaskBrain = &assets.UnitTasks;
    auto& match = engine::SceneObject::Create("controller").AddComponent<Match>();
    match.Begin(assets, *Bus, *Sequencer, 1, person, assets.Defensive);
    const auto playUntilTurn = [&](int turn)
    {
        for (int frames = 0; match.World()->TurnNumber() < turn && frames < 1000; ++frames)
            Frame();
        return match.World()->TurnNumber();
    };
    EXPECT_EQ(playUntilTurn(1), 0) << "it waits for the person";
    EXPECT_TRUE(match.IsInState<WaitingForInputState>());
    Bus->Trigger(EndTurnClickedEvent());
    EXPECT_EQ(playUntilTurn(1), 1);

    auto& brain = dynamic_cast<HumanWithNaiveAIAutoplayBrain&>(match.ActiveBrain());
    brain.SetAutoplay(true);
    EXPECT_TRUE(match.IsInState<AITurnState>());
    EXPECT_EQ(playUntilTurn(4), 4);
    brain.SetAutoplay(false);
    EXPECT_EQ(playUntilTurn(6), 5) << "the person has the next turn again";
}

} // namespace
