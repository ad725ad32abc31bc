#pragma once

#include "engine/motion/Tween.h"
#include "foundation/sequencing/ASequenceAction.h"

namespace vexa
{

/// Base of actions whose course is a tween: it plays at the action's own speed, and the action is complete when it has
/// come to its end. One that was killed, or lost what it moved, has come to its end too.
class ATweenSequenceAction : public ASequenceAction
{
public:
    void Update(float parentDeltaTime) override;
    void Pause() override;

protected:
    void OnTimeScaleChanged() override;

    /// Says what belongs to the end, before the action is complete.
    virtual void HandleEnd() = 0;

    void SetTween(engine::TweenHandle tween);
    const engine::TweenHandle& GetTween() const { return _tween; }
    /// From now on its end is no business of the action.
    engine::TweenHandle TakeTween();

    /// How much of the action's own time the last update was long.
    float DeltaTime = 0;

private:
    void OnTweenEnded();

    engine::TweenHandle _tween;
};

/// Plays a tween that it is given. Who keeps such an action resets it with a new tween for each new animation.
class TweenSequenceAction : public ATweenSequenceAction
{
public:
    /// Without a tween yet: a derived action gives it one in its constructor.
    TweenSequenceAction() = default;
    explicit TweenSequenceAction(engine::TweenHandle tween, float delay = 0);

    /// The tween waits for the action to play.
    void InitTween(engine::TweenHandle tween);
    /// True when the action has to be handed to a sequencer again.
    bool Reset(engine::TweenHandle tween, float delay, bool completeActiveTween, bool withCallbacks);
    using ATweenSequenceAction::Reset;

    void Play() override;
    void Complete(bool withCallbacks) override;
    void Kill(bool complete) override;

protected:
    virtual void HandleTweenCompleted() {}
    void DisposeActionOnReset() override;

private:
    void HandleEnd() override { HandleTweenCompleted(); }
};

/// Makes its tween when it first plays.
class CustomTweenSequenceAction : public ATweenSequenceAction
{
public:
    void Play() override;
    void Complete(bool withCallbacks) override;
    void Kill(bool complete) override;
    bool Reset(float delay, bool completeActiveTween, bool withCallbacks) override;

protected:
    /// Null when there is nothing to animate: then the action is complete at once.
    virtual engine::TweenHandle GetAnimation() = 0;
    /// Once when the action ends, however it does, unless it is killed without completing.
    virtual void HandleActionCompleted() = 0;

private:
    void HandleEnd() override { HandleActionCompleted(); }
    void Build();
};

} // namespace vexa
