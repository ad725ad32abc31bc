#pragma once

#include "engine/graphics/Material.h"
#include "engine/motion/Animator.h"
#include "engine/object/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Selectable.h"
#include "view/controls/Styles.h"

#include <memory>

namespace vexa
{

// What a piece of the interface looks like in a state, described by a designer and shown with one call.

/// One value for one object. An object of another kind is left alone.
class AStateValuePreset
{
public:
    virtual ~AStateValuePreset() = default;
    virtual void ApplyTo(engine::Object* target) const = 0;
};

/// Sets a value of class U on a target of class T.
template <class T, class U, auto Set>
class TStateValuePreset : public AStateValuePreset
{
public:
    U PresetState{};

    void ApplyTo(engine::Object* target) const override
    {
        if (T* own = dynamic_cast<T*>(target))
            Set(*own, PresetState);
    }
    static void Describe(engine::TypeDescription<TStateValuePreset>& type)
    {
        type.Field("PresetState", &TStateValuePreset::PresetState);
    }
};

class AToggleableBehaviour;
class StatePresetBehaviour;

namespace detail
{
inline void SetEnabled(engine::Component& target, bool enabled) { target.SetEnabled(enabled); }
inline void SetActive(engine::SceneObject& target, bool active) { target.SetActive(active); }
inline void SetColor(engine::Graphic& target, const engine::Color& color) { target.SetColor(color); }
inline void SetMaterial(engine::Graphic& target, const engine::Ref<engine::Material>& material)
{
    target.SetMaterial(material);
}
inline void SetStyleColor(engine::Graphic& target, const engine::Ref<ColorStylePreset>& style)
{
    if (style)
        target.SetColor(style->Color);
}
inline void SetSprite(engine::Image& target, const engine::Ref<engine::Sprite>& sprite) { target.SetSprite(sprite); }
inline void SetInteractable(engine::Selectable& target, bool interactable) { target.SetInteractable(interactable); }
inline void SetScale(engine::Transform& target, const glm::vec3& scale) { target.SetLocalScale(scale); }
inline void PlayState(engine::Animator& target, const std::string& state) { target.Play(state); }
void SetToggle(AToggleableBehaviour& target, bool state);
} // namespace detail

using BehaviourEnabledPreset = TStateValuePreset<engine::Component, bool, &detail::SetEnabled>;
using SceneObjectActivePreset = TStateValuePreset<engine::SceneObject, bool, &detail::SetActive>;
using GraphicColorPreset = TStateValuePreset<engine::Graphic, engine::Color, &detail::SetColor>;
using GraphicMaterialPreset = TStateValuePreset<engine::Graphic, engine::Ref<engine::Material>, &detail::SetMaterial>;
using GraphicStyleColorPreset = TStateValuePreset<engine::Graphic, engine::Ref<ColorStylePreset>, &detail::SetStyleColor>;
using ImageSpritePreset = TStateValuePreset<engine::Image, engine::Ref<engine::Sprite>, &detail::SetSprite>;
using SelectableInteractablePreset = TStateValuePreset<engine::Selectable, bool, &detail::SetInteractable>;
using TransformScalePreset = TStateValuePreset<engine::Transform, glm::vec3, &detail::SetScale>;
using AnimatorPlayPreset = TStateValuePreset<engine::Animator, std::string, &detail::PlayState>;
using ToggleableStatePreset = TStateValuePreset<AToggleableBehaviour, bool, &detail::SetToggle>;

/// Places a transform in the world, or inside its parent.
template <auto SetInWorld, auto SetInParent>
class TTransformPreset : public AStateValuePreset
{
public:
    glm::vec3 PresetState{0};
    bool SetLocal = false;

    void ApplyTo(engine::Object* target) const override
    {
        if (auto* transform = dynamic_cast<engine::Transform*>(target))
            (transform->*(SetLocal ? SetInParent : SetInWorld))(PresetState);
    }
    static void Describe(engine::TypeDescription<TTransformPreset>& type)
    {
        type.Field("PresetState", &TTransformPreset::PresetState);
        type.Field("SetLocal", &TTransformPreset::SetLocal);
    }
};

using TransformPositionPreset =
    TTransformPreset<&engine::Transform::SetPosition, &engine::Transform::SetLocalPosition>;
/// In Euler angles.
using TransformRotationPreset =
    TTransformPreset<&engine::Transform::SetEulerAngles, &engine::Transform::SetLocalEulerAngles>;

/// Shows the whole state that another object describes.
class StatePresetApply : public AStateValuePreset
{
public:
    void ApplyTo(engine::Object* target) const override;
    static void Describe(engine::TypeDescription<StatePresetApply>&) {}
};

/// Several values for one object.
struct ObjectStatePreset
{
    engine::Ref<engine::Object> Target;
    std::vector<std::shared_ptr<AStateValuePreset>> ValuePresets;

    void Apply() const;
    static void Describe(engine::TypeDescription<ObjectStatePreset>& type);
};

/// Several objects.
struct StatePreset
{
    /// For the designer.
    std::string Description;
    std::vector<ObjectStatePreset> ObjectPresets;

    void Apply() const;
    static void Describe(engine::TypeDescription<StatePreset>& type);
};

class StatePresetBehaviour : public engine::Component
{
public:
    vexa::StatePreset StatePreset;
    void Apply() { StatePreset.Apply(); }
    static void Describe(engine::TypeDescription<StatePresetBehaviour>& type);
};

} // namespace vexa
