#include "effects/transforms/TransformAnimatorUltimate.h"

#include "effects/timing/MathHelper.h"
#include "engine/describe/TypeDescription.h"

#include <cmath>
#include <glm/geometric.hpp>

namespace pellmore
{

void TransformAnimatorUltimate::Moment::Tell()
{
    if (std::exchange(IsNow, true))
        return;
    Listeners.DispatchGuarded("Action of an animator");
    IsNow = false;
}

void TransformAnimatorUltimate::OnCreated()
{
    if (!Target)
        Target = &GetTransform();
    RegisterActions();
}

void TransformAnimatorUltimate::OnEnabled()
{
    UpdateInEditorCore::OnEnabled();
    GlobalTimeSettings.Play();
    PositionSettings.TimeSettings.Play();
    RotationSettings.TimeSettings.Play();
    ScaleSettings.TimeSettings.Play();
    _onEnable.Tell();
    if (GlobalTimeSettings.PlayMode == PlayMode::OnPlay)
        Stop();
    else
        OnUpdate();
}

TimeControler& TransformAnimatorUltimate::TimingOf(Settings& channel)
{
    return channel.AdvancedTiming ? channel.TimeSettings : GlobalTimeSettings;
}

template <class Call>
void TransformAnimatorUltimate::ForTimings(Call call)
{
    if (Position)
        call(TimingOf(PositionSettings));
    if (Rotation)
        call(TimingOf(RotationSettings));
    if (Scale)
        call(TimingOf(ScaleSettings));
}

void TransformAnimatorUltimate::Play()
{
    ForTimings([](TimeControler& timing) { timing.Play(); });
    if (Position || Rotation || Scale)
        _onPlay.Tell();
}

void TransformAnimatorUltimate::Stop()
{
    ForTimings([](TimeControler& timing) { timing.Stop(); });
    // The first step after that would show the start for a moment.
    ForTimings([](TimeControler& timing) { timing.Step(0); });
}

void TransformAnimatorUltimate::ResetTimers()
{
    if (IsActiveAndEnabled())
        OnEnabled();
}

void TransformAnimatorUltimate::SetToDefault()
{
    if (Target)
    {
        Target->SetLocalPosition(glm::vec3(0));
        Target->SetLocalRotation({1, 0, 0, 0});
        Target->SetLocalScale(glm::vec3(1));
    }
    PositionSettings.StartPosition = glm::vec2(0);
    ResetTimers();
}

void TransformAnimatorUltimate::RegisterActions()
{
    ResetAllActions();
    for (auto action = Actions.rbegin(); action != Actions.rend(); ++action)
        action->RegisterAnimator(*this);
}

void TransformAnimatorUltimate::ResetAllActions()
{
    _onEnable.Listeners.Clear();
    _onPlay.Listeners.Clear();
    for (TimeControler* timing : {&GlobalTimeSettings, &PositionSettings.TimeSettings, &RotationSettings.TimeSettings,
                                  &ScaleSettings.TimeSettings})
        timing->Action().Clear();
}

void TransformAnimatorUltimate::AddActionAnimation(Targets target,
                                                   const engine::Delegate<BasicT::ActionTypes>& callback)
{
    Settings& channel = target == Targets::Position   ? static_cast<Settings&>(PositionSettings)
                        : target == Targets::Rotation ? static_cast<Settings&>(RotationSettings)
                                                      : ScaleSettings;
    GlobalTimeSettings.Action().Add(callback);
    channel.TimeSettings.Action().Add(callback);
}

void TransformAnimatorUltimate::OnUpdate()
{
    const float shared = GlobalTimeSettings.Step(GetDeltaTime());
    if (!Target)
        return;
    if (Rotation)
        if (const std::optional<float> value = ValueOf(RotationSettings, shared))
            Turn(*value);
    if (Scale)
        if (const std::optional<float> value = ValueOf(ScaleSettings, shared))
            Resize(*value);
    if (!Position)
        return;
    if (!_lastPosition)
        _lastPosition = Target->LocalPosition();
    if (const std::optional<float> value = ValueOf(PositionSettings, shared))
    {
        Move(*value);
        if (PositionSettings.RotationByDirection)
            LookAhead();
    }
}

std::optional<float> TransformAnimatorUltimate::ValueOf(Settings& channel, float shared) const
{
    if (!channel.AdvancedTiming)
        return shared;
    const float value = channel.TimeSettings.Step(GetDeltaTime());
    if (!channel.TimeSettings.IsLoopingProgressing())
        return {};
    return value;
}

void TransformAnimatorUltimate::Turn(float value)
{
    const pellmore::RotationSettings& settings = RotationSettings;
    const glm::vec2 range = settings.AngleSettings ? settings.AngleRange + settings.AngleShift
                                                   : glm::vec2(0, settings.ReverseRotation ? -360 : 360);
    const glm::vec3 angles(0, 0, glm::mix(range.x, range.y, value));
    if (settings.UseLocalSpace)
        Target->SetLocalEulerAngles(angles);
    else
        Target->SetEulerAngles(angles);
}

void TransformAnimatorUltimate::Resize(float value)
{
    const pellmore::ScaleSettings& settings = ScaleSettings;
    const auto at = [&](const glm::vec2& range) { return glm::mix(range.x, range.y, value); };
    const glm::vec3& now = Target->LocalScale();
    const float x = at(settings.ScaleRangeX), y = at(settings.ScaleRangeY);
    switch (settings.ScaleMode)
    {
    case ScaleMode::Together:
        return Target->SetLocalScale(glm::vec3(at(settings.ScaleRange)));
    case ScaleMode::x:
        return Target->SetLocalScale({x, now.y, x});
    case ScaleMode::y:
        return Target->SetLocalScale({now.x, y, y});
    case ScaleMode::Separately:
        return Target->SetLocalScale({x, y, y});
    }
}

void TransformAnimatorUltimate::Move(float value)
{
    const glm::vec2 to = PointAt(value);
    const glm::vec3 now = Target->LocalPosition();
    switch (PositionSettings.MoveMode)
    {
    case MoveModes::Both:
        return Target->SetLocalPosition({to, 0});
    case MoveModes::X:
        return Target->SetLocalPosition({to.x, now.y, 0});
    case MoveModes::Y:
        return Target->SetLocalPosition({now.x, to.y, 0});
    case MoveModes::Off:
        return;
    }
}

glm::vec2 TransformAnimatorUltimate::PointAt(float value) const
{
    const pellmore::PositionSettings& settings = PositionSettings;
    const glm::vec2 &start = settings.StartPosition, &range = settings.Range;
    const glm::vec2 corner = start + glm::vec2(-0.5f, 0.5f) * range;
    switch (settings.Shape)
    {
    case Shape::Circle:
        return start + MathHelper::GetCirclePosition(0.5f * range.x, 0.5f * range.y, value);
    case Shape::Rectangle:
        return corner + MathHelper::GetRectPosition(range.x, range.y, value);
    case Shape::RectangleUniform:
        return corner + MathHelper::GetRectPositionUniform(range.x, range.y, value);
    case Shape::Range:
        return glm::mix(start - range, start + 0.5f * range, value);
    case Shape::Position:
        return glm::mix(settings.From, settings.To, value);
    case Shape::PositionByTransform:
        if (!settings.StartTransform || !settings.EndTransform)
            break;
        return glm::mix(settings.StartTransform->LocalPosition(), settings.EndTransform->LocalPosition(), value);
    case Shape::Path:
        return MathHelper::GetLinePosition(settings.Path, value, settings.ContinueToStart);
    }
    return glm::vec2(0);
}

void TransformAnimatorUltimate::LookAhead()
{
    const RotationByDirectioan& settings = PositionSettings.RotationSetting;
    const glm::vec3 now = Target->LocalPosition();
    if (glm::distance(glm::vec2(*_lastPosition), glm::vec2(now)) < settings.MinimalDistance)
        return;
    const glm::quat ahead = MathHelper::RotationFromVectors(*_lastPosition, now, 0);
    Target->SetRotation(ahead);
    if (settings.FlipScaleY)
    {
        const glm::vec3& scale = Target->LocalScale();
        const bool isFlipped = (ahead.z > 0) != settings.InverseFlip;
        Target->SetLocalScale({scale.x, std::abs(scale.y) * (isFlipped ? -1.0f : 1.0f), scale.z});
    }
    _lastPosition = now;
}

void TransformAnimatorUltimate::Describe(engine::TypeDescription<TransformAnimatorUltimate>& type)
{
    type.Field("Target", &TransformAnimatorUltimate::Target);
    type.Field("GlobalTimeSettings", &TransformAnimatorUltimate::GlobalTimeSettings);
    type.Field("Position", &TransformAnimatorUltimate::Position);
    type.Field("PositionSettings", &TransformAnimatorUltimate::PositionSettings);
    type.Field("Rotation", &TransformAnimatorUltimate::Rotation);
    type.Field("RotationSettings", &TransformAnimatorUltimate::RotationSettings);
    type.Field("Scale", &TransformAnimatorUltimate::Scale);
    type.Field("ScaleSettings", &TransformAnimatorUltimate::ScaleSettings);
    type.Field("Actions", &TransformAnimatorUltimate::Actions);
    type.Method("Play", &TransformAnimatorUltimate::Play);
    type.Method("Stop", &TransformAnimatorUltimate::Stop);
    type.Method("ResetTimers", &TransformAnimatorUltimate::ResetTimers);
    type.Method("ResetScaleTime", &TransformAnimatorUltimate::ResetScaleTime);
    type.Method("SetToDefault", &TransformAnimatorUltimate::SetToDefault);
}

} // namespace pellmore
