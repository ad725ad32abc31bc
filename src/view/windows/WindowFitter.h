#pragma once

#include "engine/base/Described.h"
#include "engine/object/Component.h"

namespace vexa
{

/// For a window that needs a certain height: on a lower screen all of it becomes smaller. Stands on the window's root.
class WindowFitter : public engine::Component
{
public:
    // Both in units of the interface.

    float Height = 640;
    /// Room that the window leaves free below the notch, such as the money's.
    float Above = 0;

    static void Describe(engine::TypeDescription<WindowFitter>& type);

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void Fit();
};

} // namespace vexa
