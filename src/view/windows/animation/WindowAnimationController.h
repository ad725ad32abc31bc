#pragma once

#include "view/windows/animation/AWindowAnimationSegment.h"

#include <vector>

namespace vexa
{

/// Opens and closes a window by several segments at once and is done when the last of them is.
class WindowAnimationController : public AWindowAnimationController
{
public:
    /// Frames between the closed look and the start of the opening: a window that was just made settles first.
    std::int32_t OpenAnimationFramesDelay = 2;
    std::vector<engine::Ref<AWindowAnimationSegment>> AnimationSegments;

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

    static void Describe(engine::TypeDescription<WindowAnimationController>& type);

private:
    void OnCreated() override;
    void OnStarted() override;

    template <class Call>
    void ForEachSegment(Call call);
    void Begin(WindowAnimationState state, std::function<void()> finished);
    engine::Routine StartSegmentsLater();
    void StartOpenSegments();
    void OpenPartFinished() { PartFinished(WindowAnimationState::Opening); }
    void ClosePartFinished() { PartFinished(WindowAnimationState::Closing); }
    void PartFinished(WindowAnimationState state);

    WindowAnimationState _state = WindowAnimationState::Closed;
    bool _used = false;
    int _awaited = 0;
    engine::RoutineHandle _delay;
    std::function<void()> _finished;
};

} // namespace vexa
