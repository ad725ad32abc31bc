#include "core/AGame.h"
#include "engine/app/FrameLoop.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/object/Scene.h"
#include "engine/ui/widgets/Button.h"
#include "skarn/GameContent.h"
#include "support/SaveFolder.h"
#include "view/windows/BaseWindowController.h"
#include "view/windows/WindowManager.h"

#include <gmock/gmock.h>

namespace
{

void Frames(int count)
{
    for (int i = 0; i < count; ++i)
        engine::FrameLoop::Get().Run(1 / 60.0);
}

/// Bars, toasts and windows move on what outlives their screen: nothing may reach for them once they are gone.
TEST(GalleryControls, MayGoWhileEverythingMoves)
{
    SaveFolder folder(false);
    for (std::uint64_t seed = 0; seed < 24; ++seed)
    {
        folder.StartAgain();
        const engine::LogCapture log;
        skarn::OpenGameContent();
        engine::Scene* scene = engine::Scenes::Get().LoadNow("GalleryControls");
        ASSERT_TRUE(scene);
        Frames(2);
        engine::Random random(seed);
        for (int taps = random.Next(1, 12); taps > 0; --taps)
        {
            const auto buttons = engine::Scenes::Get().FindAll<engine::Button>();
            buttons[static_cast<std::size_t>(random.Next(0, static_cast<int>(buttons.size())))]->Press();
            Frames(random.Next(0, 20));
        }
        for (const auto& root : scene->RootObjects())
            if (root->Name() == "Canvas" || (root->Name() == "Windows" && seed % 2 == 0))
                engine::Destroy(root.get());
        Frames(200);
        EXPECT_THAT(log.Lines(), testing::IsEmpty()) << "seed " << seed;
    }
}

TEST(GalleryControls, EveryKindOfWindowOpensAndCloses)
{
    SaveFolder folder(false);
    skarn::OpenGameContent();
    ASSERT_TRUE(engine::Scenes::Get().LoadNow("GalleryControls"));
    Frames(2);
    auto& windows = *vexa::AGame::Service<vexa::WindowManager>();
    for (const char* name : {"GalleryPresets", "GalleryBlur", "GallerySegments", "GalleryAnimator"})
        for (const bool hurried : {false, true, false})
        {
            const auto window = windows.OpenWindowOnRoot(engine::Content::Get().Find<vexa::WindowDefinition>(name));
            Frames(hurried ? 5 : 60);
            EXPECT_EQ(window->State(), hurried ? vexa::WindowState::Opening : vexa::WindowState::Opened) << name;
            if (hurried)
                window->WindowController()->CloseWindowImmediately();
            else
                window->WindowController()->HandleBackKeyPress();
            Frames(60);
            EXPECT_TRUE(windows.OpenedWindows().empty()) << name;
        }
}

} // namespace
