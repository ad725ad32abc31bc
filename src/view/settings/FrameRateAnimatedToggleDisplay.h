#pragma once

#include "view/screens/ABaseViewBehaviour.h"

namespace engine
{
class Animator;
class Button;
} // namespace engine

namespace vexa
{

/// A button that switches between 60 and 30 frames per second. State 1 of its animation stands for 60.
class FrameRateAnimatedToggleDisplay : public AViewBehaviour
{
public:
    engine::Ref<engine::Animator> Animator;
    // States of the animator: on the way to 1 and to 2, and at rest there.
    std::string ToggleAnimation1ID;
    std::string ToggleAnimation2ID;
    std::string ToggleAnimation1EndID;
    std::string ToggleAnimation2EndID;
    engine::Ref<engine::Button> Button;

    static void Describe(engine::TypeDescription<FrameRateAnimatedToggleDisplay>& type);

protected:
    void OnShow() override;
    void OnHide() override;

private:
    void OnClick();
    void UpdateDisplayState(bool animate);
};

} // namespace vexa
