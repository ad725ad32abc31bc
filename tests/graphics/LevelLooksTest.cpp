#include "graphics/SeenLevel.h"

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
    // Edges that move over pixels without smoothing change a square by up to 10.
    const ::Film::Jump worst = film.Jumps().front();
    EXPECT_LT(worst.Size, 13) << "in frame " << worst.Frame << " around x = " << worst.X << ", y = " << worst.Y;
    // A shader that is compiled while one plays is a jump, too.
    EXPECT_EQ(compiled, 0);
}

/// On a phone and on a tablet.
TEST(LevelLooksTest, LooksAsKept)
{
    for (const glm::ivec2 size : {glm::ivec2(540, 1170), glm::ivec2(768, 1024)})
    {
        SeenLevel level(Map, size);
        const auto look = [&](const char* moment, int frames)
        {
            for (int i = 0; i < frames; ++i)
                engine::FrameLoop::Get().Run(1 / 60.0);
            EXPECT_TRUE(LooksAsKept(engine::Display::Get().Capture(), "Level" + std::to_string(size.x) + moment));
        };
        look("Start", 10);
        level.Sequencer.AppendMapEvent(std::make_shared<ChangeBiomeSAction>(*level.World, level.Biome('j')));
        look("Biome", 90);
        level.PlayOut();
        level.Sequencer.AppendMapEvent(std::make_shared<ChangeHeightSAction>(*level.World, 1));
        look("Height", 90);
        level.PlayOut();
        look("Rest", 90);
    }
}

} // namespace
