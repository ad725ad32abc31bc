#pragma once

#include "engine/base/Ref.h"
#include "engine/object/Routine.h"

#include <string>

namespace engine
{

class SceneObject;
class Transform;

/// A piece of behaviour on a scene object. Derive, override the hooks you need (they are private here: call the base
/// class between, never this one), describe the designer's fields, and let content or `AddComponent` make it.
/// The constructor runs before the component knows its object; start from OnCreated.
class Component : public Object
{
public:
    ~Component() override;

    /// The object that this component is on. Not in the constructor.
    SceneObject& GetSceneObject() const { return *_sceneObject; }
    Transform& GetTransform() const;
    const std::string& Name() const;

    /// The component's own switch.
    bool Enabled() const { return _enabled; }
    void SetEnabled(bool enabled);
    /// Enabled, and on an object that is active together with all its ancestors.
    bool IsActiveAndEnabled() const;

    /// Starts a routine that ends with this component, or when its object is deactivated. The first step runs inside
    /// this call. On an object that is not active it ends before it begins.
    RoutineHandle StartRoutine(Routine routine);
    void StopRoutines();

protected:
    Component() = default;

private:
    friend class SceneObject;
    friend class Transform;
    friend class Scenes;
    friend void Destroy(Component*);

    // The hooks, in the order of a life.

    /// Once, when the object is first active. All objects, fields and references of its scene or template exist.
    virtual void OnCreated() {}
    virtual void OnEnabled() {}
    /// Once, before the first frame hook, never inside the call that made the component.
    virtual void OnStarted() {}
    virtual void OnFrame();
    /// After routines, tweens and animators have moved things.
    virtual void OnLateFrame();
    virtual void OnDisabled() {}
    /// Only if OnCreated ran.
    virtual void OnDestroyed() {}

    /// The object, or one above it, got another parent.
    virtual void OnParentChanged() {}
    virtual void OnApplicationPause(bool paused) {}
    virtual void OnApplicationQuit() {}

    std::string Where(const char* hook) const;
    void Die() { EndLife(); }

    SceneObject* _sceneObject = nullptr;
    std::int32_t _frameIndex = -1;
    std::int32_t _lateFrameIndex = -1;
    bool _enabled = true;
    bool _created = false;
    bool _inCreated = false;
    bool _hearsEnabled = false;
    bool _startQueued = false;
    bool _started = false;
    bool _destroyQueued = false;
    bool _destroying = false;
    bool _toldDestroyed = false;
    bool _wantsFrame = true;
    bool _wantsLateFrame = true;
    bool _hasRoutines = false;
};

} // namespace engine
