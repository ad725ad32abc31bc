/*
 * Keeps the loaded scenes and carries their objects and components through loading, activation,
 * start, frame hooks and destruction. Loads and unloads wait in one queue and end in order; a
 * built scene's operation counts as done only after RunStarted has run. Activation goes through
 * UpdateActive, which changes flags first and then calls hooks, so a hook sees the final state of
 * the whole tree. Destruction has two stages: End tells components and makes references read as
 * none, while the memory waits in the dead lists until FreeDead. This lets raw pointers held by a
 * running walk outlive what its hooks destroy.
 */
#include "engine/object/Scene.h"

#include "engine/base/Context.h"
#include "engine/base/Log.h"

#include <algorithm>
#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace engine
{

namespace
{

/// Steps in which a scene is read that can be built in the same frame.
constexpr int LightScene = 2;

} // namespace

// Neither of these two scenes is in _scenes, so Find, Loaded and UnloadNow do not see them.
Scenes::Scenes() : _kept(std::make_unique<Scene>("Kept")), _templates(std::make_unique<Scene>("Templates"))
{
    // UpdateActive takes a root's state from its scene, so nothing below a template root becomes
    // active.
    _templates->_asleep = true;
}

Scenes::~Scenes()
{
    DestroyAll();
    FreeDead();
}

Scenes& Scenes::Get()
{
    return Context::Get<Scenes>();
}

// --- Which scenes there are ---

std::vector<Scene*> Scenes::Loaded() const
{
    std::vector<Scene*> loaded;
    for (const auto& scene : _scenes)
        loaded.push_back(scene.get());
    return loaded;
}

// The kept scene is included, the templates are not.
std::vector<Scene*> Scenes::Everywhere() const
{
    std::vector<Scene*> all = Loaded();
    all.push_back(_kept.get());
    return all;
}

// Names need not be unique: of two scenes with the same name, the one loaded first is found.
Scene* Scenes::Find(const std::string& name) const
{
    const auto at = std::ranges::find(_scenes, name, [](const auto& scene) { return scene->Name(); });
    return at == _scenes.end() ? nullptr : at->get();
}

// With no active scene, the one loaded last takes over; with no scene at all, an unnamed one is
// made, so the caller can rely on a result.
Scene& Scenes::Active()
{
    if (!_active)
    {
        if (_scenes.empty())
            _scenes.push_back(std::make_unique<Scene>(""));
        _active = _scenes.back().get();
    }
    return *_active;
}

void Scenes::MoveToScene(SceneObject& root, Scene& scene)
{
    if (root._parent)
        throw std::logic_error("Only a root object can be moved to another scene");
    if (root._ending)
        return;
    // A scene that has ended can still be referred to until it is freed, but it takes no new
    // objects, so the root is destroyed instead.
    if (!scene.IsAlive())
        return DestroyNow(&root);
    std::unique_ptr<SceneObject> self = root.Detach();
    root._scene = &scene;
    scene._roots.push_back(std::move(self));
}

void Scenes::KeepAcrossScenes(SceneObject& root)
{
    if (root._scene != _kept.get())
        MoveToScene(root, *_kept);
}

// --- Loading and unloading ---

SceneOperationHandle Scenes::Load(const std::string& name, LoadMode mode)
{
    auto operation = std::make_shared<SceneOperation>();
    operation->_name = name;
    operation->_alone = mode == LoadMode::Alone;
    // Nothing is read here; the work begins when RunOperations or LoadNow reaches this entry.
    _operations.push_back(operation);
    return operation;
}

SceneOperationHandle Scenes::Unload(Scene* scene)
{
    auto operation = std::make_shared<SceneOperation>();
    operation->_unload = true;
    operation->_scene = scene;
    operation->_name = scene ? scene->Name() : "";
    _operations.push_back(operation);
    return operation;
}

SceneOperationHandle Scenes::Unload(const std::string& name)
{
    // Found when its turn comes: the scene may still be loading.
    auto operation = Unload(static_cast<Scene*>(nullptr));
    operation->_name = name;
    operation->_byName = true;
    return operation;
}

// Runs everything queued earlier to its end first, so the order of requests holds even for a load
// that cannot wait. A hook may call this again and empty the queue, which is why the loop also
// ends on an empty list.
Scene* Scenes::LoadNow(const std::string& name, LoadMode mode)
{
    const SceneOperationHandle operation = Load(name, mode);
    while (!_operations.empty())
    {
        const SceneOperationHandle next = _operations.front();
        _operations.pop_front();
        RunOperation(next, true);
        if (next == operation)
            break;
    }
    return operation->LoadedScene();
}

void Scenes::RunOperations()
{
    while (!_operations.empty())
    {
        // Out of the list while it runs: one of its hooks may load something at once, which ends all that wait.
        const SceneOperationHandle next = _operations.front();
        _operations.pop_front();
        if (!RunOperation(next, false))
        {
            // An unfinished load goes back to the front, so later operations cannot overtake it;
            // an unload queued behind it waits until the scene exists.
            _operations.push_front(next);
            break;
        }
    }
}

/// True when the operation has ended, well or not.
bool Scenes::RunOperation(const SceneOperationHandle& handle, bool atOnce)
{
    SceneOperation& operation = *handle;
    if (operation._done)
        return true;
    if (operation._unload)
    {
        // A scene given by reference may have ended since the request; like a name that is not
        // found, it makes the operation fail, yet it still counts as done.
        Scene* scene = operation._byName ? Find(operation._name) : operation._scene.Get();
        operation._scene = nullptr;
        if (scene)
            UnloadNow(*scene);
        else
            operation._failed = true;
        operation._progress = 1;
        operation._done = true;
        return true;
    }

    bool ready = false;
    const bool worked = Guard([&] { return "Loading scene " + operation._name; },
                              [&]
                              {
                                  if (!_source || !_source->Has(operation._name))
                                      throw std::runtime_error("there is no such scene");
                                  float prepared = 0;
                                  int steps = 0;
                                  // The multiplication binds before the shift, so each priority
                                  // level allows four times the steps of the one below: value 0
                                  // gives 1 step a frame, 1 gives 4, 2 gives 16. With atOnce there
                                  // is no limit.
                                  for (const int most = 1 << 2 * static_cast<int>(_loadPriority);
                                       prepared < 1 && (atOnce || steps < most); ++steps)
                                      prepared = _source->Prepare(operation._name);
                                  // Reading fills only the first nine tenths: half prepared shows
                                  // as 0.45. RunStarted sets the rest.
                                  operation._progress = std::clamp(prepared, 0.0f, 1.0f) * 0.9f;
                                  // Reading and building a large scene would make one long frame.
                                  ready = prepared >= 1 && (atOnce || steps <= LightScene);
                                  // If the last part took more than LightScene steps, building
                                  // waits for the next frame. With 4 steps allowed and the end
                                  // reached in the third, nothing is built now; the next call asks
                                  // Prepare again, and if that reports 1 at once, steps is 1 and
                                  // the scene is built.
                                  if (ready)
                                  {
                                      operation._scene = &Build(operation._name, operation._alone);
                                      // Not done yet: whoever waits for the operation goes on only
                                      // after the scene's started hooks have run.
                                      _awaitingStart.push_back(handle);
                                  }
                              });
    if (!worked)
    {
        operation._failed = true;
        operation._done = true;
    }
    return ready || !worked;
}

// Makes the scene active while the source fills it, then gives that place back to the former one
// if it is still alive. A failed build removes the new scene and leaves the old ones loaded, even
// when the load was to be alone.
Scene& Scenes::Build(const std::string& name, bool alone)
{
    _scenes.push_back(std::make_unique<Scene>(name));
    Scene& scene = *_scenes.back();
    // A reference, not a pointer: UnloadAllBut may end this scene, and then the new one stays
    // active.
    const Ref<Scene> formerlyActive = _active;
    _active = &scene;
    std::exception_ptr failure;
    {
        BuildScope scope;
        try
        {
            _source->Build(name, scene);
        }
        catch (...)
        {
            failure = std::current_exception();
            // Nothing of it has run a hook yet, and nothing will.
            for (const auto& root : scene._roots)
                root->_activeSelf = false;
        }
        // Only now, when it is certain that there is another scene to go to.
        if (alone && !failure)
            UnloadAllBut(scene);
        // What its hooks make goes where the game said, not into every scene that loads.
        if (formerlyActive)
            _active = formerlyActive.Get();
    }
    // Done after the build scope has closed, so the unloading does not run in the middle of a
    // build. The exception then reaches the guard in RunOperation, which marks the load as failed.
    if (failure)
    {
        UnloadNow(scene);
        std::rethrow_exception(failure);
    }
    return scene;
}

void Scenes::UnloadAllBut(const Scene& scene)
{
    // The new scene is built but sleeps. What the old ones' hooks make comes to life as always.
    const int building = std::exchange(_building, 0);
    auto built = std::exchange(_built, {});
    // Walks a copy, because UnloadNow takes scenes out of _scenes. A scene that a hook makes
    // meanwhile is not in the copy and stays.
    for (Scene* other : Loaded())
        if (other != &scene)
            UnloadNow(*other);
    _built = std::move(built);
    _building = building;
}

// Ends a scene at once but leaves its memory to FreeDead. A scene that is not in the list, such as
// one already being unloaded, is ignored.
void Scenes::UnloadNow(Scene& scene)
{
    const auto at = std::ranges::find(_scenes, &scene, [](const auto& each) { return each.get(); });
    if (at == _scenes.end())
        return;
    // Out of the list first: what its hooks make belongs to another scene.
    _deadScenes.push_back(std::move(*at));
    _scenes.erase(at);
    if (_active == &scene)
        _active = nullptr;

    std::vector<Component*> components;
    std::vector<SceneObject*> roots;
    for (const auto& root : scene._roots)
    {
        // Being held makes UpdateActive turn the root and everything below it off, whatever the
        // objects' own flags say.
        root->_held = true;
        roots.push_back(root.get());
        root->CollectBelow(components, true);
    }
    // All are marked before the first hook, so a hook that destroys one of these objects returns
    // early from DestroyObjectNow.
    for (Component* component : components)
        component->_sceneObject->_ending = true;
    UpdateActive(roots);
    End(components);
    scene.Die();
}

ActiveSceneScope::ActiveSceneScope(Scene& scene) : _former(std::exchange(Scenes::Get()._active, &scene)) {}

// If the former scene has ended in the meantime, this leaves none active, and Active() chooses
// again.
ActiveSceneScope::~ActiveSceneScope()
{
    Scenes::Get()._active = _former.Get();
}

// --- Becoming active and inactive ---

void Scenes::UpdateActive(std::span<SceneObject* const> roots)
{
    // The flags of all of them change before the first hook runs.
    std::vector<Component*> on;
    std::vector<Component*> off;
    // Collects what must change without calling any hook. A root is examined even if its state
    // stays the same, since its components may be new or newly enabled; below it, only changed
    // branches are followed, because an unchanged parent cannot change its children.
    const auto visit = [&](auto& self, SceneObject& object, bool isRoot) -> void
    {
        const bool above = object._parent ? object._parent->_active : !object._scene->_asleep;
        const bool active = object._activeSelf && !object._held && !_destroyingAll && above;
        const bool changed = active != object._active;
        if (!changed && !isRoot)
            return;
        object._active = active;
        for (const auto& component : object._components)
        {
            // A disabled component on an active object is still created; only the enabled hook
            // waits for it to be enabled.
            if (active && (!component->_created || (component->_enabled && !component->_hearsEnabled)))
                on.push_back(component.get());
            else if (!active && (component->_hearsEnabled || component->_hasRoutines))
                off.push_back(component.get());
        }
        if (changed)
            for (const auto& child : object._children)
                self(self, *child, false);
    };
    for (SceneObject* root : roots)
        visit(visit, *root, true);

    // Each is asked again when its turn comes: an earlier hook may have changed its mind.
    for (Component* component : off)
        if (!component->_sceneObject->_active)
        {
            if (component->_hearsEnabled)
                Unhear(*component);
            // Routines stop with the object even if the component was disabled and so had no
            // disabled hook to hear.
            component->StopRoutines();
        }
    // All are created before the first is enabled, so an enabled hook can rely on the others
    // having had their OnCreated.
    for (Component* component : on)
        if (component->IsAlive() && component->_sceneObject->_active && !component->_created)
            Create(*component);
    for (Component* component : on)
        if (component->IsAlive() && component->IsActiveAndEnabled() && !component->_hearsEnabled)
            Hear(*component);
}

void Scenes::Create(Component& component)
{
    // Set before the hook, so that an activation caused by the hook itself does not create the
    // component twice.
    component._created = component._inCreated = true;
    Guard([&] { return component.Where("OnCreated"); }, [&] { component.OnCreated(); });
    component._inCreated = false;
}

void Scenes::Awaken(Component& component)
{
    Create(component);
    // Asked after creation, because OnCreated may have disabled the component or already caused it
    // to be enabled.
    if (component.IsActiveAndEnabled() && !component._hearsEnabled)
        Hear(component);
}

void Scenes::Hear(Component& component)
{
    // The flag and the lists are settled before OnEnabled runs, so a hook that disables its own
    // component finds a complete state to undo.
    component._hearsEnabled = true;
    if (component._started)
    {
        if (component._wantsFrame)
            Join(_frame, component, &Component::_frameIndex);
        if (component._wantsLateFrame)
            Join(_lateFrame, component, &Component::_lateFrameIndex);
    }
    else if (!component._startQueued)
    {
        // Keeps a component from being queued twice when it is disabled and enabled again before
        // its start.
        component._startQueued = true;
        _toStart.emplace_back(&component);
    }
    Guard([&] { return component.Where("OnEnabled"); }, [&] { component.OnEnabled(); });
}

void Scenes::Unhear(Component& component)
{
    // Cleared first, so that a nested request from OnDisabled does not tell the component again.
    component._hearsEnabled = false;
    Leave(_frame, component, &Component::_frameIndex);
    Leave(_lateFrame, component, &Component::_lateFrameIndex);
    Guard([&] { return component.Where("OnDisabled"); }, [&] { component.OnDisabled(); });
}

// --- The steps of a frame ---

void Scenes::RunStarted()
{
    // Grows while it is walked: what a started hook makes is started too.
    for (std::size_t i = 0; i < _toStart.size(); ++i)
    {
        Component* component = _toStart[i].Get();
        if (!component)
            continue;
        // Cleared even if the component is skipped below: one that was disabled before its start
        // can be queued again by Hear when it is next enabled.
        component->_startQueued = false;
        if (component->_started || !component->_hearsEnabled)
            continue;
        component->_started = true;
        Guard([&] { return component->Where("OnStarted"); }, [&] { component->OnStarted(); });
        // OnStarted may have disabled the component; then it joins no list until Hear adds it.
        if (component->_hearsEnabled)
        {
            Join(_frame, *component, &Component::_frameIndex);
            Join(_lateFrame, *component, &Component::_lateFrameIndex);
        }
    }
    _toStart.clear();

    for (const SceneOperationHandle& operation : _awaitingStart)
    {
        operation->_progress = 1;
        operation->_done = true;
    }
    _awaitingStart.clear();
}

// A negative index means that the component is not in the list, so joining twice does nothing.
void Scenes::Join(HookList& list, Component& component, std::int32_t Component::*index)
{
    if (component.*index >= 0)
        return;
    component.*index = static_cast<std::int32_t>(list.Listeners.size());
    list.Listeners.push_back(&component);
}

void Scenes::Leave(HookList& list, Component& component, std::int32_t Component::*index)
{
    if (component.*index < 0)
        return;
    // Leaves a hole instead of erasing, so positions stay valid for a walk in progress and for the
    // other listeners' indices. Walk closes the holes later.
    list.Listeners[static_cast<std::size_t>(component.*index)] = nullptr;
    component.*index = -1;
    ++list.Holes;
}

template <class Call>
void Scenes::Walk(HookList& list, std::int32_t Component::*index, Call call)
{
    // The count is fixed beforehand: a component that joins during the walk is first called in the
    // next one. Access goes by index because joining may move the vector's storage.
    const std::size_t count = list.Listeners.size();
    for (std::size_t i = 0; i < count; ++i)
        if (Component* component = list.Listeners[i])
            call(*component);

    if (list.Holes == 0)
        return;
    // Closes the holes in order and renews the stored indices: from A, null, C, the entry C moves
    // from 2 to 1 and the size becomes 2.
    std::size_t kept = 0;
    for (Component* component : list.Listeners)
        if (component)
        {
            component->*index = static_cast<std::int32_t>(kept);
            list.Listeners[kept++] = component;
        }
    list.Listeners.resize(kept);
    list.Holes = 0;
}

void Scenes::RunFrameHooks()
{
    // Each call has its own guard, so an exception in one component does not keep the rest from
    // their frame.
    Walk(_frame, &Component::_frameIndex,
         [](Component& component) { Guard([&] { return component.Where("OnFrame"); }, [&] { component.OnFrame(); }); });
}

void Scenes::RunLateFrameHooks()
{
    Walk(_lateFrame, &Component::_lateFrameIndex,
         [](Component& component)
         { Guard([&] { return component.Where("OnLateFrame"); }, [&] { component.OnLateFrame(); }); });
}

void Scenes::TellPause(bool paused)
{
    // Inactive components are told too, if they were ever created. Life is asked anew for each,
    // since an earlier hook may have destroyed it.
    for (Component* component : FindAll<Component>(true))
        if (component->_created && component->IsAlive())
            Guard([&] { return component->Where("OnApplicationPause"); },
                  [&] { component->OnApplicationPause(paused); });
}

void Scenes::TellQuit()
{
    for (Component* component : FindAll<Component>(true))
        if (component->_created && component->IsAlive())
            Guard([&] { return component->Where("OnApplicationQuit"); }, [&] { component->OnApplicationQuit(); });
}

// --- Destruction ---

/// Ends the life of components and their objects: all are disabled, then all are told, then all references to them
/// read as none.
void Scenes::End(std::span<Component* const> components)
{
    for (Component* component : components)
    {
        if (component->_hearsEnabled)
            Unhear(*component);
        component->StopRoutines();
    }
    for (Component* component : components)
        if (component->_created && !component->_toldDestroyed)
        {
            // Set before the hook, so a nested End cannot tell the component a second time.
            component->_toldDestroyed = true;
            Guard([&] { return component->Where("OnDestroyed"); }, [&] { component->OnDestroyed(); });
        }
    for (Component* component : components)
    {
        // Only after all have been told, so that destroyed hooks can still reach each other
        // through references.
        component->Die();
        // What the last hook began.
        component->StopRoutines();
        // When a single component is destroyed, its object is not ending and lives on.
        if (component->_sceneObject->_ending)
            component->_sceneObject->Die();
    }
}

void Scenes::DestroyObjectNow(SceneObject& object)
{
    if (object._ending)
        return;
    std::vector<Component*> components = object.GetComponentsInChildren<Component>(true);
    for (Component* component : components)
        component->_sceneObject->_ending = true;
    object._held = true;
    SceneObject* const roots[] = {&object};
    UpdateActive(roots);
    End(components);
    // Detached last, so the object keeps its place in the tree while its hooks run. It is not
    // freed here, as one of its own methods may be further up the call stack.
    _deadObjects.push_back(object.Detach());
}

void Scenes::DestroyComponentNow(Component& component)
{
    SceneObject& object = *component._sceneObject;
    if (&component == object._transform)
        throw std::logic_error("A transform lives as long as its object");
    if (std::exchange(component._destroying, true))
        return;
    Component* const components[] = {&component};
    End(components);
    // Looked up only after End, because the hooks may have added or removed components and moved
    // the positions.
    const auto at = std::ranges::find(object._components, &component, [](const auto& each) { return each.get(); });
    _deadComponents.push_back(std::move(*at));
    object._components.erase(at);
}

void Scenes::DestroyQueued()
{
    EndQueued();
    FreeDead();
}

void Scenes::EndQueued()
{
    // A destroyed hook may ask for more.
    while (!_objectsToDestroy.empty() || !_componentsToDestroy.empty())
    {
        // Each list is taken out whole before it is walked, so requests made by hooks go into a
        // fresh list and are handled in the next round.
        for (const Ref<Component>& component : std::exchange(_componentsToDestroy, {}))
            DestroyNow(component.Get());
        for (const Ref<SceneObject>& object : std::exchange(_objectsToDestroy, {}))
            DestroyNow(object.Get());
    }
}

void Scenes::FreeDead()
{
    [[maybe_unused]] const bool sceneEnds = !_deadScenes.empty();
    // A destructor may destroy others at once.
    while (!_deadComponents.empty() || !_deadObjects.empty() || !_deadScenes.empty())
    {
        // The list is emptied through a temporary, so a destructor can add to the member without
        // disturbing the one being cleared.
        std::exchange(_deadComponents, {}).clear();
        std::exchange(_deadObjects, {}).clear();
        std::exchange(_deadScenes, {}).clear();
    }
    // What a screen's change leaves free lies between what stays, and the system would never get it back.
#ifdef __GLIBC__
    if (sceneEnds)
        malloc_trim(0);
#endif
}

void Scenes::DestroyAll()
{
    // While this is set, UpdateActive lets nothing become active, so objects made by the last
    // hooks do not wake.
    if (std::exchange(_destroyingAll, true))
        return;
    // A root whose destruction is already under way further up the call stack is still in the
    // list; without this test the loop would choose it forever.
    const auto ends = [](const auto& root) { return root->_ending; };
    for (bool more = true; more;)
    {
        // Again after each kept object: its hooks may have made something.
        while (!_scenes.empty())
            UnloadNow(*_scenes.back());
        // Kept objects go in reverse order, the last one first, after all the ordinary scenes.
        const auto last = std::find_if_not(_kept->_roots.rbegin(), _kept->_roots.rend(), ends);
        more = last != _kept->_roots.rend();
        if (more)
            DestroyObjectNow(**last);
    }
    EndQueued();
    // Operations still queued end as failed, so nobody goes on waiting for them.
    for (const SceneOperationHandle& operation : std::exchange(_operations, {}))
        operation->_failed = operation->_done = true;
    _destroyingAll = false;
}

} // namespace engine
