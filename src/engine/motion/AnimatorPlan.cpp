/*
 * Flattens a controller's nested machines into lists whose elements refer to each other by index,
 * and turns transitions into ways with resolved goals and tests. The order in the constructor
 * matters: parameters, states and machines must be listed before Connect, since a way may lead to
 * or ask for any of them. Source points into the controller, which must therefore outlive the plan
 * and keep its states and machines in place. A name that leads nowhere throws, and then there is
 * no plan.
 */
#include "engine/motion/AnimatorPlan.h"

#include "engine/motion/Animator.h"

#include <algorithm>
#include <fmt/format.h>
#include <stdexcept>

namespace engine
{

AnimatorPlan::AnimatorPlan(const AnimatorController& controller)
{
    AddParameters(controller);
    AddMachine(controller, "", -1);
    for (std::size_t i = 0; i < Machines.size(); ++i)
        Connect(static_cast<int>(i));
}

void AnimatorPlan::AddParameters(const AnimatorController& controller)
{
    for (const auto& [name, first] : controller.Parameters)
    {
        Parameter parameter{name, Animator::Id(name), Kind::Trigger, 0};
        // Whole numbers pass AsReal too, so AsInt then tells Integer from Real. What passes none
        // of these must be the text "trigger", which keeps the kind and the 0 set above.
        if (const auto yes = first.AsBool())
            parameter.Is = Kind::Bool, parameter.First = *yes;
        else if (const auto number = first.AsReal())
            parameter.Is = first.AsInt() ? Kind::Integer : Kind::Real, parameter.First = *number;
        else if (first.AsText() != "trigger")
            throw std::invalid_argument(fmt::format("the parameter {} is neither false, 0, 0.0 nor \"trigger\"", name));
        Parameters.push_back(std::move(parameter));
    }
}

void AnimatorPlan::AddMachine(const AnimatorMachine& machine, const std::string& path, int parent)
{
    // A machine is listed before those inside it, so a parent has the smaller index; the order of
    // ways made in Connect relies on that. An index is kept, not a reference, because the
    // recursion below may move the elements.
    const int index = static_cast<int>(Machines.size());
    Machines.push_back({&machine, path, Animator::Id(path), parent, {}, {}, {}});
    const std::string before = path.empty() ? "" : path + "/";
    for (const auto& [name, state] : machine.States)
        States.push_back({&state, before + name, Animator::Id(name), Animator::Id(before + name), index, {}});
    for (const auto& [name, inner] : machine.Machines)
        AddMachine(inner, before + name, index);
}

void AnimatorPlan::Connect(int index)
{
    Machine& machine = Machines[static_cast<std::size_t>(index)];
    const AnimatorMachine& source = *machine.Source;
    const std::string name = machine.Path.empty() ? "the controller" : machine.Path;
    if (source.States.empty() && source.Machines.empty())
        throw std::invalid_argument(fmt::format("{} has no states", name));
    // With a single state there is no need to say where it begins.
    const std::string& entry =
        source.Entry.empty() && source.States.size() == 1 ? source.States.begin()->first : source.Entry;
    // An empty name is kept from FindIn, since the outermost machine has the empty path and would
    // be found as its own entry. FindIn, unlike Find, does not look further out.
    machine.Entry = entry.empty() ? Goal{} : FindIn(entry, index);
    if (machine.Entry.State < 0 && machine.Entry.Machine < 0)
        throw std::invalid_argument(fmt::format("{} has no entry state \"{}\"", name, entry));
    machine.Entries = Look(source.Entries, index, name, false);
    // Look also searches the machines around this one, so a goal may lie outside. For a machine
    // its parent is asked, so a machine cannot be its own entry either.
    for (const Way& way : machine.Entries)
        if (!IsWithin(way.To.State >= 0 ? States[static_cast<std::size_t>(way.To.State)].Machine
                                        : Machines[static_cast<std::size_t>(way.To.Machine)].Parent,
                      index))
            throw std::invalid_argument(fmt::format("an entry of {} leads out of it", name));
    // These ways leave the machine, so their names are looked up beside it, from its parent. The
    // outermost has the parent -1, where nothing is found: only an empty To passes there.
    machine.Ways = Look(source.Transitions, machine.Parent, name, true);

    std::vector<Way> fromAny = Look(source.FromAny, index, name, false);
    for (Way& way : fromAny)
        way.FromAny = true;
    // States of inner machines get copies of these ways too. A state's own machine is the last of
    // those around it to be connected, so its own transitions end up behind all ways from any
    // state.
    for (State& state : States)
    {
        // Outer machines come first, here and in the list.
        if (IsWithin(state.Machine, index))
            state.Ways.insert(state.Ways.end(), fromAny.begin(), fromAny.end());
        if (state.Machine == index)
            for (Way& way : Look(state.Source->Transitions, index, state.Path, true))
                state.Ways.push_back(std::move(way));
    }
}

bool AnimatorPlan::IsWithin(int machine, int outer) const
{
    while (machine >= 0 && machine != outer)
        machine = Machines[static_cast<std::size_t>(machine)].Parent;
    return machine == outer;
}

AnimatorPlan::Goal AnimatorPlan::FindIn(std::string_view path, int machine) const
{
    const std::string& own = Machines[static_cast<std::size_t>(machine)].Path;
    const std::string whole = own.empty() ? std::string(path) : fmt::format("{}/{}", own, path);
    // States are searched first, so a state wins over a machine of the same path. "Blink" asked
    // for in "Idle" is compared as "Idle/Blink".
    for (std::size_t i = 0; i < States.size(); ++i)
        if (States[i].Path == whole)
            return {static_cast<int>(i), -1};
    for (std::size_t i = 0; i < Machines.size(); ++i)
        if (Machines[i].Path == whole)
            return {-1, static_cast<int>(i)};
    return {};
}

AnimatorPlan::Goal AnimatorPlan::Find(std::string_view path, int machine) const
{
    // From the inside out: the nearest match wins. With machine -1 the loop does not run and the
    // goal stays empty.
    for (; machine >= 0; machine = Machines[static_cast<std::size_t>(machine)].Parent)
        if (const Goal goal = FindIn(path, machine); goal.State >= 0 || goal.Machine >= 0)
            return goal;
    return {};
}

std::vector<AnimatorPlan::Way> AnimatorPlan::Look(const std::vector<AnimatorTransition>& transitions, int machine,
                                                  const std::string& from, bool leaves) const
{
    std::vector<Way> ways;
    for (const AnimatorTransition& transition : transitions)
    {
        Way way;
        if (!transition.To.empty() || !leaves)
        {
            way.To = Find(transition.To, machine);
            if (way.To.State < 0 && way.To.Machine < 0)
                throw std::invalid_argument(
                    fmt::format("{} leads to \"{}\", which does not exist", from, transition.To));
        }
        for (const AnimatorCondition& condition : transition.When)
        {
            const auto at = std::ranges::find(Parameters, condition.Parameter, &Parameter::Name);
            if (at == Parameters.end())
                throw std::invalid_argument(
                    fmt::format("{} asks for the parameter \"{}\", which does not exist", from, condition.Parameter));
            way.Tests.push_back({static_cast<std::size_t>(at - Parameters.begin()), condition.How, condition.Number});
            way.TakesTrigger |= at->Is == Kind::Trigger;
        }
        way.ExitTime = transition.ExitTime;
        if (way.Tests.empty() && !way.ExitTime)
            way.ExitTime = 1.0f;
        ways.push_back(std::move(way));
    }
    return ways;
}

int AnimatorPlan::FindParameter(std::int32_t id) const
{
    const auto at = std::ranges::find(Parameters, id, &Parameter::Id);
    return at == Parameters.end() ? -1 : static_cast<int>(at - Parameters.begin());
}

int AnimatorPlan::FindState(std::int32_t id) const
{
    // The state "Blink" in "Idle" answers to the id of "Blink" and of "Idle/Blink". When a short
    // name occurs more than once, a machine's own state comes before those nested deeper in it,
    // because AddMachine lists them so.
    const auto at =
        std::ranges::find_if(States, [&](const State& state) { return state.Name == id || state.Id == id; });
    return at == States.end() ? -1 : static_cast<int>(at - States.begin());
}

} // namespace engine
