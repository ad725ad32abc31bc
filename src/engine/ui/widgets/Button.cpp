#include "engine/ui/widgets/Button.h"

namespace engine
{

void Button::Press()
{
    if (IsActiveAndEnabled() && IsInteractable())
        OnClick.Invoke("Click on " + Name());
}

void Button::OnPointerClick(const PointerEvent& pointer)
{
    if (pointer.Button == PointerButton::Primary)
        Press();
}

} // namespace engine
