#include "level/objects/SpecialMapObjectPresets.h"
#include "level/spells/HeroSpellPresets.h"
#include "level/TestLevel.h"

#include "level/waves/PlayerMoveWave.h"

#include <gtest/gtest.h>

using namespace skarn;

namespace
{

/// One of each: `v`olcano, `g`eyser, `e`ye and a `r`unestone of each kind.
struct Things
{
    SkarnVolcanoMapObjectPreset Volcano;
    SkarnGeyserMapObjectPreset Geyser;
    SkarnOracleMapObjectPreset Eye;
    SkarnRunestoneMapObjectPreset Stones[3];

    Things()
    {
        Volcano.ConvertObjectId = "volcano";
        Geyser.ConvertObjectId = "geyser";
        Geyser.NumberToConvert = 3;
        Geyser.Range = 2;
        Eye.ConvertObjectId = "oracle";
        Eye.NumberToConvert = 1;
        for (int kind = 0; kind < 3; ++kind)
        {
            Stones[kind].ConvertObjectId = "runestone";
            Stones[kind].ConvertLength = 3;
            Stones[kind].RunestoneType = static_cast<RunestoneTypeEnum>(kind);
        }
    }
    TestLevel::Options Options()
    {
        return {
            .Things = {
                {'v', &Volcano}, {'g', &Geyser}, {'e', &Eye}, {'*', &Stones[0]}, {'3', &Stones[1]}, {'1', &Stones[2]}}};
    }
};

TEST(Things, ActWhenTheirCellIsWon)
{
    Things things;
    const struct
    {
        const char* Map;
        const char* AfterTakingA;
        int Combo;
    } cases[] = {
        {"o@ av B b b", "# # # b .", 1},
        {"o@ av ~ b", "# # ~ .", 1},
        // What one wins wakes the next.
        {"o@ av bv cv b", "# # # # #", 3},
        // Drops fall two cells far, near land first; the third one finds nothing.
        {"o@ ag b C b c", "# # # # b .", 1},
        {"o@ ag ~ ~ b", "# # ~ . .", 0},
        {"o@ ae b c", "# # b c", 1},
        {"o@ ae b", "# # b", 0},
        // Lines go on behind water.
        {"o@ | a1 | b | ~ | C | b | c", "# | # | # | ~ | # | # | c", 1},
        {"b b b | b b b | b a3 b | b o@ b", "b # b | b # b | # # # | b # b", 1},
        {"b b b | b a* b | b o@ b", "# # # | # # # | b # b", 1},
        {"o@ a1", "# #", 1},
        // Water draws a line as land does.
        {"~ | ~ | ~ | a1 | o@ | b", ". | ~ | ~ | # | # | b", 1},
    };
    for (const auto& expected : cases)
    {
        SCOPED_TRACE(expected.Map);
        TestLevel level(expected.Map, things.Options());
        int combo = 0;
        level.Bus.Register<ComboCounterEvent>(
            vexa::EventHandler<ComboCounterEvent>(level.World, [&combo](const auto&) { ++combo; }));
        level.Play<ChangeBiomeSAction>(level.Biome('a'));
        EXPECT_EQ(level.Draw(), expected.AfterTakingA);
        EXPECT_EQ(combo, expected.Combo);
        EXPECT_EQ(level.Paid + 1, static_cast<int>(level.World->OwnedCells().size()));
        for (const SkarnHexCell* cell : level.World->OwnedCells())
            EXPECT_EQ(cell->HeightLevel(), 0);
    }
}

/// Of many places that an eye uncovers the last ones follow too fast for the camera: it must not stay at one before.
/// Nor where an eye finds nothing to uncover. And a shot that wins nothing flies on into the sky without it.
TEST(Things, TakeTheCameraOnlyWhereThereIsSomethingToSee)
{
    const struct
    {
        const char* Map;
        const char* Ways;
    } cases[] = {
        {"o@ ae b b b b b b b b b b b b b b b b b b", "home |near near |near |home |home "},
        {"o@ ae b", "home home "},
        {"o@ | a1 | ~", "home |near "},
    };
    for (const auto& expected : cases)
    {
        Things things;
        things.Eye.NumberToConvert = 4;
        TestLevel level(expected.Map, things.Options());
        level.World->Hurry = 0.5f;
        std::string ways;
        level.Bus.Register<ComboCounterEvent>(
            vexa::EventHandler<ComboCounterEvent>(level.World, [&](const auto&) { ways += "|"; }));
        level.Bus.Register<FocusCameraEvent>(vexa::EventHandler<FocusCameraEvent>(
            level.World, [&](const FocusCameraEvent& focus) { ways += focus.UseCustomSetup ? "near " : "home "; }));
        level.Play<ChangeBiomeSAction>(level.Biome('a'));
        EXPECT_EQ(ways, expected.Ways);
    }
}

TEST(Shots, GoWhereTheyWinSomething)
{
    using vexa::Direction;
    const struct
    {
        const char* Map;
        int Length;
        Direction Best;
    } cases[] = {
        {"~ | o@ | a", 4, Direction::S},
        {"a | ~ | o@ | b", 2, Direction::N},
        {"~ | o@ | ~", 4, Direction::Undefined},
        // Who only leaps has a shot of no length.
        {"a | o@ | a", 0, Direction::Undefined},
    };
    for (const auto& expected : cases)
    {
        const TestLevel level(expected.Map);
        EXPECT_EQ(
            SkarnHeroSpellProjectileShotPreset::GetBestDirectionToConvert(*level.World->OriginCell(), expected.Length),
            expected.Best)
            << expected.Map;
    }
}

TEST(Shots, TakeTheHeroToTheEdgeOfLand)
{
    const TestLevel level("~ o@ o o a");
    for (int i = 0; i < 20; ++i)
        EXPECT_EQ(SkarnHeroSpellProjectileShotPreset::GetNewCell(*level.World), &level.At(3, 0));
}

/// The hero's level lets those that he calls shoot farther than others.
TEST(Things, LookAsFarAsTheyShoot)
{
    Things things;
    things.Stones[2].ConvertLength = 1;
    AdditionalConvertedAreaLevelUp farther;
    farther.AdditionalArea = 2;
    SkarnHeroSpellSpawnRunestonePreset spell;
    spell.ObjectToSpawn = &things.Stones[2];
    spell.LevelUpSettings = {&farther};
    TestLevel level("a o@ ~ | b ~ b | b ~ ~ | b ~ ~");
    level.Sequencer.AppendMapEvent(spell.GetSpellSAction(*level.World, 1, ""));
    level.PlayOut();
    EXPECT_EQ(level.At(0, 3).GetCellEntityOfType<SkarnRunestoneMapObject>()->Directions()[0], vexa::Direction::S);
}

TEST(Things, EndWithTheirLevel)
{
    Things things;
    for (const char* map : {"o@ av b c", "o@ ag b c", "o@ ae b c", "o@ | a1 | b | c"})
        for (int frames = 20; frames < 60; frames += 4)
        {
            TestLevel level(map, things.Options());
            level.Sequencer.AppendMapEvent(std::make_shared<ChangeBiomeSAction>(*level.World, level.Biome('a')));
            for (int i = 0; i < frames; ++i)
                level.Frame();
        }
}

} // namespace
