#include "view/windows/animation/TweenAnimations.h"

#include "engine/describe/TypeDescription.h"
#include "engine/motion/UiTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"

#include <stdexcept>

namespace vexa
{

namespace
{

template <class T>
T& Need(engine::SceneObject& target)
{
    if (auto* component = target.GetComponent<T>())
        return *component;
    throw std::runtime_error(target.Name() + " lacks what its animation moves");
}

engine::RectTransform& Area(engine::SceneObject& target)
{
    if (auto* area = dynamic_cast<engine::RectTransform*>(&target.GetTransform()))
        return *area;
    throw std::runtime_error(target.Name() + " has no place in a layout that could be animated");
}

} // namespace

engine::TweenHandle ATweenAnimation::SetupAnimation(engine::SceneObject& target, float timeScale) const
{
    SetToStartState(target);
    const float length = Duration.Min <= 0 ? Duration.Max : std::max(0.0f, Duration.Max - Duration.Min);
    const auto tween = MakeTween(target, length * timeScale);
    tween->SetUnscaledTime(TimeScaleIndependent);
    if (OpenEaseType == EaseType::NamedEase)
        tween->SetEase(OpenEase);
    else
        tween->SetEase(OpenCurve);
    if (Duration.Min > 0)
        tween->SetDelay(Duration.Min * timeScale);
    return tween;
}

engine::TweenHandle ATweenAnimation::Animate(engine::SceneObject& target, std::function<void()> finished,
                                             float timeScale) const
{
    const auto tween = SetupAnimation(target, timeScale);
    if (finished)
        tween->OnComplete.Add(nullptr, std::move(finished));
    return tween;
}

engine::TweenHandle ATweenAnimation::AnimateBack(engine::SceneObject& target, std::function<void()> finished,
                                                 float timeScale) const
{
    const auto tween = SetupAnimation(target, timeScale);
    // Its end is where it begins.
    tween->SetReusable();
    tween->Complete(false);
    tween->SetReusable(false);
    if (finished)
        tween->OnRewind.Add(nullptr, std::move(finished));
    return tween->PlayBackwards(ReverseDelay);
}

void ATweenAnimation::Describe(engine::TypeDescription<ATweenAnimation>& type)
{
    type.Field("Duration", &ATweenAnimation::Duration);
    type.Field("ReverseDelay", &ATweenAnimation::ReverseDelay);
    type.Field("TimeScaleIndependent", &ATweenAnimation::TimeScaleIndependent);
    type.Field("OpenEaseType", &ATweenAnimation::OpenEaseType);
    type.Field("OpenCurve", &ATweenAnimation::OpenCurve);
    type.Field("OpenEase", &ATweenAnimation::OpenEase);
}

void ATweenTransformAnimation::Describe(engine::TypeDescription<ATweenTransformAnimation>& type)
{
    type.Extends<ATweenAnimation>();
    type.Field("StartState", &ATweenTransformAnimation::StartState);
    type.Field("EndState", &ATweenTransformAnimation::EndState);
}

void ATweenAlphaAnimation::Describe(engine::TypeDescription<ATweenAlphaAnimation>& type)
{
    type.Extends<ATweenAnimation>();
    type.Field("StartAlpha", &ATweenAlphaAnimation::StartAlpha);
    type.Field("EndAlpha", &ATweenAlphaAnimation::EndAlpha);
}

void TweenRotateAnimation::Describe(engine::TypeDescription<TweenRotateAnimation>& type)
{
    type.Extends<ATweenTransformAnimation>();
    type.Field("RotateMode", &TweenRotateAnimation::RotateMode);
}

void TweenAnchoredPos3DAnimation::Show(engine::SceneObject& target, bool end) const
{
    Area(target).SetAnchoredPosition3D(State(end));
}
engine::TweenHandle TweenAnchoredPos3DAnimation::MakeTween(engine::SceneObject& target, float duration) const
{
    return TweenAnchoredPosition3D(Area(target), EndState, duration);
}

void TweenRotateAnimation::Show(engine::SceneObject& target, bool end) const
{
    target.GetTransform().SetLocalEulerAngles(State(end));
}
engine::TweenHandle TweenRotateAnimation::MakeTween(engine::SceneObject& target, float duration) const
{
    return TweenLocalRotation(target.GetTransform(), EndState, duration, RotateMode);
}

void TweenScaleAnimation::Show(engine::SceneObject& target, bool end) const
{
    target.GetTransform().SetLocalScale(State(end));
}
engine::TweenHandle TweenScaleAnimation::MakeTween(engine::SceneObject& target, float duration) const
{
    return TweenScale(target.GetTransform(), EndState, duration);
}

void TweenTranslateAnimation::Show(engine::SceneObject& target, bool end) const
{
    target.GetTransform().SetLocalPosition(State(end));
}
engine::TweenHandle TweenTranslateAnimation::MakeTween(engine::SceneObject& target, float duration) const
{
    return TweenLocalPosition(target.GetTransform(), EndState, duration);
}

void TweenCanvasGroupAnimation::Show(engine::SceneObject& target, bool end) const
{
    Need<engine::CanvasGroup>(target).SetAlpha(State(end));
}
engine::TweenHandle TweenCanvasGroupAnimation::MakeTween(engine::SceneObject& target, float duration) const
{
    return TweenAlpha(Need<engine::CanvasGroup>(target), EndAlpha, duration);
}

void TweenGraphicAlphaAnimation::Show(engine::SceneObject& target, bool end) const
{
    Need<engine::Graphic>(target).SetAlpha(State(end));
}
engine::TweenHandle TweenGraphicAlphaAnimation::MakeTween(engine::SceneObject& target, float duration) const
{
    return TweenAlpha(Need<engine::Graphic>(target), EndAlpha, duration);
}

} // namespace vexa
