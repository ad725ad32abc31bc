#pragma once

#include "engine/content/Asset.h"
#include "engine/motion/TransformTweens.h"
#include "foundation/values/ValueTypes.h"

namespace engine
{
class SceneObject;
}

namespace vexa
{

enum class EaseType
{
    Curve,
    NamedEase
};

/// A movement from one look to another that any object can be given.
class ATweenAnimation : public engine::Asset
{
public:
    /// Seconds at which it begins and ends.
    MinMaxPair Duration{0, 1};
    /// Seconds before it plays backwards.
    float ReverseDelay = 0;
    bool TimeScaleIndependent = false;
    EaseType OpenEaseType = EaseType::Curve;
    engine::Curve OpenCurve = engine::Curve::Linear();
    engine::Ease OpenEase = engine::Ease::OutQuad;

    /// Plays on the target, whatever it looks like now. `timeScale` multiplies the seconds.
    engine::TweenHandle Animate(engine::SceneObject& target, std::function<void()> finished, float timeScale) const;
    engine::TweenHandle AnimateBack(engine::SceneObject& target, std::function<void()> finished, float timeScale) const;
    void SetToStartState(engine::SceneObject& target) const { Show(target, false); }
    void SetToEndState(engine::SceneObject& target) const { Show(target, true); }

    static void Describe(engine::TypeDescription<ATweenAnimation>& type);

protected:
    virtual void Show(engine::SceneObject& target, bool end) const = 0;
    /// From what is shown to the end state.
    virtual engine::TweenHandle MakeTween(engine::SceneObject& target, float duration) const = 0;

private:
    engine::TweenHandle SetupAnimation(engine::SceneObject& target, float timeScale) const;
};

class ATweenTransformAnimation : public ATweenAnimation
{
public:
    glm::vec3 StartState{1, 1, 1};
    glm::vec3 EndState{0, 0, 0};
    static void Describe(engine::TypeDescription<ATweenTransformAnimation>& type);

protected:
    const glm::vec3& State(bool end) const { return end ? EndState : StartState; }
};

class ATweenAlphaAnimation : public ATweenAnimation
{
public:
    float StartAlpha = 0;
    float EndAlpha = 1;
    static void Describe(engine::TypeDescription<ATweenAlphaAnimation>& type);

protected:
    float State(bool end) const { return end ? EndAlpha : StartAlpha; }
};

class TweenAnchoredPos3DAnimation : public ATweenTransformAnimation
{
protected:
    void Show(engine::SceneObject& target, bool end) const override;
    engine::TweenHandle MakeTween(engine::SceneObject& target, float duration) const override;
};

class TweenRotateAnimation : public ATweenTransformAnimation
{
public:
    engine::RotateMode RotateMode = engine::RotateMode::Shortest;
    static void Describe(engine::TypeDescription<TweenRotateAnimation>& type);

protected:
    void Show(engine::SceneObject& target, bool end) const override;
    engine::TweenHandle MakeTween(engine::SceneObject& target, float duration) const override;
};

class TweenScaleAnimation : public ATweenTransformAnimation
{
protected:
    void Show(engine::SceneObject& target, bool end) const override;
    engine::TweenHandle MakeTween(engine::SceneObject& target, float duration) const override;
};

class TweenTranslateAnimation : public ATweenTransformAnimation
{
protected:
    void Show(engine::SceneObject& target, bool end) const override;
    engine::TweenHandle MakeTween(engine::SceneObject& target, float duration) const override;
};

class TweenCanvasGroupAnimation : public ATweenAlphaAnimation
{
protected:
    void Show(engine::SceneObject& target, bool end) const override;
    engine::TweenHandle MakeTween(engine::SceneObject& target, float duration) const override;
};

class TweenGraphicAlphaAnimation : public ATweenAlphaAnimation
{
protected:
    void Show(engine::SceneObject& target, bool end) const override;
    engine::TweenHandle MakeTween(engine::SceneObject& target, float duration) const override;
};

} // namespace vexa
