#include "engine/device/DeviceServices.h"
#include "engine/ui/Label.h"
#include "services/timers/TimerPreset.h"
#include "services/timers/TimerView.h"
#include "services/timers/UnbiasedLocalTimerManager.h"
#include "ServicesGame.h"

#include <ctime>
#include <gmock/gmock.h>

using namespace vexa;
using testing::ElementsAre;

namespace
{

constexpr std::int64_t Hour = 3600;

void SetTimeZone(const char* name)
{
    setenv("TZ", name, 1);
    tzset();
}

/// Moves the device's clock.
void MoveClock(std::int64_t seconds)
{
    engine::Clock& clock = engine::Clock::Get();
    clock.SetManual(clock.UtcTicks() + seconds * engine::TimeSpan::TicksPerSecond);
}

class TimersTest : public testing::Test, protected ServicesGame
{
protected:
    TimersTest() { StartTimers(); }
    ~TimersTest() override { SetTimeZone("UTC"); }

    void StartTimers()
    {
        Timers = &Add<UnbiasedLocalTimerManager>();
        Timers->OnRefreshSignal.Add(nullptr,
                                    [this](TimerRefreshEvent event, const TimerHandle& timer)
                                    {
                                        if (event == TimerRefreshEvent::Expired)
                                            Expired.push_back(timer->ID());
                                    });
    }
    void RestartTimers(std::int64_t secondsLater)
    {
        Frames(1, 0);
        Restart(secondsLater);
        StartTimers();
    }
    std::int64_t SecondsLeft(const std::string& id) const
    {
        return Timers->GetRemainingTimeSpan(id).value_or(engine::TimeSpan{-1}).Ticks / engine::TimeSpan::TicksPerSecond;
    }

    LocalTimerManager* Timers = nullptr;
    std::vector<std::string> Expired;
};

/// Whatever happens to the clock, every timer runs out, and does so once.
TEST_F(TimersTest, RunOutOnceWhateverTheClockDoes)
{
    struct Case
    {
        const char* Name;
        std::int64_t MovedBy;
        const char* TimeZone;
        bool Restarts;
        /// Of the two hours that the timer was started for, by the clock on the wall; never more.
        std::int64_t HoursLeft;
    };
    for (const Case& each : {
             Case{"An hour passes", Hour, "UTC", false, 1},
             Case{"An hour passes while the game is closed", Hour, "UTC", true, 1},
             Case{"Set forward", 30 * Hour, "UTC", false, 0},
             Case{"Set forward while the game is closed", 30 * Hour, "UTC", true, 0},
             Case{"Set back", -24 * Hour, "UTC", false, 2},
             Case{"Set back while the game is closed", -365 * 24 * Hour, "UTC", true, 2},
             Case{"Flown west", 0, "EST5", true, 2},
             Case{"Flown east", 0, "JST-9", true, 0},
             Case{"A start after a month", 30 * 24 * Hour, "UTC", true, 0},
         })
    {
        SCOPED_TRACE(each.Name);
        SetTimeZone("UTC");
        Timers->Clear();
        Expired.clear();
        Timers->CreateTimer("gift", 2 * Hour, "note");
        if (each.Restarts)
            RestartTimers(each.MovedBy);
        else
            MoveClock(each.MovedBy);
        SetTimeZone(each.TimeZone);
        Frames(10, 0);
        EXPECT_EQ(SecondsLeft("gift"), each.HoursLeft * Hour);
        EXPECT_EQ(Timers->IsTimerExpired("gift"), each.HoursLeft == 0);

        MoveClock(each.HoursLeft * Hour);
        Frames(20, 0);
        RestartTimers(Hour);
        Frames(20, 0);
        EXPECT_THAT(Expired, ElementsAre("gift"));
        EXPECT_EQ(Timers->GetTimerInfo("gift")->Param(), "note");
    }

    // The night in which the clock jumps from 2 to 3, and the one in which it shows 2 twice.
    SetTimeZone("CET-1CEST,M3.5.0,M10.5.0/3");
    constexpr std::int64_t march = 87 * 24 * Hour - 13 * Hour; // Midnight there, from noon on 1 January.
    for (const std::int64_t night : {march, march + 210 * 24 * Hour})
    {
        engine::Clock::Get().SetManual(SaveFolder::Date + night * engine::TimeSpan::TicksPerSecond);
        Expired.clear();
        Timers->CreateTimer("night", 4 * Hour);
        for (int hour = 0; hour < 6; ++hour)
        {
            MoveClock(Hour);
            Frames(10, 0);
        }
        EXPECT_THAT(Expired, ElementsAre("night"));
    }
}

/// Many timers that ran out over a month do so in their order, with one word to everybody at the end.
TEST_F(TimersTest, ThousandsRunOutAfterAMonth)
{
    std::vector<std::string> expected;
    for (int i = 0; i < 3000; ++i)
        expected.push_back(fmt::format("timer {}", i));
    for (int i = 2999; i >= 0; --i)
        Timers->CreateTimer(expected[static_cast<std::size_t>(i)], static_cast<float>(i * 60));
    Timers->CreateTimer("year", 365 * 24 * Hour);
    RestartTimers(30 * 24 * Hour);
    int ends = 0;
    Timers->OnRefreshSignal.Add(nullptr, [&](TimerRefreshEvent event, const TimerHandle&)
                                { ends += event == TimerRefreshEvent::GlobalRefresh; });
    Frames(10, 0);
    EXPECT_EQ(Expired, expected);
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(Timers->IsTimerRunning("year"));
}

TEST_F(TimersTest, PauseAndChange)
{
    Timers->CreateTimer("a", 100);
    EXPECT_TRUE(Timers->PauseRunningTimer("a"));
    MoveClock(1000);
    EXPECT_TRUE(Timers->IsTimerPaused("a"));
    EXPECT_TRUE(Timers->IncreaseActiveTimer("a", 20));
    EXPECT_EQ(SecondsLeft("a"), 120);
    EXPECT_TRUE(Timers->UnpauseTimer("a"));
    EXPECT_TRUE(Timers->DecreaseActiveTimer("a", 10));
    EXPECT_EQ(SecondsLeft("a"), 110);
    EXPECT_FALSE(Timers->RemoveExpiredTimer("a"));

    // Ended in the next frame, or at once.
    EXPECT_TRUE(Timers->ExpireActiveTimer("a", false, false));
    EXPECT_THAT(Expired, ElementsAre());
    Frames(1);
    EXPECT_THAT(Expired, ElementsAre("a"));
    EXPECT_FALSE(Timers->IncreaseActiveTimer("a", 20));
    Timers->CreateTimer("a", 100);
    Timers->PauseRunningTimer("a");
    EXPECT_TRUE(Timers->ExpireActiveTimer("a", false, true));
    EXPECT_TRUE(Timers->IsTimerPaused("a"));
    EXPECT_TRUE(Timers->ExpireActiveTimer("a", true, true));
    EXPECT_THAT(Expired, ElementsAre("a", "a"));
    EXPECT_TRUE(Timers->RemoveTimer("a"));
    EXPECT_FALSE(Timers->GetTimerInfo("a"));
}

/// A listener that starts a timer of no length must not keep the game in one frame for ever.
TEST_F(TimersTest, OneStartedWhileItRunsOutWaitsForTheNextCheck)
{
    Timers->AddExpiredTimerListener("again", {nullptr, [&](const TimerHandle& timer)
                                              {
                                                  Timers->CreateTimer(timer->ID(), -5);
                                                  Timers->GetTimerInfo(timer->ID());
                                                  Timers->RefreshAll();
                                              }});
    Timers->CreateTimer("again", 0);
    Frames(30);
    EXPECT_THAT(Expired, ElementsAre("again", "again", "again"));
}

TEST_F(TimersTest, TheDeviceKnowsThatItsClockWasMoved)
{
    auto clock = std::make_unique<engine::LocalClock>();
    engine::LocalClock& device = *clock;
    engine::DeviceServices::Get().Clock = std::move(clock);
    Timers->CreateTimer("gift", Hour);
    engine::FrameLoop::Get().SetPaused(true);
    MoveClock(24 * Hour);
    device.Moved = 24 * Hour;
    engine::FrameLoop::Get().SetPaused(false);
    Frames(20, 0);
    EXPECT_EQ(SecondsLeft("gift"), Hour);
}

TEST_F(TimersTest, AControllerFollowsItsTimerAndAViewFollowsTheController)
{
    std::vector<TimerState> states;
    auto& controller = Add<BaseTimerController>([](auto& made) { made.SetTimerID("gift"); });
    auto& other = Add<BaseTimerController>([](auto& made) { made.SetTimerID("other"); });
    controller.SignalOnTimerStateChange().Add(nullptr, [&](TimerState state) { states.push_back(state); });
    auto& view =
        Add<TimerView>([&](TimerView& made) { made.TimeText = &made.GetSceneObject().AddComponent<engine::Label>(); });
    Frames(1);
    view.OnShowView(nullptr);
    view.SetBaseTimerController(&controller);

    Timers->CreateTimer("gift", 90);
    EXPECT_EQ(view.TimeText->Text(), "1m30s");
    Frames(1, 1);
    EXPECT_EQ(view.TimeText->Text(), "1m29s");
    EXPECT_TRUE(controller.TogglePause());
    EXPECT_FALSE(controller.TogglePause());
    MoveClock(100);
    // Due, but no check has seen it yet.
    view.DoTimeUpdate();
    EXPECT_EQ(view.TimeText->Text(), "0s");
    controller.ExpireTimer(false, true);
    controller.StartTimer(10);
    controller.RemoveTimer();
    EXPECT_THAT(states,
                ElementsAre(TimerState::NotRunning, TimerState::Running, TimerState::Paused, TimerState::Running,
                            TimerState::Expired, TimerState::Running, TimerState::NotRunning));

    view.SetBaseTimerController(&other);
    other.StartTimer(3600);
    EXPECT_EQ(view.TimeText->Text(), "1h00m");
    controller.StartTimer(5);
    EXPECT_EQ(view.TimeText->Text(), "1h00m");
    // The scenes end later than `states`, and with them the timers.
    controller.SignalOnTimerStateChange().Clear();
}

/// A screen may be older than the timers.
TEST(TimerController, FindsAServiceThatCameLater)
{
    ServicesGame game;
    auto& controller = game.Add<BaseTimerController>([](auto& made) { made.SetTimerID("gift"); });
    game.Frames(1);
    EXPECT_EQ(controller.State(), TimerState::Undefined);
    game.Add<LocalTimerManager>();
    controller.StartTimer(10);
    EXPECT_TRUE(controller.IsRunning());
}

TEST(TimerUtils, CountsToTheNextTimeTheClockShowsAnHour)
{
    struct Case
    {
        const char* Now;
        int Hour;
        double Hours;
    };
    for (const Case& each :
         {Case{"2026-01-01T10:00:00", 12, 2}, Case{"2026-01-01T13:00:00", 12, 23}, Case{"2026-01-01T12:00:00", 12, 0},
          Case{"2026-01-01T10:30:00", 30, 13.5}, Case{"2026-01-01T10:00:00", -3, 14}})
        EXPECT_EQ(TimerUtils::GetExpirationDurationForHour(*engine::DateTime::Parse(each.Now), each.Hour).TotalHours(),
                  each.Hours)
            << each.Now << " to " << each.Hour;
}

} // namespace
