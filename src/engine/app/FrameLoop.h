#pragma once

#include "engine/base/Object.h"

#include <deque>
#include <functional>
#include <string>

namespace engine
{

/// What happens in a frame, in this order. The parts of the engine join in with `FrameLoop::Add`; scenes, routines and
/// destruction have their places built in.
enum class FrameStep
{
    Input,      ///< Touches, keys, application events.
    Posted,     ///< Work posted to the main thread.
    Scenes,     ///< Scene operations that are ready: objects built, created hooks.
    Started,    ///< Started hooks.
    Frame,      ///< Frame hooks.
    Routines,   ///< Routines that waited for a frame.
    Tweens,     ///< Tweens.
    Animators,  ///< Animators and clips.
    LateFrame,  ///< Late frame hooks.
    Layout,     ///< User interface rectangles.
    Draw,       ///< Cameras and canvases.
    EndOfFrame, ///< Routines that waited for the end of the frame.
    Destroy,    ///< What was destroyed in this frame goes.
    Count
};

/// Runs frames: the whole game, with or without a display, steps by calling Run.
class FrameLoop
{
public:
    static FrameLoop& Get();

    /// Runs `work` in every frame at this step, after the engine's own share of it, in the order of adding.
    void Add(FrameStep step, std::string name, std::function<void()> work);

    /// One frame that is `seconds` long.
    void Run(double seconds);

    /// Asks for the end of the program; the frame is finished first.
    void Quit() { _quit = true; }
    bool QuitRequested() const { return _quit; }

    /// Between two frames: the application goes to the background or comes back.
    void SetPaused(bool paused);
    bool Paused() const { return _paused; }

    /// Between two frames: pauses, tells everyone that the application quits, and destroys all objects.
    void End();

private:
    struct Work
    {
        std::string Name;
        std::function<void()> Call;
    };

    void RunStep(FrameStep step);

    /// A deque: one that runs may add others and has to stay where it is.
    std::deque<Work> _steps[static_cast<int>(FrameStep::Count)];
    bool _quit = false;
    bool _paused = false;
};

} // namespace engine
