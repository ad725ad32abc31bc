#include "engine/app/Program.h"

#include "engine/app/Application.h"
#include "engine/app/FrameLoop.h"
#include "engine/app/LaunchOptions.h"
#include "engine/app/SystemWindow.h"
#include "engine/audio/Audio.h"
#include "engine/base/Clock.h"
#include "engine/base/Context.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/Screen.h"
#include "engine/base/TemporaryFolder.h"
#include "engine/device/Device.h"
#include "engine/device/DeviceServices.h"
#include "engine/device/LocalAdverts.h"
#include "engine/device/Preferences.h"
#include "engine/graphics/Display.h"
#include "engine/input/Input.h"
#include "engine/object/Scene.h"
#include "engine/text/Languages.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <iterator>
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
        constexpr int usual = 60;
        const Seconds interval(1.0 / (framesPerSecond > 0 ? framesPerSecond : usual));
        // The display's own rhythm comes first: what is nearly due is due.
        const Seconds left = interval - Seconds(Time::now() - _last);
        constexpr Seconds tolerance(0.002);
        if (left > tolerance)
            std::this_thread::sleep_for(left - tolerance / 2);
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

/// A phone's shape. Without a display a processor draws, and fewer pixels do.
constexpr glm::ivec2 WindowSize{1080, 2340};
constexpr glm::ivec2 OffscreenSize{540, 1170};

/// Runs the frames; the game ends itself or after as many as were asked for.
template <class Frame>
void RunFrames(const LaunchOptions& options, Frame frame)
{
    for (std::int64_t count = 0; !FrameLoop::Get().QuitRequested() && (options.Frames == 0 || count < options.Frames);
         ++count)
    {
        ReportTaps(options, count);
        frame();
    }
}

/// Tells the game whether the player is there. True when it is to halt until then.
bool FollowPlayer(const SystemWindow& window)
{
    const bool halts = window.IsAway() && !Application::Get().RunInBackground();
    FrameLoop::Get().SetPaused(window.IsAway());
    Audio::Get().SetPaused(halts);
    return halts && !FrameLoop::Get().QuitRequested();
}

void RunWindowFrame(SystemWindow& window, Pace& pace)
{
    window.Read();
    while (FollowPlayer(window))
    {
        window.Wait();
        pace.Restart();
    }
    FrameLoop::Get().Run(pace.NextFrame(Application::Get().TargetFrameRate()));
}

bool SaveScreenshot(const std::string& file)
{
    return file.empty() || Display::Get().Capture().Save(file);
}

/// Everything between the first frame and the last.
int Play(const LaunchOptions& options, const ProgramSetup& setup)
{
    Audio::Get().Load(ContentFolder() / "sounds");
    std::vector<std::string> languages{Preferences::Get().GetText(LanguagePreference)};
    if (!options.Offscreen)
        std::ranges::copy(SystemWindow::Languages(), std::back_inserter(languages));
    Languages::Get().Load(ContentFolder() / "languages", languages);
    setup.Prepare();
    Application::Get().Start();
    Application::Get().SetOpenRequest(options.Open);
    Scenes::Get().Load(options.Scene.empty() ? setup.FirstScene : options.Scene);
    if (!options.Sound.empty())
        Audio::Get().Record(options.Sound);
    if (options.Offscreen)
        RunFrames(options, [] { FrameLoop::Get().Run(OffscreenFrame); });
    else
    {
        auto window = std::make_unique<SystemWindow>(Display::Get().Window());
        SystemWindow& events = *window;
        Application::Get().SetSystem(std::move(window));
        Audio::Get().OpenDevice();
        Pace pace;
        RunFrames(options, [&] { return RunWindowFrame(events, pace); });
    }
    const bool saved = SaveScreenshot(options.Screenshot);
    FrameLoop::Get().End();
    return saved ? 0 : 1;
}

/// Where this run gets its time, its random numbers and its saved game from.
void SetUpDevice(const LaunchOptions& options, const ProgramSetup& setup, std::optional<TemporaryFolder>& temporary)
{
    if (options.Offscreen)
        Clock::Get().SetManual(OffscreenDate);
    if (options.Offscreen || options.Seed)
        Random::SeedRun(options.Seed.value_or(0));
    Device::Get().SetProductName(setup.Title);
    Device::Get().SetApplicationId(setup.ApplicationId);
    Device::Get().SetProductVersion(setup.Version);
    if (auto* adverts = dynamic_cast<LocalAdverts*>(DeviceServices::Get().Adverts.get()))
        adverts->Behaviour = options.Adverts;
    // A run that is to repeat begins without a saved game, unless it is told where one is.
    if (!options.SaveDirectory.empty())
        Device::Get().SetDataFolder(std::filesystem::absolute(options.SaveDirectory));
    else if (options.Offscreen)
        Device::Get().SetDataFolder(temporary.emplace().Path());
}

bool OpenDisplay(const LaunchOptions& options, const ProgramSetup& setup)
{
    DisplayOptions display;
    display.Title = setup.Title;
    display.Offscreen = options.Offscreen;
    display.Size = options.Size.value_or(options.Offscreen ? OffscreenSize : WindowSize);
    const glm::vec4& sides = options.Insets;
    Screen::Get().SetInsets(sides.x, sides.y, sides.z, sides.w);
    return Display::Get().Open(display);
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

    if (!options.Offscreen && !SystemWindow::IsPossible())
    {
        std::fputs("There is no display here. --offscreen runs the game without one.\n", stderr);
        return 1;
    }

    // Both outlive everything that may write into the folder.
    std::optional<TemporaryFolder> temporary;
    std::optional<FileLock> lock;
    int result = 1;
    Guard("The game cannot go on",
          [&]
          {
              SetUpDevice(options, setup, temporary);
              // Each of two would write over what the player does in the other.
              const std::filesystem::path& folder = Device::Get().DataFolder();
              if (!lock.emplace(folder / "game.lock").IsOwn())
              {
                  std::fprintf(stderr, "The game is already open, with its saves in %s\n", folder.c_str());
                  return;
              }
              Device::Get().ExpectReadableFiles();
              if (OpenDisplay(options, setup) || options.Offscreen)
                  result = Play(options, setup);
          });
    Context::Reset();
    SystemWindow::Leave();
    return result;
}

} // namespace engine
