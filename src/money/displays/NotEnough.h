#pragma once

#include "engine/motion/UiTweens.h"
#include "engine/ui/Graphic.h"
#include "foundation/tweens/TweenExtensions.h"

namespace skarn
{

/// Reddens and shakes what shows an amount of which the player has not enough. The tweens belong to `target`.
inline void ShakeNotEnough(engine::Graphic& graphic, const glm::vec3& punch, const engine::Object* target,
                           float secondsInRed = 0)
{
    constexpr float reddening = 0.3f, fading = 2, shaking = 1.5f;
    auto sequence = engine::TweenSequence::Make();
    sequence->Append(engine::TweenColor(graphic, {1, 0, 0, 1}, reddening));
    sequence->AppendInterval(secondsInRed);
    sequence->Append(engine::TweenColor(graphic, graphic.GetColor(), fading));
    sequence->SetUnscaledTime()->SetTarget(target);
    vexa::DOBlendablePunchPosition(graphic.GetTransform(), punch, shaking, 10, 1)->SetUnscaledTime()->SetTarget(target);
}

} // namespace skarn
