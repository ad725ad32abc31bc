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
    // It may react only since the finger came down.
    if (pointer.Button != PointerButton::Primary || !HearsTap())
        return;
    if (Hears == HeardTaps::AfterRest && IsInteractable())
        Taps::Get().Pay();
    Press();
}

} // namespace engine
