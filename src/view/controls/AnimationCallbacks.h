#pragma once

#include "engine/base/Signal.h"
#include "engine/motion/Animator.h"
#include "engine/motion/StateBehaviour.h"

namespace vexa
{

/// Tells code when an animator comes to the state that it stands on. Code finds it by its id.
class AnimationCallbacks : public engine::StateBehaviour
{
public:
    std::string AnimationID;

    engine::Event<> OnStateEnterEvent;
    engine::Event<> OnStateExitEvent;
    /// The id of the machine's path.
    engine::Event<std::int32_t> OnStateMachineExitEvent;
    /// In every frame in which the state has played to its end, also in those that it still lasts.
    engine::Event<> OnCompleteEvent;

    /// The first one with this id; null when there is none.
    static AnimationCallbacks* TryGetCallbacksWithID(engine::Animator* animator, const std::string& id);

    void OnStateEnter(engine::Animator&, const engine::AnimatorStateInfo&) override { OnStateEnterEvent.Dispatch(); }
    void OnStateUpdate(engine::Animator&, const engine::AnimatorStateInfo& state) override;
    void OnStateExit(engine::Animator&, const engine::AnimatorStateInfo&) override { OnStateExitEvent.Dispatch(); }
    void OnStateMachineExit(engine::Animator&, std::int32_t path) override { OnStateMachineExitEvent.Dispatch(path); }

    static void Describe(engine::TypeDescription<AnimationCallbacks>& type);
};

/// Chooses a number at random whenever its machine is entered, so that it plays now this, now that.
class RandomAnimationBehaviour : public engine::StateBehaviour
{
public:
    std::string ParameterName;
    /// The numbers 0 to this, without it.
    int AnimationsCount = 3;

    engine::Event<> OnStateExitEvent;

    void OnStateMachineEnter(engine::Animator& animator, std::int32_t path) override;
    void OnStateMachineExit(engine::Animator&, std::int32_t) override { OnStateExitEvent.Dispatch(); }

    static void Describe(engine::TypeDescription<RandomAnimationBehaviour>& type);
};

} // namespace vexa
