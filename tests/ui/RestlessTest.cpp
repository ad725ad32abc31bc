#include "core/AGame.h"
#include "engine/device/DeviceServices.h"
#include "engine/device/LocalAdverts.h"
#include "level/turns/SkarnGameStateController.h"
#include "support/Complaints.h"
#include "support/SaveFolder.h"
#include "support/StartGame.h"
#include "ui/Person.h"
#include "view/screens/ScreenManager.h"

#include <cstdlib>
#include <gmock/gmock.h>

namespace skarn
{
namespace
{

constexpr std::int64_t HourTicks = 36'000'000'000;

/// A child with the phone: taps everything, turns the screen off and on, changes the clock.
class RestlessTest : public testing::Test, protected Thumb
{
protected:
    explicit RestlessTest(std::int32_t seed = 0) : _folder(false) { StartAgain(seed); }

    void StartAgain(std::int32_t seed)
    {
        _folder.StartAgain();
        engine::Screen::Get().SetSize({360, 780});
        engine::Random::SeedRun(seed);
        _random = engine::Random(seed);
        StartGame(60, true);
    }
    glm::vec2 Anywhere() { return {_random.Next(0, 360), _random.Next(0, 780)}; }

    void Touch()
    {
        const int what = _random.Next(0, 100);
        const std::vector<engine::Button*> buttons = ReachedButtons();
        if (what < 55 && !buttons.empty())
            Tap(MiddleOf(
                buttons[static_cast<std::size_t>(_random.Next(static_cast<int>(buttons.size())))]->GetSceneObject()));
        else if (what < 80)
            Tap(Anywhere());
        else if (what < 86)
            Swipe(Anywhere(), Anywhere());
        else if (what < 90)
            Pinch();
        else if (what < 94)
            PressBack();
        else if (what < 96)
            LeaveForAMoment();
        else if (what < 98)
            Adverts().Behaviour = static_cast<engine::AdvertBehaviour>(_random.Next(0, 5));
        else
            engine::Clock::Get().SetManual(engine::Clock::Get().UtcTicks() + _random.Next(-40, 60) * HourTicks);
        Frames(_random.Next(0, 12));
    }
    void Pinch()
    {
        engine::Input::Get().TouchDown(1, Anywhere());
        Swipe(Anywhere(), Anywhere());
        engine::Input::Get().TouchLifted(1, Anywhere());
    }
    void LeaveForAMoment()
    {
        engine::Input::Get().CancelTouches();
        engine::FrameLoop::Get().SetPaused(true);
        Frames(_random.Next(0, 5));
        engine::FrameLoop::Get().SetPaused(false);
    }
    static engine::LocalAdverts& Adverts()
    {
        return dynamic_cast<engine::LocalAdverts&>(*engine::DeviceServices::Get().Adverts);
    }
    /// Into a level or a lesson that waits for a move, as somebody who wants to go on.
    static bool ComesBackIntoPlay()
    {
        Adverts().Behaviour = engine::AdvertBehaviour::Plays;
        Person person(1);
        person.Curiosity = 0;
        for (int step = 0; step < 400; ++step)
        {
            for (const auto* rules : engine::Scenes::Get().FindAll<ABaseSkarnGameStateController>())
                if (rules->IsInState<vexa::WaitingForInputState>() && !rules->IsDecided() &&
                    !vexa::AGame::Service<vexa::WindowManager>()->GetTopWindow())
                    return true;
            person.Step();
        }
        return false;
    }

    engine::Random _random{0};

private:
    SaveFolder _folder;
};

int Setting(const char* name, int otherwise)
{
    const char* value = std::getenv(name);
    return value ? std::atoi(value) : otherwise;
}

/// TOUCHES=1000000 takes its time; SEED=217 begins with the run that failed.
TEST_F(RestlessTest, AlwaysComesBackIntoPlay)
{
    constexpr int TouchesAtATime = 1000;
    const int first = Setting("SEED", 0);
    for (int seed = first; seed < first + Setting("TOUCHES", 2000) / TouchesAtATime; ++seed)
    {
        SCOPED_TRACE(seed);
        StartAgain(seed);
        const engine::LogCapture log;
        for (int touch = 0; touch < TouchesAtATime; ++touch)
            Touch();
        ASSERT_TRUE(ComesBackIntoPlay()) << Person(0).Story();
        ASSERT_THAT(Complaints(log), testing::IsEmpty());
    }
}

} // namespace
} // namespace skarn
