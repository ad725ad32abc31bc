#pragma once

#include "view/windows/animation/AWindowAnimationSegment.h"

#include <vector>

namespace vexa
{

/// Opens and closes a window by several parts that move at once, and is done when the last of them is.
class AWindowPartsController : public AWindowAnimationController
{
public:
    /// Frames between the closed look and the start of the opening: a window that was just made settles first.
    std::int32_t OpenAnimationFramesDelay = 2;

    WindowAnimationState GetWindowAnimationState() const { return _state; }
    bool IsOpened() const override { return _state == WindowAnimationState::Opened; }
    bool IsAnimating() const override
    {
        return _state == WindowAnimationState::Opening || _state == WindowAnimationState::Closing;
    }
    void SetToOpenedState() override;
    void SetToClosedState() override;
    bool StartOpenAnimation(std::function<void()> openFinished) override;
    bool StartCloseAnimation(std::function<void()> closeFinished) override;
    void FinishAnimation() override;

    static void Describe(engine::TypeDescription<AWindowPartsController>& type);

protected:
    virtual bool HasParts() const = 0;
    virtual void ShowParts(bool opened) = 0;
    /// Calls PartStarted for each part that begins to move; PartFinished follows when it has arrived.
    virtual void StartParts(bool opening) = 0;
    /// Brings all that move to where they are heading; they report as ever.
    virtual void FinishParts() = 0;

    void PartStarted() { ++_awaited; }
    void PartFinished(WindowAnimationState state);

    void OnStarted() override;
    /// Nobody sees the rest.
    void OnDisabled() override { FinishAnimation(); }

private:
    void FinishUnseen();
    void Begin(WindowAnimationState state, std::function<void()> finished);
    engine::Routine StartPartsLater();

    WindowAnimationState _state = WindowAnimationState::Closed;
    bool _used = false;
    int _awaited = 0;
    engine::RoutineHandle _delay;
    std::function<void()> _finished;
};

/// Its parts are segments, each with its own way to move.
class WindowAnimationController : public AWindowPartsController
{
public:
    std::vector<engine::Ref<AWindowAnimationSegment>> AnimationSegments;

    static void Describe(engine::TypeDescription<WindowAnimationController>& type);

protected:
    bool HasParts() const override { return !AnimationSegments.empty(); }
    void ShowParts(bool opened) override;
    void StartParts(bool opening) override;
    void FinishParts() override;

    void OnCreated() override;

private:
    void OpenPartFinished() { PartFinished(WindowAnimationState::Opening); }
    void ClosePartFinished() { PartFinished(WindowAnimationState::Closing); }
};

} // namespace vexa
