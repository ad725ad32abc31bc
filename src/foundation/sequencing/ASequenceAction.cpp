/*
 * Keeps the state that timed actions build on: flags, delays, time scales and listeners. Play,
 * Pause, SetAsComplete and Kill change the flags first and tell the listeners after, so these see
 * the new state. Dispose ends an action, and Reset makes it usable again.
 */
#include "foundation/sequencing/ASequenceAction.h"

namespace vexa
{

void ASequenceAction::SetLocalTimeScale(float scale)
{
    _localTimeScale = scale;
    // A local 0.5 under a parent's 2 gives 1. Update times do not use this product, as each level
    // has already scaled what it hands down.
    _timeScale = _parentTimeScale * scale;
    OnTimeScaleChanged();
}

void ASequenceAction::SetParentTimeScale(float scale)
{
    _parentTimeScale = scale;
    _timeScale = _localTimeScale * scale;
    OnTimeScaleChanged();
}

void ASequenceAction::ClearCallbacks()
{
    for (Callbacks* callbacks : {&_onPlay, &_onPause, &_onComplete, &_onKill, &_onDisposed})
        callbacks->Clear();
}

void ASequenceAction::Play()
{
    _paused = false;
    if (_completed)
        return;
    _playing = true;
    _onPlay.Dispatch(*this);
}

void ASequenceAction::Pause()
{
    _playing = false;
    _paused = true;
    _onPause.Dispatch(*this);
}

void ASequenceAction::Complete(bool withCallbacks)
{
    if (!_completed)
        SetAsComplete();
}

void ASequenceAction::SetAsComplete()
{
    // A listener may drop the last owner; this share keeps the action alive until the dispatch is
    // over.
    const auto alive = weak_from_this().lock();
    _completed = true;
    _playing = _paused = false;
    _onComplete.Dispatch(*this);
}

void ASequenceAction::Kill(bool complete)
{
    if (!_active)
        return;
    const auto alive = weak_from_this().lock();
    _playing = _paused = false;
    _onKill.Dispatch(*this);
    if (complete)
        Complete(true);
    Dispose();
}

bool ASequenceAction::Reset(float delay, bool completeActiveTween, bool withCallbacks)
{
    const bool wasActive = _active;
    // Comes before ClearCallbacks, so the old listeners still hear of the completion.
    if (wasActive && completeActiveTween && !_completed)
        Complete(withCallbacks);
    else if (wasActive)
        DisposeActionOnReset();

    ClearCallbacks();
    _active = true;
    _playing = _paused = _completed = false;
    SetDelay(delay);
    _remainingFrameDelay = _frameDelay;
    return !wasActive;
}

void ASequenceAction::Dispose()
{
    const auto alive = weak_from_this().lock();
    _onDisposed.Dispatch(*this);
    _active = false;
    ClearCallbacks();
    _timeScale = _parentTimeScale = _localTimeScale = 1;
    SetDelay(0);
    SetFrameDelay(0);
}

bool ASequenceAction::ConsumeDelay(float deltaTime)
{
    // With 1 second left and updates of 0.4 it falls to 0.6, 0.2 and -0.2: three updates wait and
    // the fourth goes on. Frames are counted only after that.
    if (_remainingDelay > 0)
    {
        _remainingDelay -= deltaTime;
        return true;
    }
    if (_remainingFrameDelay > 0)
    {
        --_remainingFrameDelay;
        return true;
    }
    return false;
}

} // namespace vexa
