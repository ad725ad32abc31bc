#pragma once

#include "engine/motion/Ease.h"
#include "foundation/sequencing/TweenSequenceAction.h"
#include "view/controls/ProgressBarViews.h"

namespace vexa
{

/// A number in a range, shown as how far something is filled. What is shown may run after the number.
class AProgressBarController : public engine::Component
{
public:
    bool Constrain = true;
    glm::vec2 Range{0, 1};
    engine::Event<AProgressBarController&> OnChangeEvent;

    float Progress() const { return _progress; }
    void SetProgress(float value)
    {
        StoreProgress(value);
        ProgressChanged();
    }
    virtual float DisplayedProgress() const = 0;
    virtual void SetDisplayedProgress(float value) = 0;
    virtual void SetFillColor(const engine::Color& color) = 0;

    static void Describe(engine::TypeDescription<AProgressBarController>& type);

protected:
    virtual void ProgressChanged() { OnChangeEvent.Dispatch(*this); }
    void StoreProgress(float value) { _progress = Limited(value); }
    float Limited(float value) const;

private:
    float _progress = 1;
};

/// Shows the number at once.
class BasicProgressBarController : public AProgressBarController
{
public:
    engine::Ref<BasicProgressBarView> ProgressBarView;

    float DisplayedProgress() const override { return Progress(); }
    void SetDisplayedProgress(float value) override { SetProgress(value); }
    void SetFillColor(const engine::Color& color) override;
    static void Describe(engine::TypeDescription<BasicProgressBarController>& type);

protected:
    void OnCreated() override { ProgressChanged(); }
    void ProgressChanged() override;
    void ShowFill(float fill);
};

/// The movement of a bar towards its number, on the game's sequencer. It ends with the bar.
class ProgressAnimation
{
public:
    ~ProgressAnimation() { Stop(); }
    /// From what is shown now; a running one goes on towards the new goal.
    void Start(AProgressBarController& bar, float duration, float delay, engine::Ease ease);
    void Stop();

private:
    std::shared_ptr<TweenSequenceAction> _sequenceAction;
};

/// Fills up or empties to the number.
class AnimatedProgressBarController : public BasicProgressBarController
{
public:
    float Duration = 1;
    float Delay = 0;
    engine::Ease Ease = engine::Ease::OutQuad;

    float DisplayedProgress() const override { return _displayedProgress; }
    void SetDisplayedProgress(float value) override;
    void JumpToProgress(float value);
    static void Describe(engine::TypeDescription<AnimatedProgressBarController>& type);

protected:
    void OnCreated() override { JumpToProgress(Progress()); }
    void ProgressChanged() override;

private:
    float _displayedProgress = 0;
    ProgressAnimation _animation;
};

/// Two fills: the change stands there at once in its own colour, and the main fill grows into it, or what is lost
/// shrinks away.
class DeltaProgressBarController : public AProgressBarController
{
public:
    engine::Ref<DeltaProgressBarView> ProgressBarView;
    float Duration = 1;
    float Delay = 0.2f;
    /// Smaller changes are shown at once.
    float MinimumDeltaAnimation = 0.01f;
    engine::Ease Ease = engine::Ease::OutQuad;

    float DisplayedProgress() const override { return _displayedProgress; }
    void SetDisplayedProgress(float value) override;
    void SetFillColor(const engine::Color& color) override;
    void SetDeltaFillColor(const engine::Color& color);

    /// The new number without any movement.
    void JumpToProgress(float value);
    /// The new number with the change visible and standing still.
    void SetStaticProgress(float value);
    bool Animate() const { return _animate; }
    void SetAnimate(bool animate);
    void SetProgressChange(float currentProgress, float newProgress);
    void SetProgressDelta(float currentProgress, float deltaProgress)
    {
        SetProgressChange(currentProgress, currentProgress + deltaProgress);
    }
    void EndAnimation() { _animation.Stop(); }

    static void Describe(engine::TypeDescription<DeltaProgressBarController>& type);

protected:
    void OnCreated() override { JumpToProgress(Progress()); }
    void ProgressChanged() override;

private:
    void StartAnimation();

    float _displayedProgress = 0;
    bool _animate = true;
    ProgressAnimation _animation;
};

/// Colours the change of the delta bar beside it.
class DeltaProgressBarColorController : public engine::Component
{
public:
    engine::Color IncreasingColor{0, 1, 0, 1};
    engine::Color DecreasingColor{1, 0, 0, 1};
    static void Describe(engine::TypeDescription<DeltaProgressBarColorController>& type);

private:
    void OnCreated() override;
    void OnChange(AProgressBarController& bar);
};

/// Colours the bar beside it by how full it is.
class ProgressBarGradientColorController : public engine::Component
{
public:
    engine::Color EmptyColor{1, 0, 0, 1};
    engine::Color FullColor{0, 1, 0, 1};
    /// Stays near the empty colour for long.
    virtual engine::Color GetColor(float value) const;
    static void Describe(engine::TypeDescription<ProgressBarGradientColorController>& type);

private:
    void OnCreated() override;
    void OnChange(AProgressBarController& bar);
};

} // namespace vexa
