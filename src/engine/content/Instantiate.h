#pragma once

#include "engine/object/SceneObject.h"

#include <optional>

namespace engine
{

/// Where a copy goes. Without position or rotation it keeps the original's local placement.
struct Placement
{
    /// In the world.
    std::optional<glm::vec3> Position;
    std::optional<glm::quat> Rotation;
    /// The copy's own switch is off, whatever the original says.
    bool Inactive = false;
};

/// A live copy of a template or of an object in a scene, with everything below it, under `parent` or at the root of the
/// active scene. References to things inside the original point into the copy, and its described fields are its own.
/// Created and enabled hooks run inside the call: `Instantiate(*Hexagon, &map, {.Position = at})`.
SceneObject& Instantiate(const SceneObject& original, SceneObject* parent = nullptr, const Placement& placement = {});

/// Copies the component's whole object and gives the component's copy.
Component& InstantiateComponent(const Component& original, SceneObject* parent, const Placement& placement);

template <class T>
requires std::derived_from<T, Component> T& Instantiate(const T& original, SceneObject* parent = nullptr,
                                                        const Placement& placement = {})
{
    return static_cast<T&>(InstantiateComponent(original, parent, placement));
}

} // namespace engine
