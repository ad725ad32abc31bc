#pragma once

#include "engine/motion/TransformTweens.h"

namespace vexa
{

// Swings that lie on top of whatever else moves or scales the transform, and leave no trace.

inline engine::TweenHandle DOBlendablePunchPosition(engine::Transform& target, const glm::vec3& punch, float duration,
                                                    int vibrato, float elasticity)
{
    return engine::TweenPunchPosition(target, punch, duration, vibrato, elasticity);
}
inline engine::TweenHandle DOBlendablePunchScale(engine::Transform& target, const glm::vec3& punch, float duration,
                                                 int vibrato, float elasticity)
{
    return engine::TweenPunchScale(target, punch, duration, vibrato, elasticity);
}

/// Flies `t` to a point in the space of `to`, wherever that moves meanwhile. The way bends by `amplitude`, to the side
/// that is at right angles to it and to `forwardVector`. The flight ends with either transform.
engine::TweenHandle DOMoveParabola(engine::Transform& t, engine::Transform& to, const glm::vec3& targetPosLocalOffset,
                                   const glm::vec3& forwardVector, float amplitude, float duration);

} // namespace vexa
