#pragma once

#include "engine/base/Described.h"
#include "view/windows/animation/AWindowAnimationController.h"

namespace vexa
{

/// Animates one part of a window. It reports the end of every animation that it started, once, also when it is brought
/// to its end early; one that it refuses to start it does not report.
class AWindowAnimationSegment : public engine::Component
{
public:
    engine::Signal<> OnOpenAnimationFinishedSignal;
    engine::Signal<> OnCloseAnimationFinishedSignal;

    WindowAnimationState AnimationState() const { return _windowAnimationState; }
    bool IsAnimating() const
    {
        return _windowAnimationState == WindowAnimationState::Opening ||
               _windowAnimationState == WindowAnimationState::Closing;
    }

    /// Shows the closed or opened look at once. A running animation is dropped and reports nothing.
    virtual void SetToClosedState() = 0;
    virtual void SetToOpenedState() = 0;
    /// False when there is nothing to start: the segment is there already or under way.
    virtual bool StartCloseAnimation() = 0;
    virtual bool StartOpenAnimation() = 0;
    virtual void FinishAnimation() = 0;

    // Called when an animation has ended, by a clip's events too.

    virtual void OnOpenAnimationFinished()
    {
        _windowAnimationState = WindowAnimationState::Opened;
        OnOpenAnimationFinishedSignal.Dispatch();
    }
    virtual void OnCloseAnimationFinished()
    {
        _windowAnimationState = WindowAnimationState::Closed;
        OnCloseAnimationFinishedSignal.Dispatch();
    }

    static void Describe(engine::TypeDescription<AWindowAnimationSegment>& type);

protected:
    void SetAnimationState(WindowAnimationState state) { _windowAnimationState = state; }

private:
    WindowAnimationState _windowAnimationState = WindowAnimationState::Opened;
};

} // namespace vexa
