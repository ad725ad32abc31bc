#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/widgets/Toggle.h"
#include "view/controls/StatePresets.h"

namespace vexa
{

/// Something that is on or off and shows it. It is off at first and shows nothing of it until its state is set; setting
/// the same state again shows it again.
class AToggleableBehaviour : public engine::Component
{
public:
    bool State() const { return _state; }
    virtual void SetState(bool state)
    {
        _state = state;
        UpdateState();
    }
    /// Shows the state that it has.
    virtual void UpdateState() = 0;
    static void Describe(engine::TypeDescription<AToggleableBehaviour>& type);

private:
    bool _state = false;
};

using ToggleableStatePreset = TStateValuePreset<AToggleableBehaviour, bool, &AToggleableBehaviour::SetState>;

/// A component that is enabled while the toggle is on.
class ToggleBehaviour : public AToggleableBehaviour
{
public:
    engine::Ref<engine::Component> TargetBehaviour;
    void UpdateState() override;
    static void Describe(engine::TypeDescription<ToggleBehaviour>& type);
};

/// An animator that is enabled while the toggle is on.
class ToggleAnimator : public AToggleableBehaviour
{
public:
    engine::Ref<engine::Animator> TargetAnimator;
    /// Plays StateName from its start whenever it goes from off to on.
    bool RestartAnimWhenTurnedOn = false;
    std::string StateName;
    void SetState(bool state) override;
    void UpdateState() override;
    static void Describe(engine::TypeDescription<ToggleAnimator>& type);
};

/// One object for on and one for off.
class ToggleSceneObject : public AToggleableBehaviour
{
public:
    engine::Ref<engine::SceneObject> OnObject;
    engine::Ref<engine::SceneObject> OffObject;
    void UpdateState() override;
    static void Describe(engine::TypeDescription<ToggleSceneObject>& type);
};

/// Changes how a graphic looks; the one on this object when none is named. Hidden, it keeps the look that it had.
class AToggleGraphic : public AToggleableBehaviour
{
public:
    bool VisibleOnState = true;
    bool VisibleOffState = true;
    bool ChangeColor = false;
    engine::Ref<engine::Graphic> Graphic;
    void UpdateState() override;
    static void Describe(engine::TypeDescription<AToggleGraphic>& type);

protected:
    virtual engine::Graphic* FindGraphic() const = 0;
    /// Null leaves the colour.
    virtual const engine::Color* LookColor() const = 0;
    virtual void ShowMore(engine::Graphic& graphic) {}
};

class ToggleText : public AToggleGraphic
{
public:
    engine::Color OnStateColor = engine::Color::White();
    engine::Color OffStateColor{0.5f, 0.5f, 0.5f, 1};
    static void Describe(engine::TypeDescription<ToggleText>& type);

protected:
    engine::Graphic* FindGraphic() const override { return GetSceneObject().GetComponent<engine::Label>(); }
    const engine::Color* LookColor() const override { return State() ? &OnStateColor : &OffStateColor; }
};

class ToggleTextStyle : public AToggleGraphic
{
public:
    engine::Ref<ColorStylePreset> OnColor;
    engine::Ref<ColorStylePreset> OffColor;
    static void Describe(engine::TypeDescription<ToggleTextStyle>& type);

protected:
    engine::Graphic* FindGraphic() const override { return GetSceneObject().GetComponent<engine::Label>(); }
    const engine::Color* LookColor() const override;
};

class ToggleImage : public ToggleText
{
public:
    bool ChangeSprite = false;
    engine::Ref<engine::Sprite> OnSprite;
    engine::Ref<engine::Sprite> OffSprite;
    static void Describe(engine::TypeDescription<ToggleImage>& type);

protected:
    engine::Graphic* FindGraphic() const override { return GetSceneObject().GetComponent<engine::Image>(); }
    void ShowMore(engine::Graphic& graphic) override;
};

class ToggleImageStyle : public ToggleTextStyle
{
public:
    bool ChangeSprite = false;
    engine::Ref<SpriteStylePreset> OnSprite;
    engine::Ref<SpriteStylePreset> OffSprite;
    static void Describe(engine::TypeDescription<ToggleImageStyle>& type);

protected:
    engine::Graphic* FindGraphic() const override { return GetSceneObject().GetComponent<engine::Image>(); }
    void ShowMore(engine::Graphic& graphic) override;
};

/// A switch that shows a state which somebody else keeps.
class ToggleSwitch : public AToggleableBehaviour
{
public:
    engine::Ref<engine::Toggle> Switch;
    void UpdateState() override { Switch->Show(State()); }
    static void Describe(engine::TypeDescription<ToggleSwitch>& type);
};

/// Passes its state on.
class ToggleItems : public AToggleableBehaviour
{
public:
    std::vector<engine::Ref<AToggleableBehaviour>> Items;
    void SetToggleableAt(int index, bool state);
    void UpdateState() override;
    static void Describe(engine::TypeDescription<ToggleItems>& type);
};

/// Has a run of its items on and the others off, whatever its own state.
class ToggleItemsGroup : public ToggleItems
{
public:
    std::int32_t StartIndex = 0;
    /// Below 0 runs to the end.
    std::int32_t Count = -1;
    void Setup(bool state, int startIndex, int count);
    void UpdateState() override;
    static void Describe(engine::TypeDescription<ToggleItemsGroup>& type);
};

/// What becomes visible or invisible with a state.
enum class VisibilityChange
{
    Ignore,
    Activate,
    Deactivate,
    Enable,
    Disable
};

/// One object with an image and a text, and how they look on and off.
struct Togglable
{
    engine::Ref<engine::SceneObject> Object;
    engine::Ref<engine::Image> Image;
    engine::Ref<engine::Label> Text;
    bool ChangeVisibility = false;
    VisibilityChange OnStateSet = VisibilityChange::Ignore;
    VisibilityChange OffStateSet = VisibilityChange::Ignore;
    bool ChangeSprite = false;
    engine::Ref<SpriteStylePreset> OnSprite;
    engine::Ref<SpriteStylePreset> OffSprite;
    bool ChangeColor = false;
    engine::Ref<ColorStylePreset> OnColor;
    engine::Ref<ColorStylePreset> OffColor;

    void SetState(bool state) const;
    static void Describe(engine::TypeDescription<Togglable>& type);

private:
    /// False when there is nothing left to see.
    bool SetVisibleState(VisibilityChange change) const;
};

class ToggleList : public AToggleableBehaviour
{
public:
    /// For the designer.
    std::string ToggleID;
    std::vector<Togglable> Toggles;
    std::vector<engine::Ref<AToggleableBehaviour>> ToggleableBehaviours;
    void UpdateState() override;
    static void Describe(engine::TypeDescription<ToggleList>& type);
};

/// The values of one object for on and for off.
struct ObjectToggleStatePreset
{
    engine::Ref<engine::Object> Target;
    std::vector<std::shared_ptr<AStateValuePreset>> OnStateValuePresets;
    std::vector<std::shared_ptr<AStateValuePreset>> OffStateValuePresets;

    void SetState(bool state) const;
    static void Describe(engine::TypeDescription<ObjectToggleStatePreset>& type);
};

/// The values of one object, switched by a component of their own.
class ToggleObjectState : public engine::Component
{
public:
    ObjectToggleStatePreset Preset;

    bool State() const { return _state; }
    void SetState(bool state)
    {
        _state = state;
        Preset.SetState(state);
    }
    static void Describe(engine::TypeDescription<ToggleObjectState>& type);

private:
    bool _state = false;
};

/// The values of several objects.
class ToggleState : public AToggleableBehaviour
{
public:
    /// For the designer.
    std::string Description;
    std::vector<ObjectToggleStatePreset> Objects;
    void UpdateState() override;
    static void Describe(engine::TypeDescription<ToggleState>& type);
};

} // namespace vexa
