#pragma once

#include "engine/motion/AAnimated.h"
#include "engine/motion/AnimatorController.h"

#include <string_view>

namespace engine
{

/// Walks through the states of a controller and plays their clips on its object and all below it. Setting parameters
/// and playing states only says what is wanted; it happens in the animator's own step, later in the same frame. When
/// its object is switched off the animator forgets everything and begins anew with it; disabled by itself it stands
/// still.
class Animator : public AAnimated
{
public:
    ~Animator() override;

    /// Names are found faster by their id. The same on every device.
    static constexpr std::int32_t Id(std::string_view name)
    {
        std::uint32_t id = 2166136261u;
        for (const char c : name)
            id = (id ^ static_cast<unsigned char>(c)) * 16777619u;
        return static_cast<std::int32_t>(id);
    }

    const Ref<AnimatorController>& Controller() const { return _controller; }
    /// Begins anew with this one.
    void SetController(const Ref<AnimatorController>& controller);
    /// 1 is normal speed, 0 stands still.
    float Speed() const { return _speed; }
    void SetSpeed(float speed) { _speed = speed > 0 ? speed : 0; }

    /// Plays a state from its start, or from a share of its length, whatever leads there. By its name, or by its path.
    void Play(std::int32_t state, float normalizedTime = 0) { Play(state, normalizedTime, {}); }
    void Play(std::string_view state, float normalizedTime = 0) { Play(Id(state), normalizedTime, state); }
    /// The state that plays; all zero before the first step.
    AnimatorStateInfo CurrentState() const;

    bool HasParameter(std::string_view name) const;

    /// Stays set until a transition takes it.
    void SetTrigger(std::int32_t id) { Set(id, 1); }
    void SetTrigger(std::string_view name) { Set(Id(name), 1, name); }
    void SetBool(std::int32_t id, bool value) { Set(id, value); }
    void SetBool(std::string_view name, bool value) { Set(Id(name), value, name); }
    void SetInteger(std::int32_t id, int value) { Set(id, value); }
    void SetInteger(std::string_view name, int value) { Set(Id(name), value, name); }
    void SetReal(std::int32_t id, float value) { Set(id, value); }
    void SetReal(std::string_view name, float value) { Set(Id(name), value, name); }
    /// Also tells whether a trigger is still set.
    bool GetBool(std::int32_t id) const { return Get(id) != 0; }
    bool GetBool(std::string_view name) const { return Get(Id(name), name) != 0; }
    float GetReal(std::int32_t id) const { return static_cast<float>(Get(id)); }
    float GetReal(std::string_view name) const { return static_cast<float>(Get(Id(name), name)); }

    /// This animator's own copies of the behaviours of a class, machines' before states'. They live as long as the
    /// controller stays.
    template <class T>
    std::vector<T*> Behaviours()
    {
        std::vector<T*> found;
        for (const auto& behaviour : AllBehaviours())
            if (T* match = dynamic_cast<T*>(behaviour))
                found.push_back(match);
        return found;
    }

    static void Describe(TypeDescription<Animator>& type);

private:
    class Run;

    void Animate(float seconds) override;
    void OnDisabled() override;

    // The names are for messages.
    void Play(std::int32_t state, float normalizedTime, std::string_view name);
    double* Find(std::int32_t parameter, std::string_view name) const;
    void Set(std::int32_t parameter, double value, std::string_view name = {});
    double Get(std::int32_t parameter, std::string_view name = {}) const;
    Run* GetRun() const;
    std::vector<StateBehaviour*> AllBehaviours();

    void PlayByName(const std::string& state) { Play(state); }
    void SetTriggerByName(const std::string& name) { SetTrigger(name); }

    Ref<AnimatorController> _controller;
    float _speed = 1;
    /// Made when it is first needed, which may be before this component is created.
    mutable std::shared_ptr<Run> _run;
};

} // namespace engine
