#include "engine/motion/Animator.h"

#include "engine/base/Log.h"
#include "engine/content/Copier.h"
#include "engine/describe/TypeDescription.h"
#include "engine/motion/AnimatorPlan.h"
#include "engine/motion/ClipBinding.h"

#include <algorithm>
#include <cmath>

namespace engine
{
namespace
{

StateBehaviours CopyOf(const StateBehaviours& originals)
{
    StateBehaviours copies;
    for (const auto& original : originals)
        if (original)
            copies.emplace_back(static_cast<StateBehaviour*>(CopyObject(*original).release()));
    return copies;
}

/// Shorter states are over as soon as they begin.
constexpr float ShortestState = 0.0001f;

} // namespace

/// What an animator does with its controller. Lives on to the end of a step that replaces it.
class Animator::Run
{
public:
    Run(Animator& animator, const AnimatorController& controller) : _animator(animator), _plan(controller.Plan())
    {
        for (const auto& machine : _plan.Machines)
            _ofMachines.push_back(CopyOf(machine.Source->Behaviours));
        for (const auto& state : _plan.States)
            _ofStates.push_back(CopyOf(state.Source->Behaviours));
        Reset();
    }

    void Reset()
    {
        _values.clear();
        for (const auto& parameter : _plan.Parameters)
            _values.push_back(parameter.First);
        _state = _machine = _wanted = -1;
        _stepping = false;
    }

    void Step(double seconds);
    void Want(int state, float normalizedTime)
    {
        _wanted = state;
        _wantedTime = normalizedTime;
    }
    AnimatorStateInfo Info() const;

    const AnimatorPlan& Plan() const { return _plan; }
    double& ValueOf(int parameter) { return _values[Index(parameter)]; }
    std::vector<StateBehaviour*> Behaviours() const;

private:
    using Goal = AnimatorPlan::Goal;
    using Way = AnimatorPlan::Way;

    static std::size_t Index(int index) { return static_cast<std::size_t>(index); }
    const AnimatorState& Playing() const { return *_plan.States[Index(_state)].Source; }
    double Length() const;

    void Bind();
    void ShowClip();
    void CallEvents(double after);
    void Advance(double seconds);

    bool Holds(const AnimatorPlan::Test& test) const;
    bool IsOpen(const Way& way) const
    {
        return std::ranges::all_of(way.Tests, [&](auto& test) { return Holds(test); });
    }
    const Way* FindWay() const;
    /// The first that is open, of those that do not wait for a time; its triggers are taken.
    const Way* TakeFirst(const std::vector<Way>& ways);
    void Take(const Way& way);
    Goal EntryOf(int machine);
    void GoTo(Goal goal);
    void MoveTo(int machine);
    void Enter(int state);

    /// False when a behaviour destroyed the animator, switched its object off or gave it another controller.
    bool GoesOn() const { return _stepping && _animator._run.get() == this && _animator.IsAlive(); }
    template <class Call>
    void Tell(const StateBehaviours& behaviours, Call call);

    Animator& _animator;
    const AnimatorPlan& _plan;
    std::vector<double> _values;
    std::vector<StateBehaviours> _ofMachines;
    std::vector<StateBehaviours> _ofStates;
    /// One for each state; empty for those without a clip.
    std::vector<std::unique_ptr<ClipBinding>> _clips;

    bool _stepping = false;
    int _state = -1;
    /// The innermost one that has been entered.
    int _machine = -1;
    double _time = 0;
    /// The clip's last moment is shown: its fields are free for others.
    bool _shownToEnd = false;
    int _wanted = -1;
    float _wantedTime = 0;
};

std::vector<StateBehaviour*> Animator::Run::Behaviours() const
{
    std::vector<StateBehaviour*> all;
    for (const auto* groups : {&_ofMachines, &_ofStates})
        for (const StateBehaviours& behaviours : *groups)
            for (const auto& behaviour : behaviours)
                all.push_back(behaviour.get());
    return all;
}

template <class Call>
void Animator::Run::Tell(const StateBehaviours& behaviours, Call call)
{
    for (const auto& behaviour : behaviours)
        if (GoesOn())
            Guard([&] { return "State behaviour of " + _animator.Name(); }, [&] { call(*behaviour); });
}

// --- The state that plays ---

double Animator::Run::Length() const
{
    const ClipBinding* clip = _clips.empty() ? nullptr : _clips[Index(_state)].get();
    return clip ? clip->Length() : Playing().Length;
}

AnimatorStateInfo Animator::Run::Info() const
{
    if (_state < 0)
        return {};
    const auto& state = _plan.States[Index(_state)];
    const double length = Length();
    return {state.Name, state.Id, length > ShortestState ? static_cast<float>(_time / length) : 1.0f,
            static_cast<float>(length)};
}

void Animator::Run::Bind()
{
    // All at once, before the first one moves anything: each remembers how it found its fields.
    for (const auto& state : _plan.States)
        _clips.push_back(
            state.Source->Clip
                ? std::make_unique<ClipBinding>(*state.Source->Clip, _animator.GetSceneObject(), _animator.Model.Get())
                : nullptr);
}

void Animator::Run::ShowClip()
{
    ClipBinding* clip = _clips[Index(_state)].get();
    if (!clip || _shownToEnd)
        return;
    const double length = Length();
    const bool loops = Playing().Loops && length > ShortestState;
    clip->Show(static_cast<float>(loops ? std::fmod(_time, length) : std::min(_time, length)));
    _shownToEnd = !loops && _time >= length;
}

void Animator::Run::CallEvents(double after)
{
    const double length = Length();
    if (const ClipBinding* clip = _clips[Index(_state)].get())
        clip->CallEvents(after, _time, Playing().Loops && length > ShortestState ? length : 0);
}

void Animator::Run::Advance(double seconds)
{
    const double before = _time;
    _time += seconds * Playing().Speed;
    ShowClip();
    // The clip may have switched its own object off.
    if (!GoesOn())
        return;
    CallEvents(before);
    if (GoesOn())
        Tell(_ofStates[Index(_state)], [&](StateBehaviour& behaviour) { behaviour.OnStateUpdate(_animator, Info()); });
}

// --- From state to state ---

bool Animator::Run::Holds(const AnimatorPlan::Test& test) const
{
    using Test = AnimatorCondition::Test;
    const double value = _values[test.Parameter];
    switch (test.How)
    {
    case Test::Is:
        return value != 0;
    case Test::IsNot:
        return value == 0;
    case Test::Equal:
        return value == test.Number;
    case Test::NotEqual:
        return value != test.Number;
    case Test::Less:
        return value < test.Number;
    case Test::LessOrEqual:
        return value <= test.Number;
    case Test::Greater:
        return value > test.Number;
    case Test::GreaterOrEqual:
        return value >= test.Number;
    }
    return false;
}

const AnimatorPlan::Way* Animator::Run::FindWay() const
{
    const float time = Info().NormalizedTime;
    for (const Way& way : _plan.States[Index(_state)].Ways)
    {
        const bool leadsHere = way.To.State >= 0 ? way.To.State == _state : _plan.IsWithin(_machine, way.To.Machine);
        if (way.FromAny && leadsHere && !way.TakesTrigger)
            continue;
        if ((!way.ExitTime || time >= *way.ExitTime) && IsOpen(way))
            return &way;
    }
    return nullptr;
}

void Animator::Run::Take(const Way& way)
{
    for (const AnimatorPlan::Test& test : way.Tests)
        if (_plan.Parameters[test.Parameter].Is == AnimatorPlan::Kind::Trigger)
            _values[test.Parameter] = 0;
}

const AnimatorPlan::Way* Animator::Run::TakeFirst(const std::vector<Way>& ways)
{
    const auto way = std::ranges::find_if(ways, [&](const Way& each) { return IsOpen(each); });
    if (way == ways.end())
        return nullptr;
    Take(*way);
    return &*way;
}

AnimatorPlan::Goal Animator::Run::EntryOf(int machine)
{
    const auto& entered = _plan.Machines[Index(machine)];
    const Way* way = TakeFirst(entered.Entries);
    return way ? way->To : entered.Entry;
}

/// Leaves and enters machines until this one is the innermost.
void Animator::Run::MoveTo(int machine)
{
    while (GoesOn() && !_plan.IsWithin(machine, _machine))
    {
        const int left = std::exchange(_machine, _plan.Machines[Index(_machine)].Parent);
        Tell(_ofMachines[Index(left)],
             [&](StateBehaviour& each) { each.OnStateMachineExit(_animator, _plan.Machines[Index(left)].Id); });
    }
    while (GoesOn() && _machine != machine)
    {
        int next = machine;
        while (_plan.Machines[Index(next)].Parent != _machine)
            next = _plan.Machines[Index(next)].Parent;
        _machine = next;
        Tell(_ofMachines[Index(next)],
             [&](StateBehaviour& each) { each.OnStateMachineEnter(_animator, _plan.Machines[Index(next)].Id); });
    }
}

/// Leaves what plays and goes on until a state is reached. A goal that is nothing leads out of the present machine.
void Animator::Run::GoTo(Goal goal)
{
    if (_state >= 0)
        Tell(_ofStates[Index(_state)], [&](StateBehaviour& each) { each.OnStateExit(_animator, Info()); });
    while (GoesOn())
    {
        if (goal.State >= 0)
        {
            MoveTo(_plan.States[Index(goal.State)].Machine);
            if (GoesOn())
                Enter(goal.State);
            return;
        }
        if (goal.Machine < 0 && _machine < 0)
            goal.Machine = 0;
        if (goal.Machine >= 0)
        {
            // One that leads back to itself is left and entered again.
            MoveTo(_plan.Machines[Index(goal.Machine)].Parent);
            MoveTo(goal.Machine);
            if (GoesOn())
                goal = EntryOf(goal.Machine);
            continue;
        }
        const auto& left = _plan.Machines[Index(_machine)];
        MoveTo(left.Parent);
        if (!GoesOn())
            return;
        if (const Way* way = TakeFirst(left.Ways))
            goal = way->To;
        else if (left.Parent >= 0)
            goal = EntryOf(left.Parent);
    }
}

void Animator::Run::Enter(int state)
{
    _state = state;
    _time = 0;
    _shownToEnd = false;
    if (Playing().ResetsOthers)
        for (const auto& clip : _clips)
            if (clip)
                clip->Restore();
    if (ClipBinding* clip = _clips[Index(state)].get())
        clip->Begin(Playing().FadeIn);
}

void Animator::Run::Step(double seconds)
{
    _stepping = true;
    if (_clips.empty())
        Bind();

    float from = 0;
    if (_wanted >= 0)
    {
        from = _wantedTime;
        GoTo({std::exchange(_wanted, -1), -1});
    }
    else if (_state < 0)
        GoTo({-1, 0});
    else
    {
        Advance(seconds);
        const Way* way = GoesOn() && _wanted < 0 ? FindWay() : nullptr;
        if (!way)
            return;
        Take(*way);
        GoTo(way->To);
    }
    if (!GoesOn())
        return;

    _time = from * Length();
    ShowClip();
    if (!GoesOn())
        return;
    Tell(_ofStates[Index(_state)], [&](StateBehaviour& behaviour) { behaviour.OnStateEnter(_animator, Info()); });
    if (GoesOn())
        CallEvents(from > 0 ? _time : -1);
}

// --- The component ---

Animator::~Animator() = default;

Animator::Run* Animator::GetRun() const
{
    if (!_run && _controller)
        _run = std::make_shared<Run>(const_cast<Animator&>(*this), *_controller);
    return _run.get();
}

void Animator::Animate(float seconds)
{
    GetRun();
    // Held: a behaviour may replace the controller.
    if (const std::shared_ptr<Run> run = _run)
        run->Step(seconds * _speed);
}

void Animator::OnDisabled()
{
    if (_run && !GetSceneObject().ActiveInHierarchy())
        _run->Reset();
}

void Animator::SetController(const Ref<AnimatorController>& controller)
{
    _controller = controller;
    _run = nullptr;
}

void Animator::Play(std::int32_t state, float normalizedTime, std::string_view name)
{
    Run* run = GetRun();
    const int index = run ? run->Plan().FindState(state) : -1;
    if (index >= 0)
        run->Want(index, normalizedTime);
    else
        LogWarning("The animator of {} has no state \"{}\" ({})", Name(), name, state);
}

AnimatorStateInfo Animator::CurrentState() const
{
    return _run ? _run->Info() : AnimatorStateInfo();
}

bool Animator::HasParameter(std::string_view name) const
{
    return _controller && _controller->Parameters.contains(std::string(name));
}

double* Animator::Find(std::int32_t parameter, std::string_view name) const
{
    Run* run = GetRun();
    const int index = run ? run->Plan().FindParameter(parameter) : -1;
    if (index >= 0)
        return &run->ValueOf(index);
    LogWarning("The animator of {} has no parameter \"{}\" ({})", Name(), name, parameter);
    return nullptr;
}

void Animator::Set(std::int32_t parameter, double value, std::string_view name)
{
    if (double* found = Find(parameter, name))
        *found = value;
}

double Animator::Get(std::int32_t parameter, std::string_view name) const
{
    const double* found = Find(parameter, name);
    return found ? *found : 0;
}

std::vector<StateBehaviour*> Animator::AllBehaviours()
{
    const Run* run = GetRun();
    return run ? run->Behaviours() : std::vector<StateBehaviour*>();
}

void Animator::Describe(TypeDescription<Animator>& type)
{
    type.Extends<AAnimated>();
    type.Property("Controller", &Animator::Controller, &Animator::SetController);
    type.Property("Speed", &Animator::Speed, &Animator::SetSpeed);
    type.Method("Play", &Animator::PlayByName);
    type.Method("SetTrigger", &Animator::SetTriggerByName);
}

} // namespace engine
