#pragma once

#include "engine/content/Instantiate.h"

namespace vexa
{

/// Idle copies of one template, handed out again and again instead of being made and destroyed. The one that came back
/// last goes out first; when none is left, a new copy is made.
class PooledObjects : public engine::Object
{
public:
    std::string ObjectID;
    /// Where copies are made when nobody says where.
    engine::Ref<engine::SceneObject> ParentTransform;
    /// Copies that come back are put under `ParentTransform` again.
    bool RecycleToParentTransform = false;

    /// Only the first call counts. `instantiate` makes `count` copies at once.
    void Initialize(std::string objectID, engine::SceneObject& sceneTemplate, int count, bool instantiate,
                    engine::SceneObject* parentTransform = nullptr);

    engine::SceneObject& TakeOut();
    /// `worldPositionStays` is for a copy that was idle; a new one has the template's place under `parent`.
    engine::SceneObject& TakeOut(engine::SceneObject* parent, bool worldPositionStays);
    engine::SceneObject& TakeOut(engine::SceneObject* parent, const glm::vec3& position, const glm::quat& rotation);
    engine::SceneObject& TakeOut(engine::SceneObject* parent, const glm::quat& rotation);
    /// Gives a copy back. One that is idle already stays as it is.
    void Recycle(engine::SceneObject& object);

    /// Destroys the idle copies. Those in use stay with their users.
    void Destroy();

protected:
    virtual void OnCreated(engine::SceneObject& object) { object.SetActive(false); }
    virtual void OnTakenOut(engine::SceneObject& object) { object.SetActive(true); }
    virtual void OnRecycled(engine::SceneObject& object) { object.SetActive(false); }

    engine::SceneObject& GetNew(engine::SceneObject* parent, const engine::Placement& placement = {});
    /// An idle copy, or null.
    engine::SceneObject* GetFromPool();

private:
    void CheckInitialized() const;
    engine::SceneObject& HandOut(engine::SceneObject& object);

    engine::Ref<engine::SceneObject> _template;
    std::vector<engine::Ref<engine::SceneObject>> _objectPool;
    bool _initialized = false;
    bool _destroyed = false;
};

} // namespace vexa
