#pragma once

#include "engine/base/Color.h"
#include "engine/base/Described.h"
#include "engine/object/Component.h"

namespace engine
{

/// The sun: shines along its z axis. Every shader can read "_SunDirection" (towards the sun) and "_SunColor". Of
/// several the one enabled last counts.
class DirectionalLight : public Component
{
public:
    engine::Color Color;
    float Intensity = 1;

    static void Describe(TypeDescription<DirectionalLight>& type);

private:
    void OnEnabled() override { Shine(); }
    void OnLateFrame() override { Shine(); }
    void OnDisabled() override;
    void Shine() const;
};

} // namespace engine
