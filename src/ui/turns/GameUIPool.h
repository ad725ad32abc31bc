#pragma once

#include "engine/object/Component.h"
#include "foundation/pools/SceneObjectPools.h"

namespace skarn
{

/// Pools of what a map's interface uses over and over, such as the buttons for what a cell can do.
class GameUIPool : public engine::Component
{
public:
    static constexpr const char* CellActionButtonPoolID = "CellActionBtn";

    engine::Ref<engine::SceneObject> CellActionButtonTemplate;
    engine::Ref<engine::SceneObject> CellActionButtonParentTransform;

    /// Null when there is no such pool.
    std::shared_ptr<vexa::PooledObjects> GetPool(const std::string& id) const { return _pools.GetPool(id); }
    /// It keeps its place in the world. Throws std::out_of_range when there is no such pool.
    engine::SceneObject& GetObject(const std::string& id, engine::SceneObject* parent) const;
    void RecycleObject(const std::string& id, engine::SceneObject& object) const;

    engine::SceneObject& GetCellActionButton(engine::SceneObject* parent) const
    {
        return GetObject(CellActionButtonPoolID, parent);
    }
    void RecycleCellActionButton(engine::SceneObject& object) const { RecycleObject(CellActionButtonPoolID, object); }

    static void Describe(engine::TypeDescription<GameUIPool>& type);

private:
    void OnCreated() override;
    void OnDestroyed() override { _pools.DestroyAllPools(); }

    vexa::SceneObjectPools _pools;
};

} // namespace skarn
