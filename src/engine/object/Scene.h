#pragma once

#include "engine/object/SceneObject.h"

#include <deque>
#include <functional>

namespace engine
{

/// A loaded scene: the root objects in their order. Two may share a name.
class Scene final : public Object
{
public:
    explicit Scene(std::string name) : _name(std::move(name)) {}

    const std::string& Name() const { return _name; }
    std::span<const std::unique_ptr<SceneObject>> RootObjects() const { return _roots; }

    /// First in the root objects' order, each searched depth first.
    template <class T>
    T* Find(bool withInactive = false) const
    {
        for (const auto& root : _roots)
            if (T* found = root->GetComponentInChildren<T>(withInactive))
                return found;
        return nullptr;
    }

private:
    friend class SceneObject;
    friend class Scenes;
    void Die() { EndLife(); }

    std::string _name;
    std::vector<std::unique_ptr<SceneObject>> _roots;
    bool _asleep = false;
};

/// Where scenes come from.
class ISceneSource
{
public:
    virtual ~ISceneSource() = default;
    virtual bool Has(const std::string& name) const = 0;
    /// Called once a frame before the scene is built, until it returns 1: the place to load a little at a time.
    /// A load at once calls it in a row. An exception fails the operation.
    virtual float Prepare(const std::string& name) { return 1; }
    /// Makes all root objects. A BuildScope is open and the new scene is the active one.
    virtual void Build(const std::string& name, Scene& scene) = 0;
};

/// How a load or an unload is coming along.
class SceneOperation
{
public:
    float Progress() const { return _progress; }
    /// True when it ended. For a load that means that all created and started hooks have run.
    bool Done() const { return _done; }
    /// It ended without result; the log says why.
    bool Failed() const { return _failed; }
    /// The scene that was loaded.
    Scene* LoadedScene() const { return _scene.Get(); }

private:
    friend class Scenes;
    float _progress = 0;
    bool _done = false;
    bool _failed = false;
    Ref<Scene> _scene;
    std::string _name;
    bool _unload = false;
    bool _byName = false;
    bool _alone = false;
};
using SceneOperationHandle = std::shared_ptr<SceneOperation>;

enum class LoadMode
{
    /// Unloads all other scenes first.
    Alone,
    Additive
};

/// How fast scenes are prepared beside the running game.
enum class LoadPriority
{
    Low,
    BelowNormal,
    Normal,
    High
};

/// All loaded scenes, and the life of everything in them.
class Scenes
{
public:
    Scenes();
    ~Scenes();
    static Scenes& Get();

    void SetSource(std::shared_ptr<ISceneSource> source) { _source = std::move(source); }

    /// For what is loaded over several frames from now on.
    void SetLoadPriority(LoadPriority priority) { _loadPriority = priority; }

    // Operations run in the order in which they were asked for: unload and load in one frame make a fresh copy, and the
    // old one's destroyed hooks run before the new one's created hooks.

    SceneOperationHandle Load(const std::string& name, LoadMode mode = LoadMode::Additive);
    SceneOperationHandle Unload(Scene* scene);
    /// The first loaded scene of that name.
    SceneOperationHandle Unload(const std::string& name);
    /// Ends all waiting operations, then loads inside the call. Started hooks run in the next frame. Null if it failed.
    Scene* LoadNow(const std::string& name, LoadMode mode = LoadMode::Additive);

    std::vector<Scene*> Loaded() const;
    Scene* Find(const std::string& name) const;
    /// New objects without a parent go here. There always is one.
    Scene& Active();
    void SetActive(Scene& scene)
    {
        if (scene.IsAlive())
            _active = &scene;
    }
    /// Where templates live: it is no loaded scene, no look-up searches it, and nothing in it ever runs a hook.
    Scene& Templates() { return *_templates; }

    /// Moves a root object, with all below it, to the end of another scene's.
    void MoveToScene(SceneObject& root, Scene& scene);
    /// Moves a root object, with all below it, out of its scene, so that it survives scene changes.
    void KeepAcrossScenes(SceneObject& root);
    /// Is this object, or its root, kept across scene changes?
    bool IsKept(const SceneObject& object) const { return object.GetScene() == _kept.get(); }

    /// All active components of this class or interface in the loaded scenes, kept objects last.
    template <class T>
    std::vector<T*> FindAll(bool withInactive = false) const
    {
        std::vector<T*> found;
        for (Scene* scene : Everywhere())
            for (const auto& root : scene->RootObjects())
                root->CollectBelow(found, withInactive);
        return found;
    }

    // The steps of a frame, called by the frame loop.

    void RunOperations();
    void RunStarted();
    void RunFrameHooks();
    void RunLateFrameHooks();
    void DestroyQueued();

    void TellPause(bool paused);
    void TellQuit();
    /// Destroys everything, kept objects last. What is made meanwhile never comes to life.
    void DestroyAll();

private:
    friend class ActiveSceneScope;
    friend class BuildScope;
    friend class Component;
    friend class SceneObject;
    friend void Destroy(SceneObject*);
    friend void Destroy(Component*);
    friend void DestroyNow(SceneObject*);
    friend void DestroyNow(Component*);

    /// Components that want one kind of per-frame hook, walked every frame while others come and go.
    struct HookList
    {
        std::vector<Component*> Listeners;
        std::size_t Holes = 0;
    };

    std::vector<Scene*> Everywhere() const;
    bool RunOperation(const SceneOperationHandle& handle, bool atOnce);
    Scene& Build(const std::string& name, bool alone);
    void UnloadNow(Scene& scene);
    void UnloadAllBut(const Scene& scene);

    void UpdateActive(std::span<SceneObject* const> roots);
    void Create(Component& component);
    void Awaken(Component& component);
    void Hear(Component& component);
    void Unhear(Component& component);
    void DestroyObjectNow(SceneObject& object);
    void DestroyComponentNow(Component& component);
    void End(std::span<Component* const> components);
    void EndQueued();
    void FreeDead();

    void Join(HookList& list, Component& component, std::int32_t Component::*index);
    void Leave(HookList& list, Component& component, std::int32_t Component::*index);
    template <class Call>
    void Walk(HookList& list, std::int32_t Component::*index, Call call);

    std::shared_ptr<ISceneSource> _source;
    std::vector<std::unique_ptr<Scene>> _scenes;
    std::unique_ptr<Scene> _kept;
    std::unique_ptr<Scene> _templates;
    Scene* _active = nullptr;

    std::deque<SceneOperationHandle> _operations;
    std::vector<SceneOperationHandle> _awaitingStart;
    LoadPriority _loadPriority = LoadPriority::Normal;

    bool _destroyingAll = false;
    int _building = 0;
    std::vector<Ref<SceneObject>> _built;

    std::vector<Ref<Component>> _toStart;
    HookList _frame;
    HookList _lateFrame;

    std::vector<Ref<SceneObject>> _objectsToDestroy;
    std::vector<Ref<Component>> _componentsToDestroy;
    std::vector<std::unique_ptr<SceneObject>> _deadObjects;
    std::vector<std::unique_ptr<Component>> _deadComponents;
    std::vector<std::unique_ptr<Scene>> _deadScenes;
};

/// While one of these lives, new objects without a parent go to this scene.
class ActiveSceneScope
{
public:
    explicit ActiveSceneScope(Scene& scene);
    ~ActiveSceneScope();
    ActiveSceneScope(const ActiveSceneScope&) = delete;
    ActiveSceneScope& operator=(const ActiveSceneScope&) = delete;

private:
    Ref<Scene> _former;
};

} // namespace engine
