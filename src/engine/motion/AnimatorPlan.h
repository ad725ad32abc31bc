#pragma once

#include "engine/motion/AnimatorController.h"

namespace engine
{

/// A controller with all names looked up: what its animators walk through.
class AnimatorPlan
{
public:
    enum class Kind
    {
        Bool,
        Integer,
        Real,
        Trigger
    };
    struct Parameter
    {
        std::string Name;
        std::int32_t Id;
        Kind Is;
        double First;
    };
    /// A state or a machine; neither for the way out of a machine.
    struct Goal
    {
        int State = -1;
        int Machine = -1;
    };
    struct Test
    {
        std::size_t Parameter;
        AnimatorCondition::Test How;
        double Number;
    };
    struct Way
    {
        Goal To;
        std::vector<Test> Tests;
        std::optional<float> ExitTime;
        bool TakesTrigger = false;
        bool FromAny = false;
    };
    struct State
    {
        const AnimatorState* Source;
        std::string Path;
        std::int32_t Name;
        std::int32_t Id;
        int Machine;
        /// Those from any state first, of the outermost machine before all others.
        std::vector<Way> Ways;
    };
    struct Machine
    {
        const AnimatorMachine* Source;
        std::string Path;
        std::int32_t Id;
        /// -1 for the outermost.
        int Parent;
        Goal Entry;
        std::vector<Way> Entries;
        std::vector<Way> Ways;
    };

    explicit AnimatorPlan(const AnimatorController& controller);

    std::vector<Parameter> Parameters;
    std::vector<State> States;
    std::vector<Machine> Machines;

    /// -1 when there is none.
    int FindParameter(std::int32_t id) const;
    /// By its name or its path; the first of several.
    int FindState(std::int32_t id) const;
    /// Is the machine the other one, or inside it? All are inside of -1.
    bool IsWithin(int machine, int outer) const;

private:
    void AddParameters(const AnimatorController& controller);
    void AddMachine(const AnimatorMachine& machine, const std::string& path, int parent);
    void Connect(int machine);
    Goal Find(std::string_view path, int machine) const;
    Goal FindIn(std::string_view path, int machine) const;
    /// `leaves` says that a way may lead nowhere, which is out of the machine.
    std::vector<Way> Look(const std::vector<AnimatorTransition>& transitions, int machine, const std::string& from,
                          bool leaves) const;
};

} // namespace engine
