#include "hexmap/cities/BaseCityGraphic.h"

#include "core/AGame.h"
#include "engine/motion/TransformTweens.h"
#include "hexmap/cells/ABaseCell.h"
#include "hexmap/players/ABasePlayer.h"

#include <stdexcept>

namespace vexa
{

bool BaseCityGraphic::IsVisible(const BaseCity& city) const
{
    return city.BaseCell() && city.BaseCell()->IsRevealed() && !ForceHidden;
}

bool BaseCityGraphic::IsUIVisible(const BaseCity& city) const
{
    const Player* player = CastRootOwnerToPlayer(&city);
    return IsVisible(city) && player && player->PlayerNumber() > 0;
}

void BaseCityGraphic::UpdateState(IVisualMapEntity& entity)
{
    auto* city = dynamic_cast<BaseCity*>(&entity);
    if (!city)
        throw std::invalid_argument("This is no city");
    const bool isVisible = IsVisible(*city);
    if (_modelTransform && _modelLevel != city->Level())
        engine::DestroyNow(&_modelTransform->GetSceneObject());
    if (isVisible && !_modelTransform)
    {
        _modelLevel = city->Level();
        _modelTransform = city->CreateModel(WorldGraphics ? WorldGraphics->GetParentTransform(*city) : nullptr);
        if (_modelTransform)
            _modelScale = _modelTransform->LocalScale();
    }
    else if (_modelTransform)
    {
        if (isVisible)
            _modelTransform->SetLocalPosition(city->GetPosition());
        _modelTransform->GetSceneObject().SetActive(isVisible);
    }

    if (!IsUIVisible(*city))
    {
        if (_uiController)
            _uiController->OnHide();
        return;
    }
    if (_uiController)
        _uiController->OnShow();
    else if (AMapUI* mapUI = WorldGraphics ? WorldGraphics->GetMapUI() : nullptr)
        _uiController = dynamic_cast<IBaseCityUIController*>(mapUI->CreateMapUI(*city));
    if (_uiController)
        _uiController->SetObserver(WorldGraphics->GetObserver(), true);
}

void BaseCityGraphic::OnSelectionChange(const BaseCity&, bool selected)
{
    if (selected && _modelTransform)
        Punch();
    if (_uiController)
        _uiController->OnLandSelectionChange(selected);
}

void BaseCityGraphic::Punch()
{
    auto* sequencer = AGame::Service<IMapSequencer>();
    if (!sequencer)
        return;
    // The jump that this one may cut short must not leave the model out of shape.
    _modelTransform->SetLocalScale(_modelScale);
    auto tween = engine::TweenPunchScale(*_modelTransform, {0.1f, 0.3f, 0.1f}, 0.3f, 2, 0);
    const bool isNew = !_sequenceAction;
    if (isNew)
        _sequenceAction = std::make_shared<TweenSequenceAction>(std::move(tween));
    if (isNew || _sequenceAction->Reset(std::move(tween), 0, false, false))
        sequencer->AddSingleImmediate(_sequenceAction);
}

void BaseCityGraphic::Destroy()
{
    if (_modelTransform)
        engine::Destroy(&_modelTransform->GetSceneObject());
    if (_uiController)
        _uiController->Destroy();
    _uiController = nullptr;
    WorldGraphics = nullptr;
}

} // namespace vexa
