#include "graphics/cells/CellRevealAction.h"

#include "engine/motion/TransformTweens.h"
#include "graphics/cells/SkarnCellGraphics.h"
#include "level/world/SkarnHexCell.h"

namespace skarn
{
namespace
{

engine::TweenHandle RiseInto(engine::Transform& transform, float offset, float duration)
{
    const glm::vec3 place = transform.LocalPosition();
    transform.SetLocalPosition(place + glm::vec3(0, offset, 0));
    const engine::TweenHandle rise = engine::TweenLocalPosition(transform, place, duration);
    rise->SetEase(engine::Ease::OutBack);
    return rise;
}

std::vector<vexa::IVisualMapEntity*> EntitiesOn(const SkarnCellGraphics& graphics)
{
    return graphics.TargetCell()->GetCellEntitiesOfType<vexa::IVisualMapEntity>();
}

} // namespace

CellRevealAction::CellRevealAction(SkarnCellGraphics& graphics, float duration, float delay)
    : _targetCellGraphics(&graphics)
{
    SetStringID("RevealCell");
    graphics.IsAnimatingReveal = true;
    const auto sequence = engine::TweenSequence::Make();
    sequence->Insert(0, RiseInto(graphics.GetTransform(), TerrainYOffset, duration));

    const float step = duration * 0.25f;
    float start = duration - step;
    const auto entities = EntitiesOn(graphics);
    if (!entities.empty())
        sequence->InsertCallback(start, {this, &CellRevealAction::ShowModels});
    for (vexa::IVisualMapEntity* entity : entities)
    {
        if (!entity->Graphic())
            continue;
        entity->Graphic()->UpdateState(*entity);
        engine::Transform* model = entity->Graphic()->ModelTransform();
        if (!model)
            continue;
        sequence->Insert(start, RiseInto(*model, MapObjectsYOffset, duration * 0.5f));
        model->GetSceneObject().SetActive(false);
        start += step;
    }
    SetDelay(delay);
    InitTween(sequence);
}

void CellRevealAction::ShowModels()
{
    if (!_targetCellGraphics)
        return;
    for (vexa::IVisualMapEntity* entity : EntitiesOn(*_targetCellGraphics))
    {
        if (!entity->Graphic())
            continue;
        entity->Graphic()->UpdateState(*entity);
        if (engine::Transform* model = entity->Graphic()->ModelTransform())
            model->GetSceneObject().SetActive(true);
    }
}

void CellRevealAction::HandleTweenCompleted()
{
    if (!_targetCellGraphics)
        return;
    if (!_targetCellGraphics->IsStatic())
    {
        _targetCellGraphics->SetIsStatic(true);
        _targetCellGraphics->UpdateState(false);
    }
    _targetCellGraphics->IsAnimatingReveal = false;
    for (vexa::IVisualMapEntity* entity : EntitiesOn(*_targetCellGraphics))
        if (entity->Graphic())
            entity->Graphic()->UpdateState(*entity);
}

} // namespace skarn
