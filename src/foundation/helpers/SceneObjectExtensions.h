#pragma once

#include "engine/object/SceneObject.h"

namespace vexa
{

// Short forms for components that look around themselves. T may be an interface.

/// The nearest T on the component's object or above it, or null.
template <class T>
T* GetComponentInParents(const engine::Component& component)
{
    return component.GetSceneObject().GetComponentInParents<T>();
}
template <class T>
T* GetComponentInParents(const engine::SceneObject& object)
{
    return object.GetComponentInParents<T>();
}

/// The nearest T above the component's object, or null.
template <class T>
T* GetComponentInParentsExclusive(const engine::Component& component)
{
    return component.GetSceneObject().GetComponentInParents<T>(false);
}

template <class T>
T& GetOrAddComponent(const engine::Component& component)
{
    return component.GetSceneObject().GetOrAddComponent<T>();
}

} // namespace vexa
