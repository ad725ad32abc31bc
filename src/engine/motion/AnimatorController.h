#pragma once

#include "engine/base/Value.h"
#include "engine/content/Asset.h"
#include "engine/motion/StateBehaviour.h"

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

class AnimationClip;
class AnimatorPlan;

/// A test of a parameter. In a file: "isOpen", "!isOpen", "Stars >= 2", and for a trigger its name.
struct AnimatorCondition
{
    enum class Test
    {
        Is,
        IsNot,
        Equal,
        NotEqual,
        Less,
        LessOrEqual,
        Greater,
        GreaterOrEqual
    };

    AnimatorCondition() = default;
    /// Throws when the text is none.
    AnimatorCondition(std::string_view text);
    AnimatorCondition(const char* text) : AnimatorCondition(std::string_view(text)) {}

    std::string Parameter;
    Test How = Test::Is;
    float Number = 0;
};

template <>
struct StoredAs<AnimatorCondition>
{
    using Type = std::string;
    static Type Get(const AnimatorCondition& condition);
    static void Set(AnimatorCondition& condition, const Type& text) { condition = AnimatorCondition(text); }
};

/// A way from one state to another. It is taken when all conditions hold and the exit time has come; without either, at
/// the end of the state.
struct AnimatorTransition
{
    /// A state or a machine beside the one that it leaves, or further out, or the path of one inside: "Idle/Blink".
    /// Empty to leave the machine.
    std::string To;
    std::vector<AnimatorCondition> When;
    /// In lengths of the state: 1 is its end.
    std::optional<float> ExitTime;

    static void Describe(TypeDescription<AnimatorTransition>& type);
};

using StateBehaviours = std::vector<std::unique_ptr<StateBehaviour>>;

/// Plays a clip, or waits for a while.
struct AnimatorState
{
    AnimatorState() = default;
    AnimatorState(AnimatorState&&) = default;
    AnimatorState& operator=(AnimatorState&&) = default;

    Ref<AnimationClip> Clip;
    /// Of a state without a clip, in seconds.
    float Length = 0;
    float Speed = 1;
    /// Begins its clip again at the end, instead of holding the last moment.
    bool Loops = false;
    /// Seconds in which the parts of a model come to its clip from wherever they are.
    float FadeIn = 0;
    /// Whatever the clips of other states have moved goes back to where it was at first.
    bool ResetsOthers = false;
    /// The first one that is open is taken.
    std::vector<AnimatorTransition> Transitions;
    StateBehaviours Behaviours;

    static void Describe(TypeDescription<AnimatorState>& type);
};

/// States and the machines among them.
struct AnimatorMachine
{
    AnimatorMachine() = default;
    AnimatorMachine(AnimatorMachine&&) = default;
    AnimatorMachine& operator=(AnimatorMachine&&) = default;

    std::map<std::string, AnimatorState> States;
    std::map<std::string, AnimatorMachine> Machines;
    /// Where it begins.
    std::string Entry;
    /// Tried before that one; exit times do not count.
    std::vector<AnimatorTransition> Entries;
    /// Open from every state in it, before the states' own. Into the state that is playing they lead only by a trigger.
    std::vector<AnimatorTransition> FromAny;
    /// Where the way goes on when it has been left by a transition to nowhere: else the machine around it begins anew.
    std::vector<AnimatorTransition> Transitions;
    StateBehaviours Behaviours;

    static void Describe(TypeDescription<AnimatorMachine>& type);
};

/// A machine of states that a designer made, for any number of animators.
class AnimatorController : public Asset, public AnimatorMachine
{
public:
    AnimatorController();
    ~AnimatorController() override;

    /// Each with its first value, which says of what kind it is: false, 0, 0.0, or "trigger".
    std::map<std::string, Value> Parameters;

    /// The same with everything looked up, made when it is first asked for. Throws when a name leads nowhere.
    const AnimatorPlan& Plan() const;

    static void Describe(TypeDescription<AnimatorController>& type);

private:
    void Check() { Plan(); }

    mutable std::unique_ptr<const AnimatorPlan> _plan;
};

} // namespace engine
