#pragma once

#include "engine/object/Transform.h"

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace engine
{

class Scene;

/// A thing in a scene: a name, a place, children, and the components that make it do something.
class SceneObject final : public Object
{
public:
    /// A new object under `parent`, or at the root of the active scene. Its created hooks run as components are added,
    /// unless a BuildScope is open. Pass a transform of another class for an object of the user interface.
    static SceneObject& Create(std::string name, SceneObject* parent = nullptr,
                               std::unique_ptr<Transform> transform = nullptr);
    ~SceneObject() override;

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    /// 0 to 31; cameras and ray casts choose by it. An object without one of its own lies on that of its parent.
    int Layer() const;
    void SetLayer(int layer) { _layer = layer; }
    std::optional<int> OwnLayer() const { return _layer; }

    /// The object's own switch, and whether it and all its ancestors are on.
    bool ActiveSelf() const { return _activeSelf; }
    bool ActiveInHierarchy() const { return _active; }
    /// Created, enabled and disabled hooks run inside this call, after the flags of the whole subtree have changed.
    void SetActive(bool active);

    Transform& GetTransform() const { return *_transform; }
    Scene* GetScene() const;

    SceneObject* Parent() const { return _parent; }
    std::size_t ChildCount() const { return _children.size(); }
    SceneObject& Child(std::size_t index) const { return *_children[index]; }
    std::span<const std::unique_ptr<SceneObject>> Children() const { return _children; }
    SceneObject* FirstChild() const { return _children.empty() ? nullptr : _children.front().get(); }
    /// The child with this name, or the one that a path such as "Bar/Fill" leads to; null when there is none.
    SceneObject* FindChild(std::string_view path) const;

    /// Moves the object under another one, or with null to the root of its scene. An object that was kept across scene
    /// changes takes what is moved under it along, and one that is being destroyed destroys it.
    void SetParent(SceneObject* parent, bool keepWorldPlacement = true);
    /// Its place among its siblings: first is drawn and found first.
    std::size_t SiblingIndex() const;
    void SetSiblingIndex(std::size_t index);
    void MoveToLast() { SetSiblingIndex(SIZE_MAX); }
    /// True when `other` is this object or lies above it.
    bool IsWithin(const SceneObject& other) const;

    /// Adds a component; its created and enabled hooks run inside this call when the object is active.
    template <class T>
    T& AddComponent()
    {
        return static_cast<T&>(AddComponent(std::make_unique<T>()));
    }
    Component& AddComponent(std::unique_ptr<Component> component);

    /// All components in the order of adding; the first is always the transform.
    std::span<const std::unique_ptr<Component>> Components() const { return _components; }

    // Look-ups take a class or an interface. None of them finds what is destroyed.

    template <class T>
    T* GetComponent() const
    {
        for (const auto& component : _components)
            if (component->IsAlive())
                if (T* found = As<T>(*component))
                    return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetComponents() const
    {
        std::vector<T*> found;
        Collect(found);
        return found;
    }
    template <class T>
    T& GetOrAddComponent()
    {
        T* found = GetComponent<T>();
        return found ? *found : AddComponent<T>();
    }
    /// The nearest one on the ancestors, inactive ones too, beginning with this object unless told otherwise.
    template <class T>
    T* GetComponentInParents(bool withSelf = true) const
    {
        for (const SceneObject* at = withSelf ? this : _parent; at; at = at->_parent)
            if (T* found = at->GetComponent<T>())
                return found;
        return nullptr;
    }
    /// Depth first, parent first.
    template <class T>
    T* GetComponentInChildren(bool withInactive = false) const
    {
        if (!withInactive && !_active)
            return nullptr;
        if (T* found = GetComponent<T>())
            return found;
        for (const auto& child : _children)
            if (T* found = child->GetComponentInChildren<T>(withInactive))
                return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetComponentsInChildren(bool withInactive = false) const
    {
        std::vector<T*> found;
        CollectBelow(found, withInactive);
        return found;
    }

    static void Describe(TypeDescription<SceneObject>& type);

private:
    friend class BuildScope;
    friend class Component;
    friend class Scene;
    friend class Scenes;
    friend class Transform;
    friend void Destroy(SceneObject*);

    SceneObject(std::string name, std::unique_ptr<Transform> transform);

    template <class T>
    static T* As(Component& component)
    {
        if constexpr (std::is_same_v<T, Component>)
            return &component;
        else
            return dynamic_cast<T*>(&component);
    }
    template <class T>
    void Collect(std::vector<T*>& found) const
    {
        for (const auto& component : _components)
            if (component->IsAlive())
                if (T* match = As<T>(*component))
                    found.push_back(match);
    }
    template <class T>
    void CollectBelow(std::vector<T*>& found, bool withInactive) const
    {
        if (!withInactive && !_active)
            return;
        Collect(found);
        for (const auto& child : _children)
            child->CollectBelow(found, withInactive);
    }

    std::vector<std::unique_ptr<SceneObject>>& Siblings() const;
    std::unique_ptr<SceneObject> Detach();
    void ReplaceTransform(std::unique_ptr<Transform> transform);
    void TellParentChanged();
    void Die() { EndLife(); }

    std::string _name;
    std::optional<int> _layer;
    bool _activeSelf = true;
    bool _active = false;
    /// Still being built, or being destroyed: inactive whatever the switches say.
    bool _held = false;
    bool _destroyQueued = false;
    bool _ending = false;
    Scene* _scene = nullptr; // Set in root objects only.
    SceneObject* _parent = nullptr;
    Transform* _transform = nullptr;
    std::vector<std::unique_ptr<Component>> _components;
    std::vector<std::unique_ptr<SceneObject>> _children;
};

/// While one of these lives, nothing that is made runs a hook. When the outermost ends, the new objects become active:
/// first all flags change, then all created hooks run, then all enabled hooks. Scenes and templates are built in one.
/// Left by an exception, it takes away what was made in it: nothing half-built comes to life.
class BuildScope
{
public:
    BuildScope();
    ~BuildScope();
    BuildScope(const BuildScope&) = delete;
    BuildScope& operator=(const BuildScope&) = delete;

private:
    int _exceptions;
    std::size_t _builtBefore;
};

/// Destroys at the end of the frame; until then the object answers. Twice is harmless.
void Destroy(SceneObject* object);
void Destroy(Component* component);
/// Destroys before the call returns: hooks run, references read as none. The memory stays until the end of the frame,
/// so that an object may do this to itself.
void DestroyNow(SceneObject* object);
void DestroyNow(Component* component);

} // namespace engine
