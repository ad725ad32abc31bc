#pragma once

#include "engine/content/WiredEvent.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointers.h"

namespace vexa
{

/// A rectangle that nobody sees and everybody can tap.
class RectButton : public engine::TapArea, public engine::IPointerClickHandler
{
public:
    engine::WiredEvent<> OnClick;

    void Press()
    {
        if (IsActiveAndEnabled())
            OnClick.Invoke("A click");
    }
    void OnPointerClick(const engine::PointerEvent& pointer) override
    {
        if (pointer.Button == engine::PointerButton::Primary)
            Press();
    }

    static void Describe(engine::TypeDescription<RectButton>& type);
};

} // namespace vexa
