#pragma once

#include "engine/base/Described.h"
#include "engine/input/Taps.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointers.h"

namespace engine
{

class Sprite;

/// How something that can be tapped shows its state.
enum class StateTransition
{
    None,
    /// The target graphic's colour is multiplied.
    Tint,
    /// The target image changes its sprite.
    Sprites,
    /// An animator on the object gets the trigger named like the state.
    Animation
};

enum class SelectableState
{
    Normal,
    Pressed,
    Disabled
};

/// Base of what can be tapped: knows whether it may be, and shows it. A tap that it doesn't hear moves nothing and
/// makes no sound.
class Selectable : public Component, public IPointerPressHandler
{
public:
    /// The own switch.
    bool Interactable() const { return _interactable; }
    void SetInteractable(bool interactable);
    /// The own switch and those of all groups above.
    bool IsInteractable() const;

    SelectableState State() const { return _state; }

    HeardTaps Hears = HeardTaps::Meant;
    bool HearsTap() const { return Taps::Get().AreHeard(Hears, _seenSince); }

    /// What shows the state; the graphic on this object when none is set.
    Graphic* TargetGraphic() const;
    const Ref<Graphic>& Target() const { return _target; }
    void SetTarget(const Ref<Graphic>& graphic);

    StateTransition Transition = StateTransition::Tint;
    Color NormalColor = Color::White();
    Color PressedColor{0.78f, 0.78f, 0.78f, 1};
    Color DisabledColor{0.78f, 0.78f, 0.78f, 0.5f};
    /// Seconds from one colour to the next.
    float FadeDuration = 0.1f;
    Ref<Sprite> PressedSprite;
    Ref<Sprite> DisabledSprite;

    /// What lies on it: sinks by `PressedDepth` with it, and fades when it is disabled.
    Ref<RectTransform> Content;
    float PressedDepth = 0;
    float DisabledContentAlpha = 1;

    /// Shows the state anew, for example after one of the fields above changed.
    void Refresh(bool atOnce = false);

    void OnPointerDown(const PointerEvent& pointer) override;
    void OnPointerUp(const PointerEvent& pointer, bool inside) override;
    void OnPointerOver(const PointerEvent& pointer, bool inside) override;

    static void Describe(TypeDescription<Selectable>& type);

protected:
    virtual void ShowState(SelectableState state, bool atOnce);
    void OnEnabled() override;
    void OnDisabled() override;

private:
    /// Answers a finger at once, and springs back.
    void Sink(bool pressed, bool atOnce);
    void MoveContent(float depth);

    Ref<Graphic> _target;
    SelectableState _state = SelectableState::Normal;
    TweenHandle _fade;
    double _seenSince = 0;
    bool _interactable = true;
    bool _isSeen = false;
    bool _pressed = false;
    bool _over = false;
    float _sunk = 0;
    TweenHandle _rise;
};

} // namespace engine
