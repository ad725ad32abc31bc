#include "hexmap/actions/MapActions.h"

#include "core/AGame.h"
#include "engine/motion/TransformTweens.h"
#include "hexmap/camera/CameraController.h"
#include "hexmap/cells/ABaseCell.h"

#include <algorithm>

namespace vexa
{
namespace
{

CameraController* Camera()
{
    return AGame::Service<CameraController>();
}

engine::TweenHandle TweenLookAt(CameraController& camera, const glm::vec3& to, float time, engine::Ease ease)
{
    return engine::TweenValue<glm::vec3>([&camera] { return camera.LookAtPosition(); },
                                         [&camera](const glm::vec3& position) { camera.SetLookAtPosition(position); },
                                         to, time)
        ->SetEase(ease)
        ->SetOwner(&camera);
}

/// The model, when the player sees it.
engine::Transform* VisibleModel(IMapObject* mapObject)
{
    auto* visual = dynamic_cast<IVisualMapEntity*>(mapObject);
    const ABaseCell* cell = visual ? CastToBaseCell(visual->EntityLocation()) : nullptr;
    return cell && cell->IsRevealed() && visual->Graphic() ? visual->Graphic()->ModelTransform() : nullptr;
}

} // namespace

// --- To one place ---

MoveCameraSAction::MoveCameraSAction(IMapObject& toMapObject, float time, float shortenTimeUnderDistance,
                                     engine::Ease ease)
    : _toMapObject(&toMapObject), _hasMapObject(true), _time(time), _shortenTimeUnderDistance(shortenTimeUnderDistance),
      _ease(ease)
{
    SetStringID("MoveCamera");
}

MoveCameraSAction::MoveCameraSAction(const glm::vec3& toPosition, float time, float shortenTimeUnderDistance,
                                     engine::Ease ease)
    : _hasMapObject(false), _toPosition(toPosition), _time(time), _shortenTimeUnderDistance(shortenTimeUnderDistance),
      _ease(ease)
{
    SetStringID("MoveCamera");
}

std::shared_ptr<MoveCameraSAction> MoveCameraSAction::To(IMapObject& mapObject)
{
    return std::make_shared<MoveCameraSAction>(mapObject, 0.3f, 10.0f, engine::Ease::InOutQuad);
}

engine::TweenHandle MoveCameraSAction::GetAnimation()
{
    if (_hasMapObject)
    {
        // It may have left the map while this action waited.
        const auto* visual = dynamic_cast<const IVisualMapEntity*>(_toMapObject.Get());
        if (!visual || !visual->Graphic() || !visual->Graphic()->IsGraphicVisible())
            return nullptr;
        _toPosition = _toMapObject->GetPosition();
    }
    CameraController* camera = Camera();
    if (!camera)
        return nullptr;
    float time = _time;
    if (_shortenTimeUnderDistance > 0)
        time *= std::min(1.0f, glm::distance(camera->LookAtPosition(), _toPosition) / _shortenTimeUnderDistance);
    return TweenLookAt(*camera, _toPosition, time, _ease);
}

// --- Several values ---

AnimateCameraSAction::AnimateCameraSAction() : _cameraAnimationSequence(engine::TweenSequence::Make())
{
    _cameraAnimationSequence->Pause();
}

AnimateCameraSAction& AnimateCameraSAction::AddMoveAction(const glm::vec3& position, float time, engine::Ease ease)
{
    if (CameraController* camera = Camera())
        _cameraAnimationSequence->Insert(0, TweenLookAt(*camera, position, time, ease));
    return *this;
}

AnimateCameraSAction& AnimateCameraSAction::AddScaleAction(float scale, float time, engine::Ease ease)
{
    return AddValue(&CameraController::Scale, &CameraController::SetScale, scale, time, ease);
}

AnimateCameraSAction& AnimateCameraSAction::AddRotateAction(float degrees, float time, engine::Ease ease)
{
    return AddValue(&CameraController::HorizontalRotation, &CameraController::SetHorizontalRotation, degrees, time,
                    ease);
}

AnimateCameraSAction& AnimateCameraSAction::AddVerticleAngleAction(float degrees, float time, engine::Ease ease)
{
    return AddValue(&CameraController::VerticalRotation, &CameraController::SetVerticalRotation, degrees, time, ease);
}

AnimateCameraSAction& AnimateCameraSAction::AddValue(float (CameraController::*get)() const,
                                                     void (CameraController::*set)(float), float to, float time,
                                                     engine::Ease ease)
{
    if (CameraController* camera = Camera())
        _cameraAnimationSequence->Insert(
            0, engine::TweenValue<float>([camera, get] { return (camera->*get)(); },
                                         [camera, set](const float& value) { (camera->*set)(value); }, to, time)
                   ->SetEase(ease)
                   ->SetOwner(camera));
    return *this;
}

// --- Built and destroyed ---

ObjectBuiltGameSAction::ObjectBuiltGameSAction(IMapObject& mapObject, const glm::vec3& offset, float time)
    : _mapObject(&mapObject), _time(time)
{
    SetStringID("ObjectBuilt");
    if (engine::Transform* model = VisibleModel(&mapObject))
    {
        _targetPosition = model->Position();
        model->SetPosition(*_targetPosition + offset);
    }
}

engine::TweenHandle ObjectBuiltGameSAction::GetAnimation()
{
    engine::Transform* model = VisibleModel(_mapObject.Get());
    // One that was hidden when this began stands in its place already.
    if (!model || !_targetPosition)
        return nullptr;
    return engine::TweenPosition(*model, *_targetPosition, _time)->SetEase(engine::Ease::OutBack);
}

DestroyOnMapSAction::DestroyOnMapSAction(IMapObject& mapObject, float time) : _mapObject(&mapObject), _time(time)
{
    SetStringID("DestroyOnMap");
}

engine::TweenHandle DestroyOnMapSAction::GetAnimation()
{
    engine::Transform* model = VisibleModel(_mapObject.Get());
    return model ? engine::TweenScale(*model, 0.0f, _time * 0.5f)->SetEase(engine::Ease::InOutQuad) : nullptr;
}

void DestroyOnMapSAction::HandleActionCompleted()
{
    // An earlier action may have removed it: then it has no place any more.
    if (_mapObject && _mapObject->EntityLocation())
        _mapObject->RemoveFromGameWorld();
}

} // namespace vexa
