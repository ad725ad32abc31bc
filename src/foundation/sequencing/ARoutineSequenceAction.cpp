/*
 * Runs one routine from start to end as a sequence action. Play creates it, Update steps it, and
 * when it has ended by itself Update completes the action. Complete, Kill and Reset stop it
 * through DropRoutine, without a call of HandleRoutineCompleted.
 */
#include "foundation/sequencing/ARoutineSequenceAction.h"

namespace vexa
{

void ARoutineSequenceAction::Update(float parentDeltaTime)
{
    // Set before Play and Step, so the routine reads the length of this very update.
    DeltaTime = GetLocalDeltaTime(parentDeltaTime);
    if (!IsPlaying())
    {
        if (!IsIdle() || ConsumeDelay(DeltaTime))
            return;
        Play();
        if (!IsPlaying())
            return;
    }

    // The step may complete, kill or reset its own action: then the routine is no longer the active one.
    const engine::RoutineHandle routine = _activeRoutine;
    if ((routine && routine->Step()) || _activeRoutine != routine)
        return;
    _activeRoutine = nullptr;
    HandleRoutineCompleted();
    SetAsComplete();
}

void ARoutineSequenceAction::Play()
{
    // A resumed action keeps the routine it has and goes on where it stopped.
    if (!_activeRoutine && !IsCompleted())
    {
        _activeRoutine = std::make_shared<engine::RoutineRun>(RoutineMethod());
        HandleRoutineStarted();
    }
    ASequenceAction::Play();
}

void ARoutineSequenceAction::Complete(bool withCallbacks)
{
    if (IsCompleted())
        return;
    DropRoutine();
    SetAsComplete();
}

void ARoutineSequenceAction::Kill(bool complete)
{
    if (IsCompleted())
        return;
    DropRoutine();
    ASequenceAction::Kill(complete);
}

bool ARoutineSequenceAction::Reset(float delay, bool completeActiveTween, bool withCallbacks)
{
    const bool wasDisposed = ASequenceAction::Reset(delay, completeActiveTween, withCallbacks);
    DropRoutine();
    return wasDisposed;
}

void ARoutineSequenceAction::DropRoutine()
{
    // Emptied before Stop, so anything that comes back here meanwhile finds no routine.
    if (const auto routine = std::exchange(_activeRoutine, nullptr))
        routine->Stop();
}

} // namespace vexa
