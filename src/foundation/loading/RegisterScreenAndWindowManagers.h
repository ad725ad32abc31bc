#pragma once

#include "engine/base/Described.h"
#include "engine/object/Component.h"

namespace vexa
{

/// Gives the screen manager and the window manager of its scene to the game root, where they outlive the scene, and
/// makes each the service of its class. Then it goes.
class RegisterScreenAndWindowManagers : public engine::Component
{
public:
    engine::Ref<engine::Component> ScreenManager;
    engine::Ref<engine::Component> WindowManager;

    static void Describe(engine::TypeDescription<RegisterScreenAndWindowManagers>& type);

private:
    void OnCreated() override;
};

} // namespace vexa
