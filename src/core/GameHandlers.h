#pragma once

#include "engine/base/Signal.h"

namespace vexa
{

// What a service implements to be called by the game root. Registering the service is all it takes.

class IUpdateHandler
{
public:
    virtual ~IUpdateHandler() = default;
    /// Once per frame.
    virtual void OnUpdate() = 0;
};

class IApplicationPauseHandler
{
public:
    virtual ~IApplicationPauseHandler() = default;
    /// True when the application goes to the background, after which it may be killed at any moment; false when it
    /// comes back.
    virtual void OnPauseChanged(bool paused) = 0;
};

class IApplicationQuitHandler
{
public:
    virtual ~IApplicationQuitHandler() = default;
    virtual void OnQuit() = 0;
};

class IOnEndOfFrameHandler
{
public:
    virtual ~IOnEndOfFrameHandler() = default;
    /// Raised by the handler, with itself and the new value, whenever its switch changes.
    virtual engine::Event<IOnEndOfFrameHandler*, bool>& OnEndOfFrameCallbackChange() = 0;
    virtual bool EndOfFrameCallbackEnabled() const = 0;
    /// At the end of each frame, after drawing, while switched on.
    virtual void OnEndOfFrame() = 0;
};

} // namespace vexa
