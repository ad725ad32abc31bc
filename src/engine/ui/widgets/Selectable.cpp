#include "engine/ui/widgets/Selectable.h"

#include "engine/object/SceneObject.h"
#include "engine/ui/CanvasGroup.h"

namespace engine
{

void Selectable::SetInteractable(bool interactable)
{
    if (interactable == _interactable)
        return;
    _interactable = interactable;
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

void Selectable::SetTargetGraphic(const Ref<Graphic>& graphic)
{
    _target = graphic;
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
    const SelectableState state = !IsInteractable()   ? SelectableState::Disabled
                                  : _pressed && _over ? SelectableState::Pressed
                                                      : SelectableState::Normal;
    if (state == _state && !atOnce)
        return;
    _state = state;
    ShowState(state, atOnce);
}

void Selectable::ShowState(SelectableState state, bool atOnce) {}

} // namespace engine
