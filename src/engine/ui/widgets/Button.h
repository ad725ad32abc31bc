#pragma once

#include "engine/base/Described.h"
#include "engine/content/WiredEvent.h"
#include "engine/ui/widgets/Selectable.h"

namespace engine
{

/// Something to tap. A click counts when the button and everything above it is active and interactable, and nothing
/// lies over it.
class Button : public Selectable, public IPointerClickHandler
{
public:
    /// What content wired up comes first, then listeners in the order of adding.
    WiredEvent<> OnClick;

    /// As if the player had tapped it: does nothing while it is not interactable.
    void Press();

    void OnPointerClick(const PointerEvent& pointer) override;

    static void Describe(TypeDescription<Button>& type);
};

} // namespace engine
