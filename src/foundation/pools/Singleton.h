#pragma once

#include "engine/base/Context.h"
#include "engine/describe/TypeRegistry.h"
#include "engine/object/Scene.h"

namespace vexa
{

/// Base of components of which one exists at a time, `class Weather : public Singleton<Weather>`: found or made when it
/// is first asked for, and kept across scene changes. Once one was destroyed other than by `DestroyTemporarily`, there
/// is none for the rest of the run.
template <class T>
class Singleton : public engine::Component
{
public:
    /// The one that is known; does not look for one.
    static T* Instance() { return Get().Instance.Get(); }

    static T* GetInstance()
    {
        State& state = Get();
        if (state.ApplicationIsQuitting || state.Instance)
            return state.ApplicationIsQuitting ? nullptr : state.Instance.Get();
        const std::vector<T*> found = engine::Scenes::Get().FindAll<T>();
        if (found.empty())
            return &engine::SceneObject::Create(Prefix + TypeName()).template AddComponent<T>();
        state.Instance = found.front();
        // Of several none is the right one: they are left as they are.
        if (found.size() == 1)
            Keep(found.front()->GetSceneObject());
        return found.front();
    }

    /// Destroys the component; the next one that is asked for is found or made anew.
    void DestroyTemporarily()
    {
        _temporaryDestroy = true;
        engine::Destroy(this);
    }

protected:
    virtual void Initialize() {}

private:
    struct State
    {
        engine::Ref<T> Instance;
        bool ApplicationIsQuitting = false;
    };
    static constexpr const char* Prefix = "(singleton) ";

    static State& Get() { return engine::Context::Get<State>(); }

    static std::string TypeName()
    {
        const std::string name = engine::TypeRegistry::Get().NameOf(typeid(T));
        return name.substr(name.rfind(':') + 1);
    }

    static void Keep(engine::SceneObject& object)
    {
        if (object.Name().find("(singleton)") == std::string::npos)
            object.SetName(Prefix + object.Name());
        if (!object.Parent())
            engine::Scenes::Get().KeepAcrossScenes(object);
    }

    void OnCreated() final
    {
        engine::Destroy(Get().Instance.Get());
        Keep(GetSceneObject());
        Get().Instance = static_cast<T*>(this);
        Initialize();
    }
    void OnDestroyed() final
    {
        // One that was replaced says nothing about the one that took its place.
        if (Get().Instance == static_cast<T*>(this) && !_temporaryDestroy)
            Get().ApplicationIsQuitting = true;
    }

    bool _temporaryDestroy = false;
};

} // namespace vexa
