#pragma once

#include "effects/pictures/RendererWrapper.h"
#include "effects/timing/TimeAnimatorEngine.h"

namespace pellmore
{

enum class ColorTransition
{
    Alpha = 1,
    Color = 2
};

/// Fades or colours whatever draws its object.
class ColorBasicAnimator : public TimeAnimatorEngine
{
public:
    ColorTransition Transition = ColorTransition::Alpha;
    /// The alpha at the start and at the end.
    glm::vec2 FromTo{0, 1};
    engine::Gradient Color;

    static void Describe(engine::TypeDescription<ColorBasicAnimator>& type);

private:
    void OnEnabled() override;
    void UpdateProgress(float progressValue, bool turnOff) override;

    RendererWrapper _renderer;
};

} // namespace pellmore
