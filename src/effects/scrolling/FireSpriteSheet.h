#pragma once

#include "effects/pictures/RendererWrapper.h"

namespace pellmore
{

/// Turns the picture of its object into flames.
class FireSpriteSheet : public engine::Component
{
public:
    /// Drawn with instead of a material of its own, so that several burn with one.
    engine::Ref<engine::Material> ForceMaterial;
    /// Off, the flames keep the values that they had.
    bool ActiveChange = true;
    std::string shader = "pm/anim/FireSheet";
    float Alpha = 1;
    /// How fine the flames are, how fast they rise, how bright they are, how far they lean.
    float Value1 = 64;
    float Value2 = 1;
    float Value3 = 1;
    float Value4 = 0;

    static void Describe(engine::TypeDescription<FireSpriteSheet>& type);

private:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

    engine::Material& Burning();

    RendererWrapper _renderer;
    std::unique_ptr<engine::Material> _material;
};

} // namespace pellmore
