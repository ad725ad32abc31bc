#pragma once

#include "view/windows/animation/TweenAnimations.h"
#include "view/windows/animation/WindowAnimationController.h"

namespace engine
{
class Animator;
}

namespace vexa
{

using TweenAnimationList = std::vector<engine::Ref<ATweenAnimation>>;

/// How the three parts of a window move.
class TweenWindowAnimationPreset : public engine::Asset
{
public:
    TweenAnimationList Content;
    TweenAnimationList Background;
    TweenAnimationList Foreground;
    static void Describe(engine::TypeDescription<TweenWindowAnimationPreset>& type);
};

/// Opens and closes a window as presets say. Without a preset for the closing it plays the opening backwards.
class WindowAnimationPresetsController : public AWindowPartsController
{
public:
    engine::Ref<engine::SceneObject> Content;
    engine::Ref<engine::SceneObject> Background;
    engine::Ref<engine::SceneObject> Foreground;
    engine::Ref<TweenWindowAnimationPreset> OpenAnimationPreset;
    /// Plays the opening's animations from their end to their start.
    bool FlipOpenAnimation = false;
    engine::Ref<TweenWindowAnimationPreset> CloseAnimationPreset;
    bool FlipCloseAnimation = false;
    /// Multiplies all seconds.
    float TimeScale = 1;

    static void Describe(engine::TypeDescription<WindowAnimationPresetsController>& type);

protected:
    bool HasParts() const override { return static_cast<bool>(OpenAnimationPreset); }
    void ShowParts(bool opened) override;
    void StartParts(bool opening) override;
    void FinishParts() override;

private:
    template <class Call>
    void ForEach(const TweenWindowAnimationPreset* preset, Call call) const;

    std::vector<engine::TweenHandle> _currentTweeners;
};

/// Moves one object of a window by tweens.
class AWindowTweenSegment : public AWindowAnimationSegment
{
public:
    engine::Ref<engine::SceneObject> AnimationTarget;

    void SetToClosedState() override { SetTo(WindowAnimationState::Closed); }
    void SetToOpenedState() override { SetTo(WindowAnimationState::Opened); }
    bool StartCloseAnimation() override { return Start(false); }
    bool StartOpenAnimation() override { return Start(true); }
    void FinishAnimation() override;

    static void Describe(engine::TypeDescription<AWindowTweenSegment>& type);

protected:
    virtual TweenAnimationList Animations() const = 0;

private:
    void SetTo(WindowAnimationState state);
    bool Start(bool opening);
    void PartFinished();

    int _remaining = 0;
    std::vector<engine::TweenHandle> _currentTweeners;
};

class WindowTweenSegment : public AWindowTweenSegment
{
public:
    engine::Ref<ATweenAnimation> TweenAnimation;
    static void Describe(engine::TypeDescription<WindowTweenSegment>& type);

protected:
    TweenAnimationList Animations() const override { return {TweenAnimation}; }
};

class WindowTweenSegments : public AWindowTweenSegment
{
public:
    TweenAnimationList TweenAnimations;
    static void Describe(engine::TypeDescription<WindowTweenSegments>& type);

protected:
    TweenAnimationList Animations() const override { return TweenAnimations; }
};

/// Hands the animation to an animator with the states "OpenIdle" and "ClosedIdle" and two bool parameters: one opens
/// and closes, the other asks for a jump. Its clips call OnOpenAnimationFinished and OnCloseAnimationFinished here.
class WindowAnimationBridge : public AWindowAnimationSegment
{
public:
    static constexpr const char* AnimatorOpenParam = "isOpen";
    static constexpr const char* AnimatorSkipParameter = "skipAnim";

    engine::Ref<engine::Animator> Animator;
    bool SkipAnimation = false;

    void SetToClosedState() override { SetTo(WindowAnimationState::Closed); }
    void SetToOpenedState() override { SetTo(WindowAnimationState::Opened); }
    bool StartCloseAnimation() override { return Start(WindowAnimationState::Opened, WindowAnimationState::Closing); }
    bool StartOpenAnimation() override { return Start(WindowAnimationState::Closed, WindowAnimationState::Opening); }
    void FinishAnimation() override;

    static void Describe(engine::TypeDescription<WindowAnimationBridge>& type);

private:
    void SetTo(WindowAnimationState state);
    bool Start(WindowAnimationState from, WindowAnimationState state);
};

} // namespace vexa
