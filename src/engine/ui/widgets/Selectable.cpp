#include "engine/ui/widgets/Selectable.h"

#include "engine/base/Clock.h"
#include "engine/graphics/Sprite.h"
#include "engine/motion/Animator.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

namespace engine
{

void Selectable::SetInteractable(bool interactable)
{
    if (interactable == _interactable)
        return;
    _interactable = interactable;
    if (IsActiveAndEnabled())
        Refresh();
}

bool Selectable::IsInteractable() const
{
    return _interactable && CanvasGroup::On(GetSceneObject()).Interactable;
}

Graphic* Selectable::TargetGraphic() const
{
    return _target ? _target.Get() : GetSceneObject().GetComponent<Graphic>();
}

void Selectable::SetTarget(const Ref<Graphic>& graphic)
{
    _target = graphic;
    if (IsActiveAndEnabled())
        Refresh(true);
}

void Selectable::OnPointerDown(const PointerEvent& pointer)
{
    _pressed = _over = pointer.Button == PointerButton::Primary;
    Refresh();
}

void Selectable::OnPointerUp(const PointerEvent& pointer, bool inside)
{
    _pressed = _over = false;
    Refresh();
}

void Selectable::OnPointerOver(const PointerEvent& pointer, bool inside)
{
    _over = inside;
    Refresh();
}

void Selectable::OnEnabled()
{
    Refresh(true);
}

void Selectable::OnDisabled()
{
    _pressed = _over = false;
    Refresh(true);
}

void Selectable::Refresh(bool atOnce)
{
    const bool isSeen = IsActiveAndEnabled() && _interactable && CanvasGroup::On(GetSceneObject()).Alpha > 0;
    if (isSeen && !_isSeen)
        _seenSince = Clock::Get().RealTime();
    _isSeen = isSeen;

    // A group above that is off for a moment, as in a window that opens, does not make its buttons look disabled.
    const SelectableState state = !_interactable                          ? SelectableState::Disabled
                                  : _pressed && _over && IsInteractable() ? SelectableState::Pressed
                                                                          : SelectableState::Normal;
    if (state == _state && !atOnce)
        return;
    _state = state;
    ShowState(state, atOnce);
}

void Selectable::ShowState(SelectableState state, bool atOnce)
{
    const bool pressed = state == SelectableState::Pressed, disabled = state == SelectableState::Disabled;
    Sink(pressed, atOnce);
    if (DisabledContentAlpha != 1 && Content)
        Content->GetSceneObject().GetOrAddComponent<CanvasGroup>().SetAlpha(disabled ? DisabledContentAlpha : 1);

    if (Transition == StateTransition::Animation)
    {
        if (auto* animator = GetSceneObject().GetComponent<Animator>())
            animator->SetTrigger(pressed ? "Pressed" : disabled ? "Disabled" : "Normal");
        return;
    }
    Graphic* target = TargetGraphic();
    if (!target)
        return;
    if (Transition == StateTransition::Sprites)
    {
        if (auto* image = dynamic_cast<Image*>(target))
            image->SetStateSprite(pressed ? PressedSprite : disabled ? DisabledSprite : Ref<Sprite>());
        return;
    }
    if (Transition != StateTransition::Tint)
        return;
    const Color color = pressed ? PressedColor : disabled ? DisabledColor : NormalColor;
    if (_fade)
        std::exchange(_fade, nullptr)->Kill();
    if (atOnce || FadeDuration <= 0)
        target->SetStateTint(color);
    else
        _fade = TweenValue<Color>([target] { return target->StateTint(); },
                                  [target](const Color& tint) { target->SetStateTint(tint); }, color, FadeDuration)
                    ->SetOwner(target)
                    ->SetUnscaledTime();
}

void Selectable::Sink(bool pressed, bool atOnce)
{
    if (_rise)
        std::exchange(_rise, nullptr)->Kill();
    if (pressed || atOnce)
        MoveContent(pressed ? PressedDepth : 0);
    else if (_sunk != 0)
        _rise =
            TweenValue<float>([this] { return _sunk; }, [this](const float& depth) { MoveContent(depth); }, 0, 0.22f)
                ->SetEase(Ease::OutBack)
                ->SetOwner(this)
                ->SetUnscaledTime();
}

void Selectable::MoveContent(float depth)
{
    if (Content && depth != _sunk)
        Content->SetAnchoredPosition(Content->AnchoredPosition() + glm::vec2(0, _sunk - depth));
    _sunk = depth;
}

} // namespace engine
