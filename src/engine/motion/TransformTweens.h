#pragma once

#include "engine/motion/Tween.h"
#include "engine/object/Transform.h"

namespace engine
{

// Tweens of a transform from where it is to a goal. They end with it, and `Tweens::Kill(&transform)` finds them. An
// axis that is at its goal already is left alone.

TweenHandle TweenPosition(Transform& transform, glm::vec3 to, float duration);
TweenHandle TweenLocalPosition(Transform& transform, glm::vec3 to, float duration);
TweenHandle TweenScale(Transform& transform, glm::vec3 to, float duration);
TweenHandle TweenScale(Transform& transform, float to, float duration);

enum class RotateMode
{
    /// By the shortest turn.
    Shortest,
    /// Each angle runs to its goal as it is written, through full turns if need be.
    FullTurns
};
TweenHandle TweenLocalRotation(Transform& transform, glm::vec3 toEulerAngles, float duration,
                               RotateMode mode = RotateMode::Shortest);

// These add their change to whatever else moves the transform meanwhile. Punches leave no trace when they end.

TweenHandle TweenMoveBy(Transform& transform, glm::vec3 by, float duration);
TweenHandle TweenScaleBy(Transform& transform, glm::vec3 by, float duration);
TweenHandle TweenPunchPosition(Transform& transform, glm::vec3 punch, float duration, int vibrations = 10,
                               float elasticity = 1);
TweenHandle TweenPunchScale(Transform& transform, glm::vec3 punch, float duration, int vibrations = 10,
                            float elasticity = 1);
TweenHandle TweenPunchRotation(Transform& transform, glm::vec3 punchEulerAngles, float duration, int vibrations = 10,
                               float elasticity = 1);

} // namespace engine
