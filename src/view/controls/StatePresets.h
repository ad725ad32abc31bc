#pragma once

#include "engine/graphics/Material.h"
#include "engine/motion/Animator.h"
#include "engine/object/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/Selectable.h"
#include "foundation/texts/Styles.h"

#include <functional>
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

/// Sets a value of class U on a target of class T, by one of its members or by a function.
template <class T, class U, auto Set>
class TStateValuePreset : public AStateValuePreset
{
public:
    U PresetState{};

    void ApplyTo(engine::Object* target) const override
    {
        if (T* own = dynamic_cast<T*>(target))
            std::invoke(Set, *own, PresetState);
    }
    static void Describe(engine::TypeDescription<TStateValuePreset>& type)
    {
        type.Field("PresetState", &TStateValuePreset::PresetState);
    }
};

inline void PlayState(engine::Animator& animator, const std::string& state)
{
    animator.Play(state);
}
inline void SetStyleColor(engine::Graphic& graphic, const engine::Ref<ColorStylePreset>& style)
{
    if (style)
        graphic.SetColor(style->Color);
}

using AnimatorPlayPreset = TStateValuePreset<engine::Animator, std::string, &PlayState>;
using BehaviourEnabledPreset = TStateValuePreset<engine::Component, bool, &engine::Component::SetEnabled>;
using SceneObjectActivePreset = TStateValuePreset<engine::SceneObject, bool, &engine::SceneObject::SetActive>;
using GraphicColorPreset = TStateValuePreset<engine::Graphic, engine::Color, &engine::Graphic::SetColor>;
using GraphicMaterialPreset =
    TStateValuePreset<engine::Graphic, engine::Ref<engine::Material>, &engine::Graphic::SetMaterial>;
using GraphicStyleColorPreset = TStateValuePreset<engine::Graphic, engine::Ref<ColorStylePreset>, &SetStyleColor>;
using ImageSpritePreset = TStateValuePreset<engine::Image, engine::Ref<engine::Sprite>, &engine::Image::SetSprite>;
using SelectableInteractablePreset = TStateValuePreset<engine::Selectable, bool, &engine::Selectable::SetInteractable>;
using TransformScalePreset = TStateValuePreset<engine::Transform, glm::vec3, &engine::Transform::SetLocalScale>;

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

using TransformPositionPreset = TTransformPreset<&engine::Transform::SetPosition, &engine::Transform::SetLocalPosition>;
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
