#include "ui/turns/GameUIPool.h"

#include "engine/describe/TypeDescription.h"

#include <stdexcept>

namespace skarn
{
namespace
{

constexpr int FirstButtons = 5;

} // namespace

void GameUIPool::OnCreated()
{
    _pools.CreatePool(CellActionButtonPoolID, CellActionButtonTemplate.Get(), FirstButtons, true,
                      CellActionButtonParentTransform.Get());
}

engine::SceneObject& GameUIPool::GetObject(const std::string& id, engine::SceneObject* parent) const
{
    const auto pool = GetPool(id);
    if (!pool)
        throw std::out_of_range("The interface has no pool " + id);
    return pool->TakeOut(parent, true);
}

void GameUIPool::RecycleObject(const std::string& id, engine::SceneObject& object) const
{
    if (const auto pool = GetPool(id))
        pool->Recycle(object);
}

void GameUIPool::Describe(engine::TypeDescription<GameUIPool>& type)
{
    type.Field("CellActionButtonTemplate", &GameUIPool::CellActionButtonTemplate);
    type.Field("CellActionButtonParentTransform", &GameUIPool::CellActionButtonParentTransform);
}

} // namespace skarn
