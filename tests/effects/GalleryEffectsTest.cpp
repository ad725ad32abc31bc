#include "engine/app/FrameLoop.h"
#include "engine/base/Clock.h"
#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/graphics/Display.h"
#include "engine/object/Scene.h"
#include "skarn/GameContent.h"
#include "support/Pictures.h"

using namespace engine;

/// Every effect with each of its modes, as content sets them up.
TEST(GalleryEffectsTest, LooksAsKept)
{
    Context::Reset();
    Clock::Get().SetManual(0);
    Random::SeedRun(1);
    ASSERT_TRUE(Display::Get().Open({.Size = {360, 2900}, .Offscreen = true}));
    skarn::OpenGameContent();
    const LogCapture log;
    ASSERT_TRUE(Scenes::Get().LoadNow("GalleryEffects", LoadMode::Alone));
    for (int frame = 0; frame < 75; ++frame)
        FrameLoop::Get().Run(1 / 60.0);
    EXPECT_TRUE(LooksAsKept(Display::Get().Capture(), "GalleryEffects"));
    EXPECT_EQ(log.Lines(), std::vector<std::string>());
    Context::Reset();
}
