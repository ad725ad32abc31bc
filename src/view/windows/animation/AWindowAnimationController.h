#pragma once

#include "engine/base/Signal.h"
#include "engine/object/Component.h"

#include <functional>

namespace vexa
{

enum class WindowAnimationState
{
    Closed,
    Opening,
    Opened,
    Closing
};

/// Plays a window's opening and closing and tells when they end: once for every animation that was started, also when
/// it is brought to its end early.
class AWindowAnimationController : public engine::Component
{
public:
    engine::Signal<> OnOpenAnimationFinishedSignal;
    engine::Signal<> OnCloseAnimationFinishedSignal;

    virtual bool IsOpened() const = 0;
    virtual bool IsAnimating() const = 0;
    /// Shows the opened or closed look at once. A running animation is dropped and reports nothing.
    virtual void SetToOpenedState() = 0;
    virtual void SetToClosedState() = 0;
    virtual bool StartOpenAnimation(std::function<void()> openFinished) = 0;
    virtual bool StartCloseAnimation(std::function<void()> closeFinished) = 0;
    /// Brings a running animation to its end now.
    virtual void FinishAnimation() = 0;
};

} // namespace vexa
