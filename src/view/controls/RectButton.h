#pragma once

#include "engine/base/Signal.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointers.h"

namespace vexa
{

/// A rectangle that nobody sees and everybody can tap.
class RectButton : public engine::TapArea, public engine::IPointerClickHandler
{
public:
    engine::Event<> OnClick;

    void Press()
    {
        if (IsActiveAndEnabled())
            OnClick.DispatchGuarded("A click");
    }
    void OnPointerClick(const engine::PointerEvent& pointer) override
    {
        if (pointer.Button == engine::PointerButton::Primary)
            Press();
    }
};

} // namespace vexa
