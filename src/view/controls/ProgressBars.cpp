#include "view/controls/ProgressBars.h"

#include "core/AGame.h"
#include "core/VectorExtensions.h"
#include "engine/describe/TypeDescription.h"
#include "engine/motion/Tween.h"
#include "engine/object/SceneObject.h"
#include "foundation/sequencing/ISequencer.h"

#include <algorithm>
#include <cmath>

namespace vexa
{

float AProgressBarController::Limited(float value) const
{
    return Constrain ? Clamp(value, Range.x, Range.y) : value;
}

void AProgressBarController::Describe(engine::TypeDescription<AProgressBarController>& type)
{
    type.Field("Constrain", &AProgressBarController::Constrain);
    type.Field("Range", &AProgressBarController::Range);
    type.Field("Progress", &AProgressBarController::_progress);
    type.Method("SetProgress", &AProgressBarController::SetProgress);
}

// --- The movement ---

void ProgressAnimation::Start(AProgressBarController& bar, float duration, float delay, engine::Ease ease)
{
    auto* sequencer = AGame::Service<ISequencer>();
    if (!sequencer)
        return;
    const auto tween = engine::TweenValue<float>([&bar] { return bar.DisplayedProgress(); },
                                                 [&bar](const float& value) { bar.SetDisplayedProgress(value); },
                                                 bar.Progress(), duration)
                           ->SetEase(ease)
                           ->SetOwner(&bar);
    if (!_sequenceAction)
    {
        _sequenceAction = std::make_shared<TweenSequenceAction>(tween, delay);
        _sequenceAction->SetStringID("AnimProgress");
        sequencer->AddSingleImmediate(_sequenceAction);
    }
    else if (_sequenceAction->Reset(tween, delay, false, false))
        sequencer->AddSingleImmediate(_sequenceAction);
}

void ProgressAnimation::Stop()
{
    if (_sequenceAction && _sequenceAction->IsActive())
    {
        _sequenceAction->Kill(false);
        _sequenceAction->Dispose();
    }
}

// --- Plain ---

void BasicProgressBarController::ShowFill(float fill)
{
    if (ProgressBarView)
        ProgressBarView->SetFill(fill);
}

void BasicProgressBarController::ProgressChanged()
{
    ShowFill(Progress());
    AProgressBarController::ProgressChanged();
}

void BasicProgressBarController::SetFillColor(const engine::Color& color)
{
    if (ProgressBarView)
        ProgressBarView->SetFillColor(color);
}

void BasicProgressBarController::Describe(engine::TypeDescription<BasicProgressBarController>& type)
{
    type.Extends<AProgressBarController>();
    type.Field("ProgressBarView", &BasicProgressBarController::ProgressBarView);
}

// --- Animated ---

void AnimatedProgressBarController::SetDisplayedProgress(float value)
{
    _displayedProgress = value;
    ShowFill(value);
    OnChangeEvent.Dispatch(*this);
}

void AnimatedProgressBarController::ProgressChanged()
{
    // Whatever was under way had another goal.
    if (_displayedProgress == Progress())
        _animation.Stop();
    else
        _animation.Start(*this, Duration, Delay, Ease);
    OnChangeEvent.Dispatch(*this);
}

void AnimatedProgressBarController::JumpToProgress(float value)
{
    _animation.Stop();
    StoreProgress(value);
    _displayedProgress = Progress();
    BasicProgressBarController::ProgressChanged();
}

void AnimatedProgressBarController::Describe(engine::TypeDescription<AnimatedProgressBarController>& type)
{
    type.Extends<BasicProgressBarController>();
    type.Field("Duration", &AnimatedProgressBarController::Duration);
    type.Field("Delay", &AnimatedProgressBarController::Delay);
    type.Field("Ease", &AnimatedProgressBarController::Ease);
    type.Method("JumpToProgress", &AnimatedProgressBarController::JumpToProgress);
}

// --- With two fills ---

void DeltaProgressBarController::SetDisplayedProgress(float value)
{
    if (value == _displayedProgress)
        return;
    _displayedProgress = Limited(value);
    if (ProgressBarView)
        ProgressBarView->SetDeltaProgress(_displayedProgress);
    OnChangeEvent.Dispatch(*this);
}

void DeltaProgressBarController::ProgressChanged()
{
    if (ProgressBarView)
        ProgressBarView->Setup(Progress(), _displayedProgress);
    if (_animate)
        StartAnimation();
    else
        _animation.Stop();
    AProgressBarController::ProgressChanged();
}

void DeltaProgressBarController::StartAnimation()
{
    if (std::abs(Progress() - _displayedProgress) >= MinimumDeltaAnimation)
    {
        _animation.Start(*this, Duration, Delay, Ease);
        return;
    }
    _animation.Stop();
    SetDisplayedProgress(Progress());
}

void DeltaProgressBarController::JumpToProgress(float value)
{
    _animation.Stop();
    StoreProgress(value);
    _displayedProgress = Progress();
    if (ProgressBarView)
        ProgressBarView->Setup(Progress(), _displayedProgress);
    OnChangeEvent.Dispatch(*this);
}

void DeltaProgressBarController::SetStaticProgress(float value)
{
    const bool animate = std::exchange(_animate, false);
    SetProgress(value);
    _animate = animate;
}

void DeltaProgressBarController::SetAnimate(bool animate)
{
    if (_animate == animate)
        return;
    _animate = animate;
    if (animate)
        StartAnimation();
    else
        _animation.Stop();
}

void DeltaProgressBarController::SetProgressChange(float currentProgress, float newProgress)
{
    StoreProgress(newProgress);
    _displayedProgress = Limited(currentProgress);
    ProgressChanged();
}

void DeltaProgressBarController::SetFillColor(const engine::Color& color)
{
    if (ProgressBarView)
        ProgressBarView->SetMainFillColor(color);
}

void DeltaProgressBarController::SetDeltaFillColor(const engine::Color& color)
{
    if (ProgressBarView)
        ProgressBarView->SetDeltaFillColor(color);
}

void DeltaProgressBarController::Describe(engine::TypeDescription<DeltaProgressBarController>& type)
{
    type.Extends<AProgressBarController>();
    type.Field("ProgressBarView", &DeltaProgressBarController::ProgressBarView);
    type.Field("Duration", &DeltaProgressBarController::Duration);
    type.Field("Delay", &DeltaProgressBarController::Delay);
    type.Field("MinimumDeltaAnimation", &DeltaProgressBarController::MinimumDeltaAnimation);
    type.Field("Ease", &DeltaProgressBarController::Ease);
    type.Field("Animate", &DeltaProgressBarController::_animate);
    type.Method("JumpToProgress", &DeltaProgressBarController::JumpToProgress);
    type.Method("SetStaticProgress", &DeltaProgressBarController::SetStaticProgress);
}

// --- Colours ---

void DeltaProgressBarColorController::OnCreated()
{
    if (auto* bar = GetSceneObject().GetComponent<DeltaProgressBarController>())
    {
        bar->OnChangeEvent.Add(this, &DeltaProgressBarColorController::OnChange);
        OnChange(*bar);
    }
}

void DeltaProgressBarColorController::OnChange(AProgressBarController& bar)
{
    if (auto* delta = dynamic_cast<DeltaProgressBarController*>(&bar))
        delta->SetDeltaFillColor(bar.Progress() < bar.DisplayedProgress() ? DecreasingColor : IncreasingColor);
}

void DeltaProgressBarColorController::Describe(engine::TypeDescription<DeltaProgressBarColorController>& type)
{
    type.Field("IncreasingColor", &DeltaProgressBarColorController::IncreasingColor);
    type.Field("DecreasingColor", &DeltaProgressBarColorController::DecreasingColor);
}

void ProgressBarGradientColorController::OnCreated()
{
    if (auto* bar = GetSceneObject().GetComponent<AProgressBarController>())
    {
        bar->OnChangeEvent.Add(this, &ProgressBarGradientColorController::OnChange);
        OnChange(*bar);
    }
}

void ProgressBarGradientColorController::OnChange(AProgressBarController& bar)
{
    bar.SetFillColor(GetColor(bar.Range.y > 0 ? bar.DisplayedProgress() / bar.Range.y : 0));
}

engine::Color ProgressBarGradientColorController::GetColor(float value) const
{
    return engine::Mix(EmptyColor, FullColor, std::clamp(value * value, 0.0f, 1.0f));
}

void ProgressBarGradientColorController::Describe(engine::TypeDescription<ProgressBarGradientColorController>& type)
{
    type.Field("EmptyColor", &ProgressBarGradientColorController::EmptyColor);
    type.Field("FullColor", &ProgressBarGradientColorController::FullColor);
}

} // namespace vexa
