#pragma once

#include "engine/base/Signal.h"
#include "engine/ui/widgets/Selectable.h"

namespace engine
{

/// Something to tap. A click counts when the button and everything above it is active and interactable, and nothing
/// lies over it.
class Button : public Selectable, public IPointerClickHandler
{
public:
    /// In the order of adding; content can add calls too.
    Event<> OnClick;

    /// As if the player had tapped it: does nothing while it is not interactable.
    void Press();

    void OnPointerClick(const PointerEvent& pointer) override;
};

} // namespace engine
