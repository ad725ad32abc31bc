/*
 * Maps progress onto one property of a DynamicMaterial: UpdateProgress blends FromTo or samples
 * the gradient, and hands the result to the setter that Transition picks. Turning off takes a
 * separate path that zeroes five adjustments together, whichever of them was animated.
 */
#include "effects/animators/DynamicMaterialAnimator.h"

#include "engine/describe/TypeDescription.h"

#include <algorithm>

namespace pellmore
{

void DynamicMaterialAnimator::UpdateProgress(float progressValue, bool turnOff)
{
    // The material is looked up once, in OnCreated; without one the animator stays idle.
    if (!_material)
        return;
    if (turnOff)
        return TurnOff();
    // The clamp holds the value between both ends: with FromTo (0, 0.75), progress 0.5 gives 0.375
    // and 1.4 gives 0.75. The gradient gets the raw progress instead.
    const float value = glm::mix(FromTo.x, FromTo.y, std::clamp(progressValue, 0.0f, 1.0f));
    switch (Transition)
    {
    case MaterialTransition::BrightnessMultiply:
        return _material->SetBrightnessMultiply(value, true);
    case MaterialTransition::BrightnessAdditive:
        return _material->SetBrightnessAddictive(value, true);
    case MaterialTransition::Alpha:
        return _material->SetAlpha(value);
    case MaterialTransition::Color:
        return _material->SetColor(Color.At(progressValue));
    case MaterialTransition::Saturation:
        return _material->SetSaturation(value, true);
    case MaterialTransition::Contrast:
        return _material->SetContrast(value, true);
    case MaterialTransition::Hue:
        return _material->SetHue(value, true);
    }
}

// Leaves alpha and colour as they are. Needs a material, which UpdateProgress has checked.
void DynamicMaterialAnimator::TurnOff()
{
    _material->SetBrightnessMultiply(0, true);
    _material->SetBrightnessAddictive(0, true);
    _material->SetSaturation(0, true);
    _material->SetHue(0, true);
    _material->SetContrast(0, true);
}

void DynamicMaterialAnimator::Describe(engine::TypeDescription<DynamicMaterialAnimator>& type)
{
    type.Extends<TimeAnimatorEngine>();
    type.Field("Transition", &DynamicMaterialAnimator::Transition);
    type.Field("FromTo", &DynamicMaterialAnimator::FromTo);
    type.Field("Color", &DynamicMaterialAnimator::Color);
}

} // namespace pellmore
