#include "view/windows/animation/WindowAnimationController.h"

#include "engine/describe/TypeDescription.h"

namespace vexa
{

// --- AWindowPartsController ---

void AWindowPartsController::OnStarted()
{
    // A window that was made by its own opening is under way already.
    if (!_used)
        _state = WindowAnimationState::Opened;
}

void AWindowPartsController::SetToOpenedState()
{
    Begin(WindowAnimationState::Opened, nullptr);
    ShowParts(true);
}

void AWindowPartsController::SetToClosedState()
{
    Begin(WindowAnimationState::Closed, nullptr);
    ShowParts(false);
}

/// Drops what was under way, so that late reports of it count no more.
void AWindowPartsController::Begin(WindowAnimationState state, std::function<void()> finished)
{
    _used = true;
    if (const auto delay = std::exchange(_delay, nullptr))
        delay->Stop();
    _state = state;
    _finished = std::move(finished);
    _awaited = 1;
}

bool AWindowPartsController::StartOpenAnimation(std::function<void()> openFinished)
{
    SetToClosedState();
    Begin(WindowAnimationState::Opening, std::move(openFinished));
    if (HasParts() && OpenAnimationFramesDelay > 0 && IsActiveAndEnabled())
    {
        PartStarted();
        _delay = StartRoutine(StartPartsLater());
    }
    else
        StartParts(true);
    PartFinished(WindowAnimationState::Opening);
    FinishUnseen();
    return true;
}

engine::Routine AWindowPartsController::StartPartsLater()
{
    for (int frame = 0; frame < OpenAnimationFramesDelay; ++frame)
        co_await engine::NextFrame();
    _delay = nullptr;
    StartParts(true);
    PartFinished(WindowAnimationState::Opening);
}

bool AWindowPartsController::StartCloseAnimation(std::function<void()> closeFinished)
{
    Begin(WindowAnimationState::Closing, std::move(closeFinished));
    StartParts(false);
    PartFinished(WindowAnimationState::Closing);
    FinishUnseen();
    return true;
}

/// Started while another window has deactivated this one, it would not move.
void AWindowPartsController::FinishUnseen()
{
    if (!IsActiveAndEnabled())
        FinishAnimation();
}

void AWindowPartsController::PartFinished(WindowAnimationState state)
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

void AWindowPartsController::FinishAnimation()
{
    if (!IsAnimating())
        return;
    if (const auto delay = std::exchange(_delay, nullptr))
    {
        delay->Stop();
        StartParts(true);
        PartFinished(WindowAnimationState::Opening);
    }
    FinishParts();
}

void AWindowPartsController::Describe(engine::TypeDescription<AWindowPartsController>& type)
{
    type.Field("OpenAnimationFramesDelay", &AWindowPartsController::OpenAnimationFramesDelay);
}

// --- WindowAnimationController ---

void WindowAnimationController::OnCreated()
{
    for (const auto& segment : AnimationSegments)
    {
        if (!segment)
            continue;
        segment->OnOpenAnimationFinishedSignal.Add(this, &WindowAnimationController::OpenPartFinished);
        segment->OnCloseAnimationFinishedSignal.Add(this, &WindowAnimationController::ClosePartFinished);
    }
}

void WindowAnimationController::ShowParts(bool opened)
{
    for (const auto& segment : AnimationSegments)
        if (segment)
            opened ? segment->SetToOpenedState() : segment->SetToClosedState();
}

void WindowAnimationController::StartParts(bool opening)
{
    for (const auto& segment : AnimationSegments)
    {
        if (!segment)
            continue;
        PartStarted();
        // One that is there already has nothing to report.
        if (!(opening ? segment->StartOpenAnimation() : segment->StartCloseAnimation()))
            PartFinished(opening ? WindowAnimationState::Opening : WindowAnimationState::Closing);
    }
}

void WindowAnimationController::FinishParts()
{
    for (const auto& segment : AnimationSegments)
        if (segment)
            segment->FinishAnimation();
}

void WindowAnimationController::Describe(engine::TypeDescription<WindowAnimationController>& type)
{
    type.Extends<AWindowPartsController>();
    type.Field("AnimationSegments", &WindowAnimationController::AnimationSegments);
}

void AWindowAnimationSegment::Describe(engine::TypeDescription<AWindowAnimationSegment>& type)
{
    type.Method("OnOpenAnimationFinished", &AWindowAnimationSegment::OnOpenAnimationFinished);
    type.Method("OnCloseAnimationFinished", &AWindowAnimationSegment::OnCloseAnimationFinished);
}

} // namespace vexa
