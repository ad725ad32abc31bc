#pragma once

#include "effects/timing/BasicT.h"
#include "engine/base/Described.h"
#include "engine/base/Ref.h"

#include <glm/vec2.hpp>
#include <vector>

namespace engine
{
class SceneObject;
}

namespace pellmore
{

class TransformAnimatorUltimate;

/// When an action happens.
enum class Events
{
    Enable,
    StartDelayFirstTime,
    Begin,
    End,
    OnPlay
};

/// The channel whose timing it follows; it does nothing while that channel is off.
enum class Targets
{
    Position,
    Rotation,
    Scale
};

enum class ActionTypes
{
    Position,
    Rotation,
    Scale,
    /// Shows or hides what draws the object, or all below it too.
    Renderer,
    RendererWithChildrens,
    ResetTimer,
    ResetAllTimersChildren,
    Play,
    Stop
};

/// Something that a transform animator does at some moment of its timing.
class TransformAction : public engine::Object
{
public:
    Events Event = Events::Enable;
    Targets Target = Targets::Position;
    ActionTypes ActionType = ActionTypes::ResetTimer;
    glm::vec2 Position{0};
    float Rotation = 0;
    glm::vec2 Scale{0};
    std::vector<engine::Ref<TransformAnimatorUltimate>> AnimatorToReset;
    std::vector<engine::Ref<TransformAnimatorUltimate>> AnimatorsPlay;
    std::vector<engine::Ref<TransformAnimatorUltimate>> AnimatorsStop;
    /// All animators on it and below it are reset.
    engine::Ref<engine::SceneObject> AnimatorsToReset;
    bool Active = true;

    void RegisterAnimator(TransformAnimatorUltimate& animator);
    void ProcessAction();

    static void Describe(engine::TypeDescription<TransformAction>& type);

private:
    bool IsSettingActivated() const;
    void ProcessActionIfPossible();
    void OnTiming(BasicT::ActionTypes moment);
    void ShowRenderers(bool withChildren) const;

    engine::Ref<TransformAnimatorUltimate> _animator;
};

} // namespace pellmore
