#include "graphics/cells/CellShadowAction.h"

#include "engine/motion/TransformTweens.h"

namespace skarn
{

void CellShadowAction::StartShowAnimation(engine::Transform& target, float duration, float delay,
                                          bool setAnimationParams)
{
    Start(target, true, duration, delay, setAnimationParams);
}

void CellShadowAction::StartHideAnimation(engine::Transform& target, float duration, float delay,
                                          bool setAnimationParams)
{
    Start(target, false, duration, delay, setAnimationParams);
}

void CellShadowAction::Put(engine::Transform& target, bool shown)
{
    const glm::vec3& at = target.LocalPosition();
    target.SetLocalPosition({at.x, shown ? 0 : YOffset, at.z});
    target.SetLocalScale(glm::vec3(shown ? 1 : 0));
}

void CellShadowAction::Start(engine::Transform& target, bool show, float duration, float delay, bool setAnimationParams)
{
    if (const engine::TweenHandle before = TakeTween())
        before->Kill();
    _targetTransform = &target;
    _shows = show;
    SetStringID(show ? "ShowShadowCell" : "HideShadowCell");
    if (setAnimationParams)
        Put(target, !show);

    const engine::Ease ease = show ? engine::Ease::OutBack : engine::Ease::InQuad;
    const glm::vec3& at = target.LocalPosition();
    const engine::TweenHandle move = engine::TweenLocalPosition(target, {at.x, show ? 0 : YOffset, at.z}, duration);
    const engine::TweenHandle scale = engine::TweenScale(target, show ? 1.0f : 0.0f, duration);
    move->SetEase(ease);
    scale->SetEase(ease);
    const auto sequence = engine::TweenSequence::Make();
    sequence->Insert(0, move);
    sequence->Insert(0, scale);
    SetDelay(delay);
    InitTween(sequence);
    // An action that turns round is playing already: nobody would start its new tween.
    if (IsPlaying())
        sequence->SetTimeScale(TimeScale())->Play();
}

void CellShadowAction::SetAsComplete()
{
    TweenSequenceAction::SetAsComplete();
    if (_targetTransform)
        Put(*_targetTransform, _shows);
}

} // namespace skarn
