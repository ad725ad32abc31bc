/*
 * Keeps idle copies of a template in a vector used as a stack. Initialize comes first; taking out
 * and recycling throw without it. Each TakeOut gets a copy from GetFromPool or, failing that,
 * GetNew, and passes it through HandOut, so OnTakenOut runs for old and new copies alike. Copies
 * in use are not tracked.
 */
#include "foundation/pools/PooledObjects.h"

#include <algorithm>
#include <stdexcept>

namespace vexa
{

using engine::SceneObject;

void PooledObjects::Initialize(std::string objectID, SceneObject& sceneTemplate, int count, bool instantiate,
                               SceneObject* parentTransform)
{
    if (_initialized)
        return;
    if (count < 0)
        throw std::out_of_range("A pool cannot have less than no objects");
    ObjectID = std::move(objectID);
    _template = &sceneTemplate;
    ParentTransform = parentTransform;
    _objectPool.reserve(static_cast<std::size_t>(count));
    for (int i = 0; instantiate && i < count; ++i)
        _objectPool.push_back(&GetNew(parentTransform));
    // Set last, so a pool whose filling threw does not pass for initialized.
    _initialized = true;
}

void PooledObjects::CheckInitialized() const
{
    if (!_initialized)
        throw std::logic_error("Pool not initialized!");
}

SceneObject& PooledObjects::GetNew(SceneObject* parent, const engine::Placement& placement)
{
    SceneObject& made = engine::Instantiate(*_template, parent, placement);
    OnCreated(made);
    return made;
}

SceneObject* PooledObjects::GetFromPool()
{
    CheckInitialized();
    SceneObject* idle = nullptr;
    // Goes on past references that read as none, dropping them, until a living copy turns up or
    // the pool is empty.
    while (!idle && !_objectPool.empty())
    {
        // One that went down with its parent or its scene reads as none.
        idle = _objectPool.back().Get();
        _objectPool.pop_back();
    }
    return idle;
}

SceneObject& PooledObjects::HandOut(SceneObject& object)
{
    OnTakenOut(object);
    return object;
}

SceneObject& PooledObjects::TakeOut()
{
    SceneObject* idle = GetFromPool();
    return HandOut(idle ? *idle : GetNew(ParentTransform.Get()));
}

SceneObject& PooledObjects::TakeOut(SceneObject* parent, bool worldPositionStays)
{
    SceneObject* idle = GetFromPool();
    // The requested parent may itself be the idle copy just taken, and an object cannot go under
    // itself.
    if (idle && idle != parent)
        idle->SetParent(parent, worldPositionStays);
    return HandOut(idle ? *idle : GetNew(parent));
}

SceneObject& PooledObjects::TakeOut(SceneObject* parent, const glm::vec3& position, const glm::quat& rotation)
{
    SceneObject* idle = GetFromPool();
    if (!idle)
        return HandOut(GetNew(parent, {.Position = position, .Rotation = rotation}));
    // The parent changes first, so that the position and rotation set next are the ones that last.
    idle->SetParent(parent, true);
    idle->GetTransform().SetPosition(position);
    idle->GetTransform().SetRotation(rotation);
    return HandOut(*idle);
}

SceneObject& PooledObjects::TakeOut(SceneObject* parent, const glm::quat& rotation)
{
    SceneObject* idle = GetFromPool();
    if (idle)
        idle->SetParent(parent, false);
    else
        idle = &GetNew(parent);
    idle->GetTransform().SetRotation(rotation);
    return HandOut(*idle);
}

void PooledObjects::Recycle(SceneObject& object)
{
    CheckInitialized();
    // A copy listed twice would be handed to two users at once. After Destroy, a returned copy is
    // left untouched.
    if (_destroyed || std::find(_objectPool.rbegin(), _objectPool.rend(), &object) != _objectPool.rend())
        return;
    if (RecycleToParentTransform)
        object.SetParent(ParentTransform.Get(), false);
    _objectPool.push_back(&object);
    OnRecycled(object);
}

void PooledObjects::Destroy()
{
    for (const auto& idle : _objectPool)
        engine::Destroy(idle.Get());
    _objectPool.clear();
    _template = nullptr;
    // From here on Recycle does nothing, so users may still give back their copies.
    _destroyed = true;
}

} // namespace vexa
