/*
 * Turns the progress from the timing base class into a gradient colour or an alpha, and writes it
 * through a wrapper to whatever draws the object. Enabling fills the wrapper before it hands over
 * to the base, so that progress sent from there finds a renderer.
 */
#include "effects/animators/ColorBasicAnimator.h"

#include "engine/describe/TypeDescription.h"

#include <algorithm>

namespace pellmore
{

void ColorBasicAnimator::OnEnabled()
{
    if (_renderer.IsEmpty())
        _renderer.SetSceneObject(GetSceneObject());
    TimeAnimatorEngine::OnEnabled();
}

void ColorBasicAnimator::UpdateProgress(float progressValue, bool turnOff)
{
    // Only the alpha branch heeds `turnOff`. With FromTo (0, 1), progress 0.25 gives alpha 0.25
    // and 1.2 is held at 1.
    if (Transition == ColorTransition::Color)
        _renderer.SetColor(Color.At(progressValue));
    else
        _renderer.SetAlpha(turnOff ? 0 : glm::mix(FromTo.x, FromTo.y, std::clamp(progressValue, 0.0f, 1.0f)));
}

void ColorBasicAnimator::Describe(engine::TypeDescription<ColorBasicAnimator>& type)
{
    type.Extends<TimeAnimatorEngine>();
    type.Field("Transition", &ColorBasicAnimator::Transition);
    type.Field("FromTo", &ColorBasicAnimator::FromTo);
    type.Field("Color", &ColorBasicAnimator::Color);
}

} // namespace pellmore
