#include "core/AGame.h"
#include "engine/base/Clock.h"
#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/TemporaryFolder.h"
#include "engine/device/Device.h"
#include "engine/device/DeviceServices.h"
#include "engine/device/LocalAdverts.h"
#include "support/StartGame.h"
#include "support/Thumb.h"
#include "ui/windows/PauseWindowController.h"
#include "view/screens/ScreenManager.h"

#include <gmock/gmock.h>

using namespace vexa;

namespace
{

/// The whole game without a display.
class RestlessPlayer : public testing::TestWithParam<int>, protected Thumb
{
protected:
    void SetUp() override
    {
        engine::Context::Reset();
        engine::Clock::Get().SetManual(engine::Clock::Get().UtcTicks());
        engine::Device::Get().SetDataFolder(_folder.Path());
        engine::Screen::Get().SetSize({720, 1560});
        StartGame(120);
        // A video covers everything; it is over before anybody looks.
        dynamic_cast<engine::LocalAdverts&>(*engine::DeviceServices::Get().Adverts).Seconds = 1;
    }
    void TearDown() override { engine::Context::Reset(); }

    /// The back key, which in a level only leads to the pause: on from there.
    static void GoBack()
    {
        const auto window = Windows().WindowDetailInFocus();
        if (const auto* pause =
                window ? dynamic_cast<skarn::PauseWindowController*>(window->WindowController()) : nullptr)
            Tap(MiddleOf(pause->MainMenuBtn->GetSceneObject()));
        else if (const auto* question =
                     window ? dynamic_cast<ConfirmationWindowController*>(window->WindowController()) : nullptr;
                 question && Windows().OpenedWindows().size() > 1)
            Tap(MiddleOf(question->LeftButton->GetSceneObject()));
        else
            PressBack();
    }
    /// The middle of any button that is there, seen or not.
    static glm::vec2 AnyButton(engine::Random& random)
    {
        std::vector<engine::Button*> buttons = engine::Scenes::Get().FindAll<engine::Button>();
        if (buttons.empty())
            return {360, 780};
        const auto index = random.Next(0, static_cast<int>(buttons.size()));
        return MiddleOf(buttons[static_cast<std::size_t>(index)]->GetSceneObject());
    }

    static ScreenManager& Screens() { return *AGame::Service<ScreenManager>(); }
    static WindowManager& Windows() { return *AGame::Service<WindowManager>(); }
    /// Either the screen or one window has the focus, and taps reach it.
    static void ExpectOneFocus(const std::string& where)
    {
        const auto* screen = Screens().ActiveSceneController();
        ASSERT_TRUE(screen) << where;
        EXPECT_FALSE(Screens().IsChanging()) << where;
        const auto window = Windows().WindowDetailInFocus();
        EXPECT_EQ(screen->HasFocus(), window == nullptr) << where;
        EXPECT_EQ(screen->HasFocus(), Windows().OpenedWindows().empty()) << where;
        EXPECT_TRUE(window ? TakesTaps(*window->RootObject()) : TakesTaps(*screen->GetSceneObject().GetScene()))
            << where;
    }
    template <class Place>
    static bool TakesTaps(const Place& place)
    {
        return std::ranges::any_of(ReachedButtons(),
                                   [&](const engine::Button* button) { return IsIn(button->GetSceneObject(), place); });
    }
    static bool IsIn(const engine::SceneObject& object, const engine::SceneObject& root)
    {
        return object.IsWithin(root);
    }
    static bool IsIn(const engine::SceneObject& object, const engine::Scene& scene)
    {
        return object.GetScene() == &scene;
    }

private:
    engine::TemporaryFolder _folder;
};

TEST_P(RestlessPlayer, AlwaysComesBackToTheMenu)
{
    const engine::LogCapture log;
    engine::Random random(GetParam());
    for (int walk = 0; walk < 12; ++walk)
    {
        std::string steps;
        for (int step = 0; step < 12; ++step)
        {
            const int what = random.Next(0, 12);
            steps += fmt::format(" {}", what);
            if (what < 6)
                Tap(AnyButton(random));
            else if (what < 8)
                PressBack();
            else if (what == 8)
                Screens().ChangeScreen("SkarnMenu");
            else if (what == 9)
                Screens().ChangeScreen("Nowhere");
            else if (what == 10)
                Windows().OpenWindowOnRoot("Confirmation", "Well?");
            else
                Windows().CloseWindowImmediately("Confirmation");
            Frames(random.Next(0, 30));
        }
        Frames(120);
        ExpectOneFocus(steps);
        // Back until nothing is open, and home.
        for (int i = 0; i < 14 && !(Screens().CurrentScreenID() == "SkarnMenu" && Windows().OpenedWindows().empty());
             ++i)
        {
            GoBack();
            Frames(120);
        }
        ExpectOneFocus(steps + " and back");
        ASSERT_EQ(Screens().CurrentScreenID(), "SkarnMenu") << steps;
        // It still listens.
        PressBack();
        Frames(60);
        ASSERT_EQ(Windows().OpenedWindows().size(), 1u) << steps;
        PressBack();
        Frames(60);
    }
    EXPECT_THAT(log.Lines(),
                testing::Each(testing::AnyOf(testing::HasSubstr("Nowhere"), testing::HasSubstr("Analytics"))));
}

INSTANTIATE_TEST_SUITE_P(Seeds, RestlessPlayer, testing::Range(0, 5));

} // namespace
