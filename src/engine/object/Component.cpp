/*
 * Gives a component its switch, its routines and its way to the object it sits on. Scenes does the
 * telling when the switch changes what the component hears, and Routines runs what it starts,
 * filed under the component's address so that StopRoutines can find it.
 */
#include "engine/object/Component.h"

#include "engine/base/Log.h"
#include "engine/object/Scene.h"

namespace engine
{

Component::~Component() = default;

Transform& Component::GetTransform() const
{
    return _sceneObject->GetTransform();
}

const std::string& Component::Name() const
{
    return _sceneObject->Name();
}

void Component::SetEnabled(bool enabled)
{
    if (_enabled == enabled)
        return;
    // Set before the check below, because IsActiveAndEnabled reads it. On an inactive object the
    // answer stays false, so nothing is told.
    _enabled = enabled;
    // Before and inside the created hook the switch only says what comes after it.
    if (!_created || _inCreated || _hearsEnabled == IsActiveAndEnabled())
        return;
    if (enabled)
        Scenes::Get().Hear(*this);
    else
        Scenes::Get().Unhear(*this);
}

bool Component::IsActiveAndEnabled() const
{
    return _enabled && !_destroying && IsAlive() && _sceneObject && _sceneObject->ActiveInHierarchy();
}

RoutineHandle Component::StartRoutine(Routine routine)
{
    if (!_sceneObject || !_sceneObject->ActiveInHierarchy())
    {
        LogWarning("A routine of {} does not start: its object is not active",
                   _sceneObject ? Name() : std::string("a component"));
        // The caller gets a run without any frames instead of null, so the handle can be used as
        // usual.
        return std::make_shared<RoutineRun>(Routine());
    }
    // Set before Start, whose first step may already call StopRoutines.
    _hasRoutines = true;
    return Routines::Get().Start(GetLife(), this, Name(), std::move(routine));
}

void Component::StopRoutines()
{
    if (_hasRoutines)
        Routines::Get().StopAll(this);
    _hasRoutines = false;
}

// Only what overrides a per-frame hook is called every frame: the first call finds out.

void Component::OnFrame()
{
    _wantsFrame = false;
    Scenes& scenes = Scenes::Get();
    scenes.Leave(scenes._frame, *this, &Component::_frameIndex);
}

void Component::OnLateFrame()
{
    _wantsLateFrame = false;
    Scenes& scenes = Scenes::Get();
    scenes.Leave(scenes._lateFrame, *this, &Component::_lateFrameIndex);
}

std::string Component::Where(const char* hook) const
{
    return fmt::format("{} of {}", hook, _sceneObject ? _sceneObject->Name() : std::string("a component"));
}

} // namespace engine
