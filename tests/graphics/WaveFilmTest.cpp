#include "engine/app/FrameLoop.h"
#include "engine/base/Clock.h"
#include "engine/base/Context.h"
#include "engine/base/Random.h"
#include "engine/graphics/Display.h"
#include "engine/object/Scene.h"
#include "graphics/gallery/GalleryWorld.h"
#include "skarn/GameContent.h"
#include "support/Film.h"

using namespace engine;

/// Nothing pops while land is won, comes into view, rises, sinks, and comes to rest.
TEST(WaveFilmTest, NothingPops)
{
    for (const int heightChange : {0, 1, -1})
    {
        SCOPED_TRACE(heightChange);
        Context::Reset();
        Clock::Get().SetManual(0);
        Random::SeedRun(1);
        ASSERT_TRUE(Display::Get().Open({.Size = {270, 480}, .Offscreen = true, .Samples = 1}));
        skarn::OpenGameContent();
        ASSERT_TRUE(Scenes::Get().LoadNow("GalleryMap", LoadMode::Alone));
        auto& map = *Scenes::Get().FindAll<skarn::GalleryWorld>().front();
        map.HeightChange = heightChange;
        Film film("Wave" + std::to_string(heightChange));
        for (int frame = 0; frame < 420; ++frame)
        {
            if (frame == 10)
                map.BeginWave();
            FrameLoop::Get().Run(1 / 60.0);
            film.Add(Display::Get().Capture());
        }
        const auto jumps = film.Jumps();
        for (int i = 0; i < 12; ++i)
            printf("%d: frame %d by %d at %d, %d\n", heightChange, jumps[i].Frame, jumps[i].Size, jumps[i].X,
                   jumps[i].Y);
        EXPECT_LT(jumps.front().Size, 6);
    }
    Context::Reset();
}
