/*
 * Makes scene objects, moves them about the tree and queues or carries out their destruction. An
 * object is owned by one list, its parent's children or its scene's roots, so a move takes it out
 * of one list and puts it into another. Changes that may switch objects on or off end in
 * Scenes::UpdateActive. While a BuildScope is open, new objects are only noted in Scenes::_built,
 * and the end of the outermost scope passes them on together.
 */
#include "engine/object/SceneObject.h"

#include "engine/base/Log.h"
#include "engine/object/Scene.h"

#include <algorithm>
#include <exception>
#include <stdexcept>

namespace engine
{

SceneObject::SceneObject(std::string name, std::unique_ptr<Transform> transform) : _name(std::move(name))
{
    _components.push_back(transform ? std::move(transform) : std::make_unique<Transform>());
    _transform = static_cast<Transform*>(_components.front().get());
    _transform->_sceneObject = this;
    // Transforms are many and have nothing to do every frame.
    _transform->_wantsFrame = _transform->_wantsLateFrame = false;
    _transform->_started = true;
}

SceneObject::~SceneObject() = default;

SceneObject& SceneObject::Create(std::string name, SceneObject* parent, std::unique_ptr<Transform> transform)
{
    Scenes& scenes = Scenes::Get();
    std::unique_ptr<SceneObject> made(new SceneObject(std::move(name), std::move(transform)));
    SceneObject& object = *made;
    object._parent = parent;
    if (parent)
        parent->_children.push_back(std::move(made));
    else
    {
        object._scene = &scenes.Active();
        object._scene->_roots.push_back(std::move(made));
    }

    // Held objects stay inactive until the outermost BuildScope ends. _built keeps Refs, so an
    // object destroyed before then reads as none and is passed over.
    if (scenes._building > 0)
    {
        object._held = true;
        scenes._built.emplace_back(&object);
    }
    else
    {
        SceneObject* const roots[] = {&object};
        scenes.UpdateActive(roots);
    }
    return object;
}

void SceneObject::SetActive(bool active)
{
    if (_activeSelf == active)
        return;
    _activeSelf = active;
    SceneObject* const roots[] = {this};
    Scenes::Get().UpdateActive(roots);
}

int SceneObject::Layer() const
{
    const SceneObject* at = this;
    while (!at->_layer && at->_parent)
        at = at->_parent;
    return at->_layer.value_or(0);
}

Scene* SceneObject::GetScene() const
{
    const SceneObject* root = this;
    while (root->_parent)
        root = root->_parent;
    return root->_scene;
}

SceneObject* SceneObject::FindChild(std::string_view path) const
{
    // For "Bar/Fill" the slash is at 3, so the child "Bar" is asked for "Fill"; without a slash,
    // name is the whole path. Only the first living child of a name is followed, even if a later
    // namesake could complete the path.
    const std::size_t slash = path.find('/');
    const std::string_view name = path.substr(0, slash);
    for (const auto& child : _children)
        if (child->_name == name && child->IsAlive())
            return slash == std::string_view::npos ? child.get() : child->FindChild(path.substr(slash + 1));
    return nullptr;
}

std::vector<std::unique_ptr<SceneObject>>& SceneObject::Siblings() const
{
    return _parent ? _parent->_children : _scene->_roots;
}

std::unique_ptr<SceneObject> SceneObject::Detach()
{
    // _parent and _scene stay as they were, so Siblings() still means the old list. A caller that
    // changes the parent has to set both before asking for the new one.
    auto& siblings = Siblings();
    const auto at = siblings.begin() + static_cast<std::ptrdiff_t>(SiblingIndex());
    std::unique_ptr<SceneObject> self = std::move(*at);
    siblings.erase(at);
    return self;
}

void SceneObject::SetParent(SceneObject* parent, bool keepWorldPlacement)
{
    // What is being destroyed stays where it is.
    if (parent == _parent || _ending)
        return;
    if (parent && parent->IsWithin(*this))
        throw std::logic_error("An object cannot be moved under itself");
    if (parent && parent->_ending)
        return DestroyNow(this);

    // World values have to be read before the move, since they depend on the old ancestors.
    const glm::vec3 position = _transform->Position();
    const glm::quat rotation = _transform->Rotation();
    const glm::vec3 scale = _transform->WorldScale();

    Scene* scene = GetScene();
    std::unique_ptr<SceneObject> self = Detach();
    _parent = parent;
    _scene = parent ? nullptr : scene;
    Siblings().push_back(std::move(self));

    _transform->OnPlaceInTreeChanged();
    if (keepWorldPlacement)
    {
        _transform->SetRotation(rotation);
        // The old world scale is divided by the new parent's: 6 under a parent of 2 gives 3. World
        // scales are lengths without a sign, so the sign comes from the local scale. Where the
        // parent's scale is 0, the local value stays.
        const glm::vec3 outer = parent ? parent->GetTransform().WorldScale() : glm::vec3(1);
        glm::vec3 local = _transform->LocalScale();
        for (int i = 0; i < 3; ++i)
            if (outer[i] != 0)
                local[i] = std::copysign(scale[i] / outer[i], local[i]);
        _transform->SetLocalScale(local);
        _transform->SetPosition(position);
    }

    SceneObject* const roots[] = {this};
    Scenes::Get().UpdateActive(roots);
    TellParentChanged();
}

void SceneObject::TellParentChanged()
{
    // The hooks run over a copied list, so they may change the tree. IsAlive is asked again
    // because an earlier hook may have destroyed a later component.
    for (Component* component : GetComponentsInChildren<Component>(true))
        if (component->IsAlive())
            Guard([&] { return component->Where("OnParentChanged"); }, [&] { component->OnParentChanged(); });
}

std::size_t SceneObject::SiblingIndex() const
{
    const auto& siblings = Siblings();
    const auto at = std::ranges::find(siblings, this, [](const auto& sibling) { return sibling.get(); });
    return static_cast<std::size_t>(at - siblings.begin());
}

void SceneObject::SetSiblingIndex(std::size_t index)
{
    if (!IsAlive())
        return;
    auto& siblings = Siblings();
    // The index counts without the object itself: in A, B, C, moving A to 1 gives B, A, C. The
    // limit is therefore taken after Detach.
    std::unique_ptr<SceneObject> self = Detach();
    index = std::min(index, siblings.size());
    siblings.insert(siblings.begin() + static_cast<std::ptrdiff_t>(index), std::move(self));
    _transform->OnPlaceInTreeChanged();
}

bool SceneObject::IsWithin(const SceneObject& other) const
{
    for (const SceneObject* at = this; at; at = at->_parent)
        if (at == &other)
            return true;
    return false;
}

Component& SceneObject::AddComponent(std::unique_ptr<Component> component)
{
    Component& added = *component;
    if (dynamic_cast<Transform*>(&added))
    {
        ReplaceTransform(std::unique_ptr<Transform>(static_cast<Transform*>(component.release())));
        return added;
    }
    added._sceneObject = this;
    _components.push_back(std::move(component));

    Scenes& scenes = Scenes::Get();
    // In a BuildScope the object is noted again, so that the scope's end also reaches a component
    // added to an object that was there before.
    if (scenes._building > 0)
        scenes._built.emplace_back(this);
    else if (_active)
        scenes.Awaken(added);
    return added;
}

void SceneObject::ReplaceTransform(std::unique_ptr<Transform> transform)
{
    transform->_sceneObject = this;
    transform->_position = _transform->_position;
    transform->_rotation = _transform->_rotation;
    transform->_scale = _transform->_scale;
    transform->_wantsFrame = transform->_wantsLateFrame = false;
    transform->_started = true;
    Component* const former[] = {_transform};
    Scenes::Get().End(former);
    Scenes::Get()._deadComponents.push_back(std::move(_components.front()));
    _transform = transform.get();
    _components.front() = std::move(transform);
    // The new transform's matrix is not worked out yet, and Invalidate stops at such a one. Unless
    // told directly, the children would keep matrices built on the old transform.
    for (const auto& child : _children)
        child->_transform->OnPlaceInTreeChanged();
    if (_active)
        Scenes::Get().Awaken(*_transform);
}

// The destructor compares the count of exceptions in flight: a scope opened while one is already
// unwinding starts at 1 and counts as left by an exception only at 2.
BuildScope::BuildScope() : _exceptions(std::uncaught_exceptions()), _builtBefore(Scenes::Get()._built.size())
{
    ++Scenes::Get()._building;
}

BuildScope::~BuildScope()
{
    Scenes& scenes = Scenes::Get();
    // Entries before _builtBefore were noted before this scope opened. An object that was finished
    // earlier may be listed for an added component, but it is not held and so stays.
    if (std::uncaught_exceptions() > _exceptions)
        for (std::size_t i = _builtBefore; i < scenes._built.size(); ++i)
            if (SceneObject* object = scenes._built[i].Get(); object && object->_held)
                DestroyNow(object);
    if (--scenes._building > 0)
        return;
    // The list is emptied first, because hooks run by UpdateActive may open scopes of their own.
    // All holds are lifted before that call.
    const std::vector<Ref<SceneObject>> built = std::exchange(scenes._built, {});
    std::vector<SceneObject*> roots;
    for (const auto& object : built)
        if (object)
        {
            object->_held = false;
            roots.push_back(object.Get());
        }
    scenes.UpdateActive(roots);
}

void Destroy(SceneObject* object)
{
    if (!object || object->_destroyQueued || !object->IsAlive())
        return;
    object->_destroyQueued = true;
    Scenes::Get()._objectsToDestroy.emplace_back(object);
}

void Destroy(Component* component)
{
    if (!component || component->_destroyQueued || !component->IsAlive())
        return;
    if (component == &component->GetTransform())
        throw std::logic_error("A transform lives as long as its object");
    component->_destroyQueued = true;
    Scenes::Get()._componentsToDestroy.emplace_back(component);
}

void DestroyNow(SceneObject* object)
{
    if (object && object->IsAlive())
        Scenes::Get().DestroyObjectNow(*object);
}

void DestroyNow(Component* component)
{
    if (component && component->IsAlive())
        Scenes::Get().DestroyComponentNow(*component);
}

} // namespace engine
