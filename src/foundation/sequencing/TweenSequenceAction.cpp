#include "foundation/sequencing/TweenSequenceAction.h"

#include <stdexcept>
#include <utility>

namespace vexa
{

// --- What both have in common ---

void ATweenSequenceAction::Update(float parentDeltaTime)
{
    DeltaTime = GetLocalDeltaTime(parentDeltaTime);
    if (IsIdle())
    {
        if (!ConsumeDelay(DeltaTime))
            Play();
    }
    else if (IsPlaying() && !(_tween && _tween->Active()))
        OnTweenEnded(); // Nobody tells when it did not end by itself.
}

void ATweenSequenceAction::Pause()
{
    if (_tween)
        _tween->Pause();
    ASequenceAction::Pause();
}

void ATweenSequenceAction::OnTimeScaleChanged()
{
    if (_tween)
        _tween->SetTimeScale(TimeScale());
}

void ATweenSequenceAction::SetTween(engine::TweenHandle tween)
{
    TakeTween();
    _tween = std::move(tween);
    _tween->OnComplete.Add(this, &ATweenSequenceAction::OnTweenEnded);
}

engine::TweenHandle ATweenSequenceAction::TakeTween()
{
    if (_tween)
        _tween->OnComplete.Remove(this, &ATweenSequenceAction::OnTweenEnded);
    return std::exchange(_tween, nullptr);
}

void ATweenSequenceAction::OnTweenEnded()
{
    const auto alive = weak_from_this().lock();
    const bool hadTween = TakeTween() != nullptr;
    if (IsCompleted())
        return;
    if (hadTween)
        HandleEnd();
    SetAsComplete();
}

// --- With a given tween ---

TweenSequenceAction::TweenSequenceAction(engine::TweenHandle tween, float delay)
{
    InitTween(std::move(tween));
    SetDelay(delay);
}

void TweenSequenceAction::InitTween(engine::TweenHandle tween)
{
    if (!tween)
        throw std::invalid_argument("A tween action needs a tween");
    tween->Pause();
    SetTween(std::move(tween));
}

bool TweenSequenceAction::Reset(engine::TweenHandle tween, float delay, bool completeActiveTween, bool withCallbacks)
{
    const bool wasDisposed = Reset(delay, completeActiveTween, withCallbacks);
    InitTween(std::move(tween));
    return wasDisposed;
}

void TweenSequenceAction::Play()
{
    if (GetTween())
        GetTween()->SetTimeScale(TimeScale())->Play();
    ASequenceAction::Play();
}

void TweenSequenceAction::Complete(bool withCallbacks)
{
    if (IsCompleted())
        return;
    if (const engine::TweenHandle tween = GetTween())
    {
        tween->Complete(withCallbacks);
        // Its end may have completed the action, and somebody who heard that may have given it a new tween.
        if (GetTween() != tween)
            return;
        TakeTween();
    }
    SetAsComplete();
}

void TweenSequenceAction::Kill(bool complete)
{
    if (const engine::TweenHandle tween = complete ? GetTween() : TakeTween())
        tween->Kill(complete);
    TakeTween();
    ASequenceAction::Kill(complete);
}

void TweenSequenceAction::DisposeActionOnReset()
{
    if (const engine::TweenHandle tween = TakeTween())
        tween->Kill();
}

// --- With one of its own ---

void CustomTweenSequenceAction::Build()
{
    if (engine::TweenHandle tween = GetAnimation())
    {
        SetTween(std::move(tween));
        GetTween()->SetTimeScale(TimeScale())->Play();
        return;
    }
    HandleActionCompleted();
    SetAsComplete();
}

void CustomTweenSequenceAction::Play()
{
    if (GetTween())
        GetTween()->Play();
    else if (!IsCompleted())
    {
        Build();
        if (!GetTween())
            return;
    }
    ASequenceAction::Play();
}

void CustomTweenSequenceAction::Complete(bool withCallbacks)
{
    if (IsCompleted())
        return;
    if (!GetTween())
        Build();
    if (const engine::TweenHandle tween = TakeTween())
    {
        tween->Complete(false);
        HandleActionCompleted();
    }
    if (!IsCompleted())
        SetAsComplete();
}

void CustomTweenSequenceAction::Kill(bool complete)
{
    if (IsCompleted())
        return;
    if (const engine::TweenHandle tween = GetTween())
        tween->Kill(complete);
    ASequenceAction::Kill(complete);
}

bool CustomTweenSequenceAction::Reset(float delay, bool completeActiveTween, bool withCallbacks)
{
    const bool wasDisposed = ASequenceAction::Reset(delay, completeActiveTween, withCallbacks);
    if (const engine::TweenHandle tween = TakeTween())
        tween->Kill();
    return wasDisposed;
}

} // namespace vexa
