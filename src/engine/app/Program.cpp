#include "engine/app/Program.h"

#include "engine/app/Application.h"
#include "engine/app/FrameLoop.h"
#include "engine/app/LaunchOptions.h"
#include "engine/base/Clock.h"
#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Screen.h"
#include "engine/input/Input.h"
#include "engine/object/Scene.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <thread>

namespace engine
{
namespace
{

/// The finger of --tap.
constexpr int ScriptFinger = 100;
constexpr std::int64_t FramesOfATap = 4;

using Seconds = std::chrono::duration<double>;

/// Keeps the frames at the rate that the game asks for and says how long each was.
class Pace
{
public:
    double NextFrame(int framesPerSecond)
    {
        if (framesPerSecond > 0)
        {
            // The display's own rhythm comes first: what is nearly due is due.
            const Seconds interval(1.0 / framesPerSecond);
            const Seconds left = interval - Seconds(Time::now() - _last);
            constexpr Seconds tolerance(0.002);
            if (left > tolerance)
                std::this_thread::sleep_for(left - tolerance / 2);
        }
        const Time::time_point now = Time::now();
        const double length = Seconds(now - _last).count();
        _last = now;
        // After a long halt the game goes on where it was instead of leaping ahead.
        constexpr double longest = 0.25;
        return std::min(length, longest);
    }
    /// The time until now was no frame.
    void Restart() { _last = Time::now(); }

private:
    using Time = std::chrono::steady_clock;
    Time::time_point _last = Time::now();
};

void ReportTaps(const LaunchOptions& options, std::int64_t frame)
{
    for (const ScriptedTap& tap : options.Taps)
    {
        const glm::vec2 position(tap.Position.x, Screen::Get().Height() - tap.Position.y);
        if (frame == tap.Frame)
            Input::Get().TouchDown(ScriptFinger, position);
        if (frame == tap.Frame + FramesOfATap)
            Input::Get().TouchLifted(ScriptFinger, position);
    }
}

/// The calendar of runs without a real clock: noon on the first day of 2026, UTC.
constexpr std::int64_t OffscreenDate = 639'028'656'000'000'000;
constexpr double OffscreenFrame = 1 / 60.0;

void RunOffscreen(const LaunchOptions& options)
{
    FrameLoop& loop = FrameLoop::Get();
    for (std::int64_t frame = 0; !loop.QuitRequested() && (options.Frames == 0 || frame < options.Frames); ++frame)
    {
        ReportTaps(options, frame);
        loop.Run(OffscreenFrame);
    }
}

} // namespace

int RunProgram(std::span<const char* const> arguments, const ProgramSetup& setup)
{
    LaunchOptions options;
    try
    {
        options = LaunchOptions::Parse(arguments);
    }
    catch (const std::invalid_argument& error)
    {
        std::fprintf(stderr, "%s\n", error.what());
        return 2;
    }
    if (options.Help)
    {
        std::fputs(LaunchOptions::HelpText(), stdout);
        return 0;
    }

    if (options.Offscreen)
        Clock::Get().SetManual(OffscreenDate);
    if (options.Offscreen || options.Seed)
        Random::SeedRun(options.Seed.value_or(0));

    Input::Get();
    setup.Prepare();
    Application::Get().Start();
    Scenes::Get().Load(options.Scene.empty() ? setup.FirstScene : options.Scene);
    RunOffscreen(options);
    FrameLoop::Get().End();
    Context::Reset();
    return 0;
}

} // namespace engine
