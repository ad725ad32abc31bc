/*
 * Connects a TimeControler to an object's life and passes its value on to UpdateProgress, which
 * derived animators override. Enabling starts the timing and shows progress 0; updates then step
 * it and pass on the new value, together with whether the effect should be off. Disabling asks for
 * the effect to be turned off.
 */
#include "effects/timing/TimeAnimatorEngine.h"

#include "effects/pictures/ObjectExtensions.h"
#include "engine/describe/TypeDescription.h"

namespace pellmore
{

void TimeAnimatorEngine::OnEnabled()
{
    GlobalTimeSettings.Play();
    UpdateProgress(0, false);
    UpdateInEditorCore::OnEnabled();
}

void TimeAnimatorEngine::OnDisabled()
{
    UpdateProgress(0, true);
    UpdateInEditorCore::OnDisabled();
}

void TimeAnimatorEngine::OnUpdate()
{
    const bool turnOff = UpdateAdvancedTiming();
    UpdateProgress(_progressValue, turnOff);
}

bool TimeAnimatorEngine::UpdateAdvancedTiming()
{
    _progressValue = GlobalTimeSettings.Step(GetDeltaTime());
    // Read after Step, so that it judges the state belonging to the new value. Without
    // Optimalization the effect stays on through delays and after the end.
    return Optimalization && (GlobalTimeSettings.IsCompleted() || !GlobalTimeSettings.IsLoopingProgressing());
}

void TimeAnimatorEngine::ResetTimers()
{
    if (!IsActiveAndEnabled())
        return;
    // OnEnabled alone is not enough, as Play does nothing for a once-only mode that has already
    // played. ResetAnimation then restarts in any mode, replaces a random start with a plain one
    // and clears the mark of having played.
    OnEnabled();
    ResetAnimation();
}

void TimeAnimatorEngine::ResetAllTimers()
{
    for (IResetTimers* animator : GetComponentsInHierarchy<IResetTimers>(GetSceneObject()))
        if (animator->isActiveAndEnabled())
            animator->ResetTimers();
}

void TimeAnimatorEngine::Describe(engine::TypeDescription<TimeAnimatorEngine>& type)
{
    type.Field("GlobalTimeSettings", &TimeAnimatorEngine::GlobalTimeSettings);
    type.Field("Optimalization", &TimeAnimatorEngine::Optimalization);
    type.Method("ResetAnimation", &TimeAnimatorEngine::ResetAnimation);
    type.Method("ResetTimers", &TimeAnimatorEngine::ResetTimers);
    type.Method("ResetAllTimers", &TimeAnimatorEngine::ResetAllTimers);
}

} // namespace pellmore
