#include "view/windows/animation/TweenWindowAnimations.h"

#include "engine/describe/TypeDescription.h"
#include "engine/motion/Animator.h"
#include "engine/object/SceneObject.h"

namespace vexa
{

namespace
{

/// The end of one may drop the whole list.
void FinishAll(std::vector<engine::TweenHandle>& tweens)
{
    for (const auto& tween : std::exchange(tweens, {}))
        tween->Kill(true);
}

void DropAll(std::vector<engine::TweenHandle>& tweens)
{
    for (const auto& tween : std::exchange(tweens, {}))
        tween->Kill();
}

} // namespace

void TweenWindowAnimationPreset::Describe(engine::TypeDescription<TweenWindowAnimationPreset>& type)
{
    type.Field("Content", &TweenWindowAnimationPreset::Content);
    type.Field("Background", &TweenWindowAnimationPreset::Background);
    type.Field("Foreground", &TweenWindowAnimationPreset::Foreground);
}

// --- WindowAnimationPresetsController ---

template <class Call>
void WindowAnimationPresetsController::ForEach(const TweenWindowAnimationPreset* preset, Call call) const
{
    if (!preset)
        return;
    const std::pair<engine::SceneObject*, const TweenAnimationList*> groups[] = {
        {Content.Get(), &preset->Content},
        {Background.Get(), &preset->Background},
        {Foreground.Get(), &preset->Foreground},
    };
    for (const auto& [target, animations] : groups)
        for (const auto& animation : *animations)
            if (target && animation)
                call(*animation, *target);
}

void WindowAnimationPresetsController::ShowParts(bool opened)
{
    DropAll(_currentTweeners);
    const auto show = [](const ATweenAnimation& animation, engine::SceneObject& target, bool end)
    { end ? animation.SetToEndState(target) : animation.SetToStartState(target); };
    if (!opened)
        ForEach(CloseAnimationPreset.Get(),
                [&](const auto& animation, auto& target) { show(animation, target, FlipCloseAnimation); });
    ForEach(OpenAnimationPreset.Get(),
            [&](const auto& animation, auto& target) { show(animation, target, opened != FlipOpenAnimation); });
}

void WindowAnimationPresetsController::StartParts(bool opening)
{
    DropAll(_currentTweeners);
    const bool ownClosing = !opening && CloseAnimationPreset;
    const auto* preset = ownClosing ? CloseAnimationPreset.Get() : OpenAnimationPreset.Get();
    const bool backwards = ownClosing ? FlipCloseAnimation : opening == FlipOpenAnimation;
    const auto state = opening ? WindowAnimationState::Opening : WindowAnimationState::Closing;
    ForEach(preset,
            [&](const ATweenAnimation& animation, engine::SceneObject& target)
            {
                PartStarted();
                const auto finished = [this, state] { PartFinished(state); };
                const auto tween = backwards ? animation.AnimateBack(target, finished, TimeScale)
                                             : animation.Animate(target, finished, TimeScale);
                tween->SetOwner(this);
                _currentTweeners.push_back(tween);
            });
}

void WindowAnimationPresetsController::FinishParts()
{
    FinishAll(_currentTweeners);
}

void WindowAnimationPresetsController::Describe(engine::TypeDescription<WindowAnimationPresetsController>& type)
{
    type.Extends<AWindowPartsController>();
    type.Field("Content", &WindowAnimationPresetsController::Content);
    type.Field("Background", &WindowAnimationPresetsController::Background);
    type.Field("Foreground", &WindowAnimationPresetsController::Foreground);
    type.Field("OpenAnimationPreset", &WindowAnimationPresetsController::OpenAnimationPreset);
    type.Field("FlipOpenAnimation", &WindowAnimationPresetsController::FlipOpenAnimation);
    type.Field("CloseAnimationPreset", &WindowAnimationPresetsController::CloseAnimationPreset);
    type.Field("FlipCloseAnimation", &WindowAnimationPresetsController::FlipCloseAnimation);
    type.Field("TimeScale", &WindowAnimationPresetsController::TimeScale);
}

// --- AWindowTweenSegment ---

void AWindowTweenSegment::SetTo(WindowAnimationState state)
{
    DropAll(_currentTweeners);
    SetAnimationState(state);
    if (!AnimationTarget)
        return;
    for (const auto& animation : Animations())
        if (animation)
            state == WindowAnimationState::Opened ? animation->SetToEndState(*AnimationTarget)
                                                  : animation->SetToStartState(*AnimationTarget);
}

bool AWindowTweenSegment::Start(bool opening)
{
    if (IsAnimating() || AnimationState() == (opening ? WindowAnimationState::Opened : WindowAnimationState::Closed))
        return false;
    SetAnimationState(opening ? WindowAnimationState::Opening : WindowAnimationState::Closing);
    _remaining = 1;
    if (AnimationTarget)
        for (const auto& animation : Animations())
        {
            if (!animation)
                continue;
            ++_remaining;
            const auto finished = [this] { PartFinished(); };
            const auto tween = opening ? animation->Animate(*AnimationTarget, finished, 1)
                                       : animation->AnimateBack(*AnimationTarget, finished, 1);
            tween->SetOwner(this);
            _currentTweeners.push_back(tween);
        }
    PartFinished();
    return true;
}

void AWindowTweenSegment::PartFinished()
{
    if (--_remaining > 0)
        return;
    _currentTweeners.clear();
    if (AnimationState() == WindowAnimationState::Opening)
        OnOpenAnimationFinished();
    else
        OnCloseAnimationFinished();
}

void AWindowTweenSegment::FinishAnimation()
{
    FinishAll(_currentTweeners);
}

void AWindowTweenSegment::Describe(engine::TypeDescription<AWindowTweenSegment>& type)
{
    type.Extends<AWindowAnimationSegment>();
    type.Field("AnimationTarget", &AWindowTweenSegment::AnimationTarget);
}

void WindowTweenSegment::Describe(engine::TypeDescription<WindowTweenSegment>& type)
{
    type.Extends<AWindowTweenSegment>();
    type.Field("TweenAnimation", &WindowTweenSegment::TweenAnimation);
}

void WindowTweenSegments::Describe(engine::TypeDescription<WindowTweenSegments>& type)
{
    type.Extends<AWindowTweenSegment>();
    type.Field("TweenAnimations", &WindowTweenSegments::TweenAnimations);
}

// --- WindowAnimationBridge ---

void WindowAnimationBridge::SetTo(WindowAnimationState state)
{
    SetAnimationState(state);
    if (!Animator)
        return;
    const bool opened = state == WindowAnimationState::Opened;
    Animator->SetBool(AnimatorOpenParam, opened);
    Animator->Play(opened ? "OpenIdle" : "ClosedIdle");
}

bool WindowAnimationBridge::Start(WindowAnimationState from, WindowAnimationState state)
{
    if (AnimationState() != from)
        return false;
    const bool opening = state == WindowAnimationState::Opening;
    SetAnimationState(state);
    if (Animator && Animator->Enabled() && Animator->HasParameter(AnimatorOpenParam))
    {
        Animator->SetBool(AnimatorSkipParameter, SkipAnimation);
        Animator->SetBool(AnimatorOpenParam, opening);
    }
    else if (opening)
        OnOpenAnimationFinished();
    else
        OnCloseAnimationFinished();
    return true;
}

void WindowAnimationBridge::FinishAnimation()
{
    if (!IsAnimating())
        return;
    if (AnimationState() == WindowAnimationState::Opening)
    {
        SetToOpenedState();
        OnOpenAnimationFinished();
    }
    else
    {
        SetToClosedState();
        OnCloseAnimationFinished();
    }
}

void WindowAnimationBridge::Describe(engine::TypeDescription<WindowAnimationBridge>& type)
{
    type.Extends<AWindowAnimationSegment>();
    type.Field("Animator", &WindowAnimationBridge::Animator);
    type.Field("SkipAnimation", &WindowAnimationBridge::SkipAnimation);
}

} // namespace vexa
