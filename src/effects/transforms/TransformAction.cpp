#include "effects/transforms/TransformAction.h"

#include "effects/transforms/TransformAnimatorUltimate.h"
#include "engine/base/Log.h"
#include "engine/describe/TypeDescription.h"
#include "engine/graphics/ARenderer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace pellmore
{

void TransformAction::RegisterAnimator(TransformAnimatorUltimate& animator)
{
    _animator = &animator;
    if (Event == Events::Enable)
        animator.AddActionEnabled({this, &TransformAction::ProcessActionIfPossible});
    else if (Event == Events::OnPlay)
        animator.AddActionOnPlay({this, &TransformAction::ProcessActionIfPossible});
    else
        animator.AddActionAnimation(Target, {this, &TransformAction::OnTiming});
}

bool TransformAction::IsSettingActivated() const
{
    if (!_animator)
        return false;
    switch (Target)
    {
    case Targets::Position:
        return _animator->Position;
    case Targets::Rotation:
        return _animator->Rotation;
    case Targets::Scale:
        break;
    }
    return _animator->Scale;
}

void TransformAction::ProcessActionIfPossible()
{
    if (IsSettingActivated())
        ProcessAction();
}

void TransformAction::OnTiming(BasicT::ActionTypes moment)
{
    const bool isIt = (moment == BasicT::ActionTypes::FirstTimeDelayStart && Event == Events::StartDelayFirstTime) ||
                      (moment == BasicT::ActionTypes::ProgressStart && Event == Events::Begin) ||
                      (moment == BasicT::ActionTypes::ProgressCompleted && Event == Events::End);
    if (isIt)
        ProcessActionIfPossible();
}

void TransformAction::ProcessAction()
{
    if (!_animator)
        return;
    engine::Transform& transform = _animator->GetTransform();
    const auto withAll = [](const auto& animators, auto call)
    {
        for (const engine::Ref<TransformAnimatorUltimate>& animator : animators)
            if (animator)
                (animator.Get()->*call)();
    };
    switch (ActionType)
    {
    case ActionTypes::Position:
        return transform.SetLocalPosition({Position, 0});
    case ActionTypes::Rotation:
        return transform.SetEulerAngles({0, 0, Rotation});
    case ActionTypes::Scale:
        return transform.SetLocalScale({Scale, 0});
    case ActionTypes::Renderer:
        return ShowRenderers(false);
    case ActionTypes::RendererWithChildrens:
        return ShowRenderers(true);
    case ActionTypes::ResetTimer:
        return withAll(AnimatorToReset, &TransformAnimatorUltimate::ResetTimers);
    case ActionTypes::ResetAllTimersChildren:
        if (AnimatorsToReset)
            for (auto* animator : AnimatorsToReset->GetComponentsInChildren<TransformAnimatorUltimate>())
                animator->ResetTimers();
        return;
    case ActionTypes::Play:
        return withAll(AnimatorsPlay, &TransformAnimatorUltimate::Play);
    case ActionTypes::Stop:
        return withAll(AnimatorsStop, &TransformAnimatorUltimate::Stop);
    }
}

void TransformAction::ShowRenderers(bool withChildren) const
{
    const auto show = [&]<class T>(T*)
    {
        const engine::SceneObject& object = _animator->GetSceneObject();
        for (T* renderer : withChildren ? object.GetComponentsInChildren<T>() : object.GetComponents<T>())
            renderer->SetEnabled(Active);
    };
    show(static_cast<engine::Image*>(nullptr));
    show(static_cast<engine::RawImage*>(nullptr));
    show(static_cast<engine::Label*>(nullptr));
    show(static_cast<engine::ARenderer*>(nullptr));
}

void TransformAction::Describe(engine::TypeDescription<TransformAction>& type)
{
    type.Field("Event", &TransformAction::Event);
    type.Field("Target", &TransformAction::Target);
    type.Field("ActionType", &TransformAction::ActionType);
    type.Field("Position", &TransformAction::Position);
    type.Field("Rotation", &TransformAction::Rotation);
    type.Field("Scale", &TransformAction::Scale);
    type.Field("AnimatorToReset", &TransformAction::AnimatorToReset);
    type.Field("AnimatorsToReset", &TransformAction::AnimatorsToReset);
    type.Field("AnimatorsPlay", &TransformAction::AnimatorsPlay);
    type.Field("AnimatorsStop", &TransformAction::AnimatorsStop);
    type.Field("Active", &TransformAction::Active);
}

} // namespace pellmore
