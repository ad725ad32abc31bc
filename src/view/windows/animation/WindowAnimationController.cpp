#include "view/windows/animation/WindowAnimationController.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{

template <class Call>
void WindowAnimationController::ForEachSegment(Call call)
{
    for (const auto& segment : AnimationSegments)
        if (segment)
            call(*segment);
}

void WindowAnimationController::OnCreated()
{
    ForEachSegment(
        [this](AWindowAnimationSegment& segment)
        {
            segment.OnOpenAnimationFinishedSignal.Add(this, &WindowAnimationController::OpenPartFinished);
            segment.OnCloseAnimationFinishedSignal.Add(this, &WindowAnimationController::ClosePartFinished);
        });
}

void WindowAnimationController::OnStarted()
{
    // A window that was made by its own opening is under way already.
    if (!_used)
        _state = WindowAnimationState::Opened;
}

void WindowAnimationController::SetToOpenedState()
{
    Begin(WindowAnimationState::Opened, nullptr);
    ForEachSegment([](AWindowAnimationSegment& segment) { segment.SetToOpenedState(); });
}

void WindowAnimationController::SetToClosedState()
{
    Begin(WindowAnimationState::Closed, nullptr);
    ForEachSegment([](AWindowAnimationSegment& segment) { segment.SetToClosedState(); });
}

/// Drops what was under way, so that late reports of it count no more.
void WindowAnimationController::Begin(WindowAnimationState state, std::function<void()> finished)
{
    _used = true;
    if (const auto delay = std::exchange(_delay, nullptr))
        delay->Stop();
    _state = state;
    _finished = std::move(finished);
    _awaited = 1;
}

bool WindowAnimationController::StartOpenAnimation(std::function<void()> openFinished)
{
    SetToClosedState();
    Begin(WindowAnimationState::Opening, std::move(openFinished));
    if (!AnimationSegments.empty() && OpenAnimationFramesDelay > 0)
    {
        ++_awaited;
        _delay = StartRoutine(StartSegmentsLater());
    }
    else
        StartOpenSegments();
    PartFinished(WindowAnimationState::Opening);
    return true;
}

engine::Routine WindowAnimationController::StartSegmentsLater()
{
    for (int frame = 0; frame < OpenAnimationFramesDelay; ++frame)
        co_await engine::NextFrame();
    StartOpenSegments();
    PartFinished(WindowAnimationState::Opening);
}

void WindowAnimationController::StartOpenSegments()
{
    ForEachSegment(
        [this](AWindowAnimationSegment& segment)
        {
            ++_awaited;
            if (!segment.StartOpenAnimation())
                PartFinished(WindowAnimationState::Opening);
        });
}

bool WindowAnimationController::StartCloseAnimation(std::function<void()> closeFinished)
{
    Begin(WindowAnimationState::Closing, std::move(closeFinished));
    ForEachSegment(
        [this](AWindowAnimationSegment& segment)
        {
            ++_awaited;
            if (!segment.StartCloseAnimation())
                PartFinished(WindowAnimationState::Closing);
        });
    PartFinished(WindowAnimationState::Closing);
    return true;
}

void WindowAnimationController::PartFinished(WindowAnimationState state)
{
    if (_state != state || --_awaited > 0)
        return;
    const auto finished = std::exchange(_finished, nullptr);
    if (state == WindowAnimationState::Opening)
    {
        _state = WindowAnimationState::Opened;
        if (finished)
            finished();
        OnOpenAnimationFinishedSignal.Dispatch();
    }
    else
    {
        _state = WindowAnimationState::Closed;
        OnCloseAnimationFinishedSignal.Dispatch();
        if (finished)
            finished();
    }
}

void WindowAnimationController::FinishAnimation()
{
    if (!IsAnimating())
        return;
    if (const auto delay = std::exchange(_delay, nullptr))
    {
        delay->Stop();
        StartOpenSegments();
        PartFinished(WindowAnimationState::Opening);
    }
    ForEachSegment([](AWindowAnimationSegment& segment) { segment.FinishAnimation(); });
}

void WindowAnimationController::Describe(engine::TypeDescription<WindowAnimationController>& type)
{
    type.Field("OpenAnimationFramesDelay", &WindowAnimationController::OpenAnimationFramesDelay);
    type.Field("AnimationSegments", &WindowAnimationController::AnimationSegments);
}

void AWindowAnimationSegment::Describe(engine::TypeDescription<AWindowAnimationSegment>& type)
{
    type.Method("OnOpenAnimationFinished", &AWindowAnimationSegment::OnOpenAnimationFinished);
    type.Method("OnCloseAnimationFinished", &AWindowAnimationSegment::OnCloseAnimationFinished);
}

} // namespace vexa
