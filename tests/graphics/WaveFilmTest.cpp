#include "graphics/SeenLevel.h"

#include "level/waves/PlayerMoveWave.h"

using namespace skarn;

namespace
{

/// Nothing pops while land is won, comes into view, rises, sinks, and comes to rest.
TEST(WaveFilmTest, NothingPops)
{
    SeenLevel level("s s h h H j |"
                    "s j J h h j |"
                    "c o j p ~ ~ |"
                    "c o o@ J ~ h |"
                    "p c O O j h |"
                    "p s j c s h");
    ::Film film("Moves");
    for (int frame = 0; frame < 4; ++frame)
        SeenLevel::Shoot(film);
    level.Film<ChangeBiomeSAction>(film, level.Biome('j'));
    level.Film<ChangeHeightSAction>(film, 1);
    level.Film<ChangeBiomeSAction>(film, level.Biome('h'));
    // Edges that move over pixels without smoothing change a square by up to 10.
    const ::Film::Jump worst = film.Jumps().front();
    EXPECT_LT(worst.Size, 13) << "in frame " << worst.Frame << " around x = " << worst.X << ", y = " << worst.Y;
}

} // namespace
