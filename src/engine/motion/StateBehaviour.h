#pragma once

#include "engine/base/Described.h"
#include "engine/base/Object.h"

#include <cstdint>

namespace engine
{

class Animator;

/// A state of an animator as it stands now.
struct AnimatorStateInfo
{
    /// `Animator::Id` of its name, and of its path through the machines that it lies in, such as "Idle/Blink".
    std::int32_t Name = 0;
    std::int32_t Path = 0;
    /// How often its length has passed since it was entered.
    float NormalizedTime = 0;
    /// In seconds.
    float Length = 0;
};

/// Hears what happens to the state or the machine that it was put on. Every animator has its own copy. All of this is
/// called from the animator's own step, never inside `Play` or `SetTrigger`.
class StateBehaviour : public Object
{
public:
    virtual void OnStateEnter(Animator& animator, const AnimatorStateInfo& state) {}
    /// In every frame after the one that entered it; in the last one before it is left.
    virtual void OnStateUpdate(Animator& animator, const AnimatorStateInfo& state) {}
    virtual void OnStateExit(Animator& animator, const AnimatorStateInfo& state) {}
    /// Before the machine chooses its first state.
    virtual void OnStateMachineEnter(Animator& animator, std::int32_t path) {}
    virtual void OnStateMachineExit(Animator& animator, std::int32_t path) {}

    static void Describe(TypeDescription<StateBehaviour>& type) {}
};

} // namespace engine
