#include "core/DefaultGame.h"
#include "engine/app/Application.h"
#include "engine/app/FrameLoop.h"
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "engine/object/SceneObject.h"
#include "foundation/display/DynamicResolution.h"
#include "foundation/display/FrameRateSetter.h"
#include "support/SaveFolder.h"

#include <gtest/gtest.h>

using namespace vexa;

namespace
{

class DisplaySettings : public testing::Test
{
protected:
    /// As after a restart on the same device.
    void Restart()
    {
        Folder.StartAgain();
        engine::Device::Get().SetProductName("Skarn");
        FrameRateSetter::ApplyAtStart();
        engine::Application::Get().Start();
    }

    SaveFolder Folder;
};

TEST_F(DisplaySettings, TheFrameRateIsThePlayersOnceChosen)
{
    Restart();
    EXPECT_EQ(FrameRateSetter::GetTargetFps(), 0);
    FrameRateSetter::SetDefaultFrameRate(60);
    EXPECT_EQ(FrameRateSetter::GetTargetFps(), 60);

    Restart();
    EXPECT_EQ(FrameRateSetter::GetTargetFps(), 0);
    int heard = 0;
    FrameRateSetter::OnTargetFpsChanged().Add(&heard, [&](int value) { heard = value; });
    FrameRateSetter::SetTargetFps(30);
    EXPECT_EQ(heard, 30);

    Restart();
    FrameRateSetter::SetDefaultFrameRate(60);
    EXPECT_EQ(FrameRateSetter::GetTargetFps(), 30);
}

TEST_F(DisplaySettings, TheResolutionIsLimitedAndKeptAtAPause)
{
    Restart();
    engine::SceneObject::Create("Game").AddComponent<DefaultGame>();
    engine::SceneObject::Create("Resolution").AddComponent<DynamicResolution>();
    engine::FrameLoop::Get().Run(0.1);
    auto* resolution = AGame::Service<DynamicResolution>();
    ASSERT_NE(resolution, nullptr);
    EXPECT_EQ(resolution->DynamicResolutionFactor(), 1);
    resolution->SetDynamicResolutionFactor(0.1f);
    EXPECT_EQ(engine::Application::Get().ResolutionFactor(), 0.25f);
    engine::FrameLoop::Get().SetPaused(true);

    Restart();
    EXPECT_EQ(engine::Preferences::Get().GetReal("Skarn_dynamicResolution"), 0.25);
    EXPECT_EQ(engine::Preferences::Get().GetInt("TargetFPS", -1), -1);
}

} // namespace
