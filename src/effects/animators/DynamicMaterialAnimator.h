#pragma once

#include "effects/materials/DynamicMaterial.h"
#include "effects/timing/TimeAnimatorEngine.h"

namespace pellmore
{

enum class MaterialTransition
{
    BrightnessMultiply,
    BrightnessAdditive,
    Alpha,
    Color,
    Saturation,
    Contrast,
    Hue
};

/// Moves one value of the dynamic material beside it. What the designer set there stays the base.
class DynamicMaterialAnimator : public TimeAnimatorEngine
{
public:
    MaterialTransition Transition = MaterialTransition::BrightnessMultiply;
    /// The value at the start and at the end.
    glm::vec2 FromTo{0, 0.75f};
    engine::Gradient Color;

    static void Describe(engine::TypeDescription<DynamicMaterialAnimator>& type);

private:
    void OnCreated() override { _material = GetSceneObject().GetComponent<DynamicMaterial>(); }
    void UpdateProgress(float progressValue, bool turnOff) override;
    void TurnOff();

    engine::Ref<DynamicMaterial> _material;
};

} // namespace pellmore
