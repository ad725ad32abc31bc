#pragma once

#include "engine/object/SceneObject.h"

namespace pellmore
{

/// Every T from the topmost ancestor of the object downwards.
template <class T>
std::vector<T*> GetComponentsInHierarchy(const engine::SceneObject& object, bool includeInactive = false)
{
    const engine::SceneObject* top = &object;
    while (top->Parent())
        top = top->Parent();
    return top->GetComponentsInChildren<T>(includeInactive);
}

} // namespace pellmore
