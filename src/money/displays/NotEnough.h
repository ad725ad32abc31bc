#pragma once

#include "engine/motion/UiTweens.h"
#include "engine/ui/Label.h"
#include "foundation/tweens/TweenExtensions.h"

namespace skarn
{

/// Shakes what shows an amount of which the player has not enough, and reddens the number: a picture in red is a blob.
/// The tweens belong to `target`.
inline void ShakeNotEnough(engine::Graphic& graphic, const glm::vec3& punch, const engine::Object* target)
{
    constexpr float reddening = 0.3f, fading = 2, shaking = 1.5f;
    if (dynamic_cast<const engine::Label*>(&graphic))
    {
        auto sequence = engine::TweenSequence::Make();
        sequence->Append(engine::TweenColor(graphic, {1, 0, 0, 1}, reddening));
        sequence->Append(engine::TweenColor(graphic, graphic.GetColor(), fading));
        sequence->SetUnscaledTime()->SetTarget(target);
    }
    vexa::DOBlendablePunchPosition(graphic.GetTransform(), punch, shaking, 10, 1)->SetUnscaledTime()->SetTarget(target);
}

} // namespace skarn
