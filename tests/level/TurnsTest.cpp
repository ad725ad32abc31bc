#include "level/PlayedLevel.h"
#include "level/TestSpell.h"

#include <gtest/gtest.h>

using namespace skarn;

namespace
{

TEST(Turns, AreTaps)
{
    const struct
    {
        const char* What;
        int Column;
        const char* After;
    } taps[] = {
        {"own land", 0, "# a ~ a"},
        {"land beside it", 1, "# # ~ a"},
        {"water", 2, "# a ~ a"},
        {"land behind water", 3, "# a ~ a"},
    };
    for (const auto& tap : taps)
    {
        SCOPED_TRACE(tap.What);
        PlayedLevel level("o@ a ~ a", {.Vision = VisionType::radiusThree});
        level.Tap(tap.Column, 0);
        level.PlayOut();
        EXPECT_EQ(level.Draw(), tap.After);
        EXPECT_EQ(level.World->TurnNumber(), tap.Column == 1);
        EXPECT_TRUE(level.HasControls);
    }
}

TEST(Turns, ClimbOneStepAtATime)
{
    PlayedLevel level("o@ A");
    level.Tap(1, 0);
    level.PlayOut();
    EXPECT_EQ(level.World->CurrentHeightLevel(), 1);
    EXPECT_EQ(level.World->TurnNumber(), 1);
    level.Climb(1);
    level.PlayOut();
    EXPECT_EQ(level.World->TurnNumber(), 1) << "there is nothing higher";
    level.Choose('o');
    level.PlayOut();
    EXPECT_EQ(level.World->TurnNumber(), 1) << "the region has this biome";
    level.Tap(1, 0);
    level.PlayOut();
    EXPECT_EQ(level.TakeLog(), "won; window: 3 stars, 1 points, first try; ");
}

TEST(Turns, HintAtTheColourOfMostCellsAtTheEdge)
{
    using Type = ShowPlayHintEvent::Type;
    const struct
    {
        const char* Map;
        Type Hint;
        char Biome = 0;
        VisionType Vision = VisionType::radiusOne;
    } cases[] = {
        {"a o@ b | ~ b ~", Type::Biome, 'b'},
        // One cell each: the first button.
        {"b b o@ a", Type::Biome, 'a', VisionType::radiusThree},
        {"a o@ ~ b b", Type::Biome, 'a', VisionType::radiusThree},
        {"B o@ a | ~ B ~", Type::Biome, 'a'},
        {"o@ A", Type::HeightUp},
        {"O@ a", Type::HeightDown},
    };
    for (const auto& expected : cases)
    {
        SCOPED_TRACE(expected.Map);
        PlayedLevel level(expected.Map, {.Vision = expected.Vision});
        EXPECT_EQ(level.Hint.HintType, expected.Hint);
        EXPECT_EQ(level.Hint.Biome, expected.Biome ? &level.Biome(expected.Biome) : nullptr);
    }
}

TEST(Turns, PlayOneAfterTheOther)
{
    PlayedLevel level("o@ a b a");
    level.Tap(1, 0);
    level.Frame();
    level.Tap(2, 0);
    level.Choose('b');
    EXPECT_EQ(level.World->TurnNumber(), 1) << "a second move only hurries the first";
    EXPECT_TRUE(level.World->IsSpedUp());
    level.PlayOut();
    EXPECT_EQ(level.Draw(), "# # b .");
    EXPECT_FALSE(level.World->IsSpedUp());
    EXPECT_TRUE(level.Turns->IsInState<vexa::WaitingForInputState>());
}

TEST(Turns, RunOut)
{
    // Two moves for three stars, three in all.
    PlayedLevel level("o@ a b a b a b a b", {.CompletionTurns = 2});
    const auto play = [&](const char* moves)
    {
        for (const char* biome = moves; *biome; ++biome)
        {
            level.Choose(*biome);
            level.PlayOut();
        }
        return level.TakeLog();
    };
    EXPECT_EQ(play("ab"), "");
    EXPECT_EQ(play("a"), "out of moves, 1 offered; ");
    EXPECT_EQ(play("b"), "") << "no move while the player thinks about the offer";
    EXPECT_EQ(level.World->TurnNumber(), 3);
    EXPECT_FALSE(level.HasControls);

    level.Bus.Trigger(AddBonusMovesEvent(1));
    level.Bus.Trigger(AddBonusMovesEvent(1));
    EXPECT_EQ(level.World->TurnNumber(), 2) << "granted once";
    EXPECT_TRUE(level.HasControls);
    EXPECT_EQ(play("b"), "out of moves, 0 offered; lost; window: 0 stars, 0 points, first try; ");
    EXPECT_EQ(play("a"), "");
    level.Bus.Trigger(LevelEndedEvent(true));
    level.PlayOut();
    EXPECT_EQ(level.TakeLog(), "won; ") << "whoever says so now is not heard";
    EXPECT_TRUE(level.Turns->IsInState<vexa::GameOverState>());
    EXPECT_EQ(GlobalData::GetWorldCampaignData(1)->TryGetLevelData(0)->Stars, 0);
}

TEST(Turns, KeepThePlayersBest)
{
    PlayedLevel level("o@ a", {.LevelNumber = 3, .CompletionTurns = 4});
    MainCampaignSO& campaign = *GlobalData::GetWorldCampaignData(1);
    campaign.SetCampaignLevelData({3, {2, 6, 100}});
    level.Tap(1, 0);
    level.PlayOut();
    EXPECT_EQ(*campaign.TryGetLevelData(3), (LevelData{3, 1, 100}));
    for (const auto& [number, coins] : {std::pair(1, 22), {20, 64}, {21, 26}})
        EXPECT_EQ(level.Turns->GetRewardPerStar(number), coins) << number;
}

TEST(Turns, TakeNoStarBack)
{
    PlayedLevel level("o@ a", {.LevelNumber = 3});
    MainCampaignSO& campaign = *GlobalData::GetWorldCampaignData(1);
    campaign.SetCampaignLevelData({3, {3, 1, 100}});
    level.Bus.Trigger(LevelEndedEvent(false));
    level.PlayOut();
    EXPECT_EQ(*campaign.TryGetLevelData(3), (LevelData{3, 1, 100}));
}

TEST(Turns, PayALevelsOwnRewardOnce)
{
    const PlayedLevel level("o@ a");
    vexa::CurrencyDefinitionInt coins, potions;
    const LevelRewards rewards{.RewardPerStar = {&coins, 1},
                               .RewardOverrides = {{.LevelIndex = 3, .NewReward = {&potions, 2}}}};
    for (const int oldStars : {0, 1, 2})
    {
        ShowAfterLevelWindowEvent result;
        result.LevelNumber = 4;
        result.Stars = 3;
        result.OldStars = oldStars;
        rewards.Earn(result, 10);
        EXPECT_EQ(result.Reward->CurrencyAmount.CurrencyDefinition, oldStars == 0 ? &potions : &coins) << oldStars;
    }
}

TEST(Turns, PayTheSameLevelOfLaterPages)
{
    const LevelRewardOverride own{.WorldIndex = 1, .LevelIndex = 39, .OnLaterPages = true};
    std::vector<int> levels;
    for (int level = 0; level < 100; ++level)
        if (own.IsFor(1, level))
            levels.push_back(level);
    EXPECT_EQ(levels, std::vector({39, 59, 79, 99}));
    EXPECT_FALSE(own.IsFor(0, 39));
}

TEST(Turns, EndWithTheirLevel)
{
    for (const int frames : {0, 1, 5, 20, 40})
    {
        PlayedLevel level("o@ a");
        level.Tap(1, 0);
        for (int i = 0; i < frames; ++i)
            level.Frame();
    }
}

TEST(Mana, CastsSpellsThatPayAgain)
{
    TestSpell spell;
    PlayedLevel level("o@ a b c d e f g a b c d");
    level.Hero.Spell = &spell;
    level.World->PlayerMana->CellsToCastSpell = 2;
    EXPECT_EQ(level.World->PlayerMana->GetRemainingManaToCast(), 1) << "the hero's level is there at the start";
    level.Tap(1, 0);
    level.PlayOut();
    // The spell's one cell is not enough for another one.
    EXPECT_EQ(level.Draw().substr(0, 9), "# # # c .");
    EXPECT_EQ(level.World->PlayerMana->GetRemainingManaToCast(), 1);
    EXPECT_EQ(level.World->Score, 3);
    EXPECT_EQ(level.World->TurnNumber(), 1);

    level.World->PlayerMana->CellsToCastSpell = 1;
    level.Choose('c');
    level.PlayOut();
    EXPECT_TRUE(level.World->ConvertedAll()) << "one leads to the next";
    EXPECT_EQ(level.TakeLog(), "won; window: 3 stars, 48 points, first try; ");
}

TEST(Mana, IsInPotions)
{
    TestSpell spell;
    PlayedLevel level("o@ a b");
    level.Hero.Spell = &spell;
    level.World->PlayerMana->CellsToCastSpell = 20;
    const Potions potions(2);

    int done = 0;
    for (const char* after : {"# # b", "# # #", "# # #"})
    {
        potions.Manager->UseBooster(potions.Potion, *level.World, {nullptr, [&done] { ++done; }});
        level.PlayOut();
        EXPECT_EQ(level.Draw(), after);
    }
    EXPECT_EQ(done, 3) << "the last one without a potion";
    EXPECT_EQ(potions.Manager->GetBoosterRemaining(potions.Potion), 0);
    EXPECT_FALSE(potions.Manager->WillHaveEffect(potions.Potion, *level.World));
    EXPECT_EQ(level.TakeLog(), "won; window: 3 stars, 0 points, first try; ");
    EXPECT_EQ(level.World->TurnNumber(), 0);
}

} // namespace
