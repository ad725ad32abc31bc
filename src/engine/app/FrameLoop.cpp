#include "engine/app/FrameLoop.h"

#include "engine/base/Clock.h"
#include "engine/base/Context.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/device/Preferences.h"
#include "engine/object/Routine.h"
#include "engine/object/Scene.h"

namespace engine
{

FrameLoop& FrameLoop::Get()
{
    return Context::Get<FrameLoop>();
}

void FrameLoop::Add(FrameStep step, std::string name, std::function<void()> work)
{
    _steps[static_cast<int>(step)].push_back({std::move(name), std::move(work)});
}

void FrameLoop::RunStep(FrameStep step)
{
    auto& works = _steps[static_cast<int>(step)];
    for (std::size_t i = 0; i < works.size(); ++i)
        Guard([&] { return works[i].Name; }, [&] { works[i].Call(); });
}

void FrameLoop::Run(double seconds)
{
    Clock::Get().BeginFrame(seconds);
    Scenes& scenes = Scenes::Get();
    Routines& routines = Routines::Get();

    RunStep(FrameStep::Input);
    MainThread::RunPosted();
    RunStep(FrameStep::Posted);
    scenes.RunOperations();
    RunStep(FrameStep::Scenes);
    scenes.RunStarted();
    RunStep(FrameStep::Started);
    scenes.RunFrameHooks();
    RunStep(FrameStep::Frame);
    routines.RunFrame();
    RunStep(FrameStep::Routines);
    RunStep(FrameStep::Tweens);
    RunStep(FrameStep::Animators);
    scenes.RunLateFrameHooks();
    RunStep(FrameStep::LateFrame);
    RunStep(FrameStep::Layout);
    RunStep(FrameStep::Draw);
    routines.RunEndOfFrame();
    RunStep(FrameStep::EndOfFrame);
    scenes.DestroyQueued();
    RunStep(FrameStep::Destroy);
}

void FrameLoop::SetPaused(bool paused)
{
    if (_paused == paused)
        return;
    _paused = paused;
    Scenes::Get().TellPause(paused);
    // There may be no further frame: what the pause left for the end of one, saves above all, happens now.
    if (!paused)
        return;
    Routines::Get().RunEndOfFrame();
    Preferences::Get().Save();
}

void FrameLoop::End()
{
    SetPaused(true);
    Scenes::Get().TellQuit();
    Scenes::Get().DestroyAll();
    Scenes::Get().DestroyQueued();
    Preferences::Get().Save();
}

} // namespace engine
