#pragma once

#include "engine/object/Routine.h"
#include "foundation/sequencing/ASequenceAction.h"

namespace vexa
{

/// An action whose course is a routine, stepped once per update:
///
///     engine::Routine RoutineMethod() override
///     {
///         for (float time = 0; time < Length; time += DeltaTime) { Show(time / Length); co_await engine::NextFrame();
///         }
///     }
///
/// Completed or killed early, the routine simply is not stepped again.
class ARoutineSequenceAction : public ASequenceAction
{
public:
    void Update(float parentDeltaTime) override;
    void Play() override;
    void Complete(bool withCallbacks) override;
    void Kill(bool complete) override;
    bool Reset(float delay, bool completeActiveTween, bool withCallbacks) override;

protected:
    virtual engine::Routine RoutineMethod() = 0;
    virtual void HandleRoutineStarted() {}
    /// When the routine has come to its end by itself.
    virtual void HandleRoutineCompleted() {}

    /// How much of the action's own time the current update is long.
    float DeltaTime = 0;

private:
    void DropRoutine();

    engine::RoutineHandle _activeRoutine;
};

} // namespace vexa
