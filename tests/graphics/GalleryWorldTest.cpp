/*
 * Draws one scene offscreen at two sizes, compares each capture with a kept picture and limits the
 * draw calls of the last frame. The manual clock and the fixed seed are set before the content
 * opens, so that time and chance are alike in each run.
 */
#include "engine/app/FrameLoop.h"
#include "engine/base/Clock.h"
#include "engine/base/Context.h"
#include "engine/base/Random.h"
#include "engine/graphics/Display.h"
#include "engine/graphics/Graphics.h"
#include "engine/object/Scene.h"
#include "skarn/GameContent.h"
#include "support/Pictures.h"

using namespace engine;

/// The level's look, on a small and on a long screen.
TEST(GalleryWorldTest, LooksAsKept)
{
    for (const glm::ivec2 size : {glm::ivec2(540, 960), glm::ivec2(1080, 2340)})
    {
        Context::Reset();
        Clock::Get().SetManual(0);
        Random::SeedRun(1);
        // A failed assertion ends the whole test, so a second size and the last reset are skipped.
        ASSERT_TRUE(Display::Get().Open({.Size = size, .Offscreen = true}));
        skarn::OpenGameContent();
        ASSERT_TRUE(Scenes::Get().LoadNow("GalleryWorld", LoadMode::Alone));
        for (int frame = 0; frame < 30; ++frame)
            FrameLoop::Get().Run(0.1);
        EXPECT_TRUE(LooksAsKept(Display::Get().Capture(), "GalleryWorld" + std::to_string(size.x)));
        // 244 columns with all that stands on them.
        EXPECT_LT(Graphics::Get().LastFrame().Calls, 400);
    }
    Context::Reset();
}
