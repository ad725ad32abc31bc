#pragma once

#include "engine/motion/Ease.h"
#include "foundation/sequencing/TweenSequenceAction.h"
#include "hexmap/entities/MapEntity.h"

#include <optional>

namespace vexa
{

class CameraController;

/// Moves the camera to a thing on the map that is seen, or to a place. Under the distance `shortenTimeUnderDistance`
/// the way takes as much less time as it is shorter.
class MoveCameraSAction : public CustomTweenSequenceAction
{
public:
    MoveCameraSAction(IMapObject& toMapObject, float time, float shortenTimeUnderDistance, engine::Ease ease);
    MoveCameraSAction(const glm::vec3& toPosition, float time, float shortenTimeUnderDistance, engine::Ease ease);

    /// The way the camera usually goes to something that happens on the map.
    static std::shared_ptr<MoveCameraSAction> To(IMapObject& mapObject);

protected:
    engine::TweenHandle GetAnimation() override;
    void HandleActionCompleted() override {}

private:
    engine::Ref<IMapObject> _toMapObject;
    bool _hasMapObject;
    glm::vec3 _toPosition{0};
    float _time;
    float _shortenTimeUnderDistance;
    engine::Ease _ease;
};

/// Several movements of the camera at once; takes as long as the longest.
class AnimateCameraSAction : public CustomTweenSequenceAction
{
public:
    AnimateCameraSAction();

    AnimateCameraSAction& AddMoveAction(const glm::vec3& position, float time, engine::Ease ease);
    AnimateCameraSAction& AddScaleAction(float scale, float time, engine::Ease ease);
    AnimateCameraSAction& AddRotateAction(float degrees, float time, engine::Ease ease);
    AnimateCameraSAction& AddVerticleAngleAction(float degrees, float time, engine::Ease ease);

protected:
    engine::TweenHandle GetAnimation() override { return _cameraAnimationSequence; }
    void HandleActionCompleted() override { _cameraAnimationSequence = nullptr; }

private:
    AnimateCameraSAction& AddValue(float (CameraController::*get)() const, void (CameraController::*set)(float),
                                   float to, float time, engine::Ease ease);

    std::shared_ptr<engine::TweenSequence> _cameraAnimationSequence;
};

/// Raises a building out of the ground. From the moment the action is made the model waits below.
class ObjectBuiltGameSAction : public CustomTweenSequenceAction
{
public:
    ObjectBuiltGameSAction(IMapObject& mapObject, float time) : ObjectBuiltGameSAction(mapObject, {0, -1.5f, 0}, time)
    {
    }
    ObjectBuiltGameSAction(IMapObject& mapObject, const glm::vec3& offset, float time);

protected:
    engine::TweenHandle GetAnimation() override;
    void HandleActionCompleted() override {}

private:
    engine::Ref<IMapObject> _mapObject;
    float _time;
    std::optional<glm::vec3> _targetPosition;
};

/// Shrinks a thing on the map to nothing and takes it away.
class DestroyOnMapSAction : public CustomTweenSequenceAction
{
public:
    DestroyOnMapSAction(IMapObject& mapObject, float time);

protected:
    engine::TweenHandle GetAnimation() override;
    void HandleActionCompleted() override;

private:
    engine::Ref<IMapObject> _mapObject;
    float _time;
};

} // namespace vexa
