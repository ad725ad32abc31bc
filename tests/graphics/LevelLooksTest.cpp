#include "graphics/SeenLevel.h"

#include "level/spells/ASkarnHeroSpellPreset.h"
#include "level/waves/PlayerMoveWave.h"

using namespace skarn;

namespace
{

const char* const Map = "s^ s h^ h  H  j |"
                        "s  j J^ h^ h  j |"
                        "c  o j  p  ~  ~ |"
                        "c^ o o@ J^ ~  h |"
                        "p  c O  O  j^ h |"
                        "p  s j^ c  s  h";

void ExpectNoJumps(const ::Film& film)
{
    // Edges that move over pixels without smoothing change a square by up to 10.
    const ::Film::Jump worst = film.Jumps().front();
    EXPECT_LT(worst.Size, 13) << "in frame " << worst.Frame << " around x = " << worst.X << ", y = " << worst.Y;
}

/// Nothing pops while land is won, comes into view, rises, sinks, and comes to rest.
TEST(LevelLooksTest, NothingPops)
{
    SeenLevel level(Map, {180, 320});
    ::Film film("Moves");
    SeenLevel::Shoot(film);
    int compiled = 0;
    for (int frame = 0; frame < 3; ++frame)
        compiled += SeenLevel::Shoot(film);
    compiled += level.Film<ChangeBiomeSAction>(film, level.Biome('j'));
    compiled += level.Film<ChangeHeightSAction>(film, 1);
    compiled += level.Film<ChangeBiomeSAction>(film, level.Biome('h'));
    ExpectNoJumps(film);
    // A shader that is compiled while one plays is a jump, too.
    EXPECT_EQ(compiled, 0);
}

/// Nor while a lake comes up beside water that is there already, with its leaves.
TEST(LevelLooksTest, NoWaterPops)
{
    SeenLevel level("~ ~ ~ | ~ j ~ | o@ j ~", {160, 160});
    ::Film film("Lake");
    for (int frame = 0; frame < 4; ++frame)
        SeenLevel::Shoot(film);
    level.Film<ChangeBiomeSAction>(film, level.Biome('j'));
    ExpectNoJumps(film);
}

void ExpectLooksAsKept(const std::string& name, int frames)
{
    for (int i = 0; i < frames; ++i)
        engine::FrameLoop::Get().Run(1 / 60.0);
    EXPECT_TRUE(LooksAsKept(engine::Display::Get().Capture(), name));
}

/// On a phone and on a tablet.
TEST(LevelLooksTest, LooksAsKept)
{
    for (const glm::ivec2 size : {glm::ivec2(540, 1170), glm::ivec2(768, 1024)})
    {
        SeenLevel level(Map, size);
        const auto look = [&](const char* moment, int frames)
        { ExpectLooksAsKept("Level" + std::to_string(size.x) + moment, frames); };
        look("Start", 10);
        level.Sequencer.AppendMapEvent(std::make_shared<ChangeBiomeSAction>(*level.World, level.Biome('j')));
        look("Biome", 90);
        level.PlayOut();
        level.Sequencer.AppendMapEvent(std::make_shared<ChangeHeightSAction>(*level.World, 1));
        look("Height", 90);
        level.PlayOut();
        look("Rest", 90);
        // And when all is won.
        for (const int height : {0, -1, 1, -1})
        {
            level.Play<ChangeHeightSAction>(height);
            for (const char biome : {'s', 'h', 'j', 'c', 'p', 's', 'h', 'j', 'c', 'p'})
                level.Play<ChangeBiomeSAction>(level.Biome(biome));
        }
        level.World->PlayerHeroUnit->TriggerWinAnimation();
        look("End", 90);
    }
}

const char* const ActMap = "s^ s h^ h  H |"
                           "s  j J^ h  j |"
                           "c  o o  o  h |"
                           "c^ o o@ o  ~ |"
                           "p  o o  o  j^";
constexpr glm::ivec2 ActSize(360, 480);

/// A level compiles all its shaders in its first frames. Effects that appear later would make the game halt.
void DrawFirstFrames()
{
    for (int frame = 0; frame < 5; ++frame)
    {
        engine::FrameLoop::Get().Run(1 / 60.0);
        engine::Display::Get().Capture();
    }
}

int Compiled()
{
    return engine::Graphics::Get().LastFrame().Compiled;
}

/// Every spell, in the middle of what it does.
TEST(LevelLooksTest, SpellsLookAsKept)
{
    for (const auto& [hero, frames] : {std::pair("Fox", 291),
                                       {"Hedgehog", 232},
                                       {"Owl", 165},
                                       {"Rabbit", 283},
                                       {"Frog", 265},
                                       {"Ram", 296},
                                       {"Stag", 285}})
    {
        SeenLevel level(ActMap, ActSize, hero, VisionType::radiusThree);
        DrawFirstFrames();
        const auto& preset = *engine::Content::Get().Find<SkarnPlayerHeroPreset>(hero);
        level.Sequencer.AppendMapEvent(preset.Spell->GetSpellSAction(*level.World, 2, preset.HeroId));
        ExpectLooksAsKept("Spell" + std::string(hero), frames);
        EXPECT_EQ(Compiled(), 0);
    }
}

/// Everything that acts when it is won.
TEST(LevelLooksTest, ThingsLookAsKept)
{
    for (const auto& [sign, name, frames] : {std::tuple('v', "Volcano", 215),
                                             {'g', "Geyser", 240},
                                             {'e', "Oracle", 262},
                                             {'1', "RunestoneOne", 195},
                                             {'3', "RunestoneTriangle", 250},
                                             {'6', "RunestoneAll", 245}})
    {
        std::string drawing = ActMap;
        drawing.insert(drawing.find("j J^") + 1, 1, sign);
        // The eye looks for what is hidden.
        SeenLevel level(drawing, ActSize, "Fox", sign == 'e' ? VisionType::radiusOne : VisionType::radiusThree);
        DrawFirstFrames();
        level.Sequencer.AppendMapEvent(std::make_shared<ChangeBiomeSAction>(*level.World, level.Biome('j')));
        ExpectLooksAsKept("Thing" + std::string(name), frames);
        EXPECT_EQ(Compiled(), 0);
    }
}

} // namespace
