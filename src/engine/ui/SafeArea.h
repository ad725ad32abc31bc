#pragma once

#include "engine/base/Described.h"
#include "engine/object/Component.h"

namespace engine
{

/// Keeps its rectangle, which must hang on one that covers the screen, free of notches and system bars.
class SafeArea : public Component
{
public:
    bool Left = true;
    bool Top = true;
    bool Right = true;
    bool Bottom = true;

    static void Describe(TypeDescription<SafeArea>& type);

private:
    void OnEnabled() override;
    void OnDisabled() override;
    void Fit();
};

} // namespace engine
