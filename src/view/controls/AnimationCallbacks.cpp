#include "view/controls/AnimationCallbacks.h"

#include "engine/describe/TypeDescription.h"
#include "foundation/helpers/MathHelper.h"

namespace vexa
{

AnimationCallbacks* AnimationCallbacks::TryGetCallbacksWithID(engine::Animator* animator, const std::string& id)
{
    if (animator)
        for (AnimationCallbacks* callbacks : animator->Behaviours<AnimationCallbacks>())
            if (callbacks->AnimationID == id)
                return callbacks;
    return nullptr;
}

void AnimationCallbacks::OnStateUpdate(engine::Animator&, const engine::AnimatorStateInfo& state)
{
    if (state.NormalizedTime >= 0.999f)
        OnCompleteEvent.Dispatch();
}

void AnimationCallbacks::Describe(engine::TypeDescription<AnimationCallbacks>& type)
{
    type.Extends<StateBehaviour>();
    type.Field("AnimationID", &AnimationCallbacks::AnimationID);
}

void RandomAnimationBehaviour::OnStateMachineEnter(engine::Animator& animator, std::int32_t)
{
    animator.SetInteger(ParameterName, MathHelper::SharedRandom().Next(AnimationsCount));
}

void RandomAnimationBehaviour::Describe(engine::TypeDescription<RandomAnimationBehaviour>& type)
{
    type.Extends<StateBehaviour>();
    type.Field("ParameterName", &RandomAnimationBehaviour::ParameterName);
    type.Field("AnimationsCount", &RandomAnimationBehaviour::AnimationsCount);
}

} // namespace vexa
