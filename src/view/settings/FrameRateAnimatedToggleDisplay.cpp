/*
 * Switches the target frame rate at a click and plays the matching animator state. The rate is
 * kept in FrameRateSetter alone, and the display reads it back from there after each change.
 * OnShow and OnHide attach and detach the click handler as a pair.
 */
#include "view/settings/FrameRateAnimatedToggleDisplay.h"

#include "engine/describe/TypeDescription.h"
#include "engine/motion/Animator.h"
#include "engine/ui/widgets/Button.h"
#include "foundation/display/FrameRateSetter.h"

namespace vexa
{

void FrameRateAnimatedToggleDisplay::OnShow()
{
    AViewBehaviour::OnShow();
    if (Button)
        Button->OnClick.Add(this, &FrameRateAnimatedToggleDisplay::OnClick);
    // Goes straight to the rest state, as nothing has been switched yet that a movement could
    // show.
    UpdateDisplayState(false);
}

void FrameRateAnimatedToggleDisplay::OnHide()
{
    AViewBehaviour::OnHide();
    if (Button)
        Button->OnClick.Remove(this, &FrameRateAnimatedToggleDisplay::OnClick);
}

void FrameRateAnimatedToggleDisplay::OnClick()
{
    // Every rate other than 60 counts as the slow state: from 30, but also from 120, a click leads
    // to 60, and from 60 to 30.
    FrameRateSetter::SetTargetFps(FrameRateSetter::GetTargetFps() == 60 ? 30 : 60);
    UpdateDisplayState(true);
}

void FrameRateAnimatedToggleDisplay::UpdateDisplayState(bool animate)
{
    if (!Animator)
        return;
    // Read after the switch, so the animation leads to the new state: from 30 to 60 a click plays
    // ToggleAnimation1ID.
    const bool fast = FrameRateSetter::GetTargetFps() == 60;
    if (animate)
        Animator->Play(fast ? ToggleAnimation1ID : ToggleAnimation2ID);
    else
        Animator->Play(fast ? ToggleAnimation1EndID : ToggleAnimation2EndID);
}

void FrameRateAnimatedToggleDisplay::Describe(engine::TypeDescription<FrameRateAnimatedToggleDisplay>& type)
{
    type.Extends<AViewBehaviour>();
    type.Field("Animator", &FrameRateAnimatedToggleDisplay::Animator);
    type.Field("ToggleAnimation1ID", &FrameRateAnimatedToggleDisplay::ToggleAnimation1ID);
    type.Field("ToggleAnimation2ID", &FrameRateAnimatedToggleDisplay::ToggleAnimation2ID);
    type.Field("ToggleAnimation1EndID", &FrameRateAnimatedToggleDisplay::ToggleAnimation1EndID);
    type.Field("ToggleAnimation2EndID", &FrameRateAnimatedToggleDisplay::ToggleAnimation2EndID);
    type.Field("Button", &FrameRateAnimatedToggleDisplay::Button);
}

} // namespace vexa
