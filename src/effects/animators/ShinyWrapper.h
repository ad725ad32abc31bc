#pragma once

#include "engine/graphics/Material.h"

namespace pellmore
{

/// How a sweeping light looks.
struct ShinySettings
{
    /// Width of the light, in parts of its way.
    float LightSize = 0.25f;
    /// 1 shows nothing but the light.
    float LightOnly = 0;
    /// How much brighter it is in its middle.
    float LightBump = 0.18f;
    float Intensity = 1;

    static void Describe(engine::TypeDescription<ShinySettings>& type);
};

/// Writes a sweeping light into a material.
class ShinyWrapper
{
public:
    /// Without a material all operations do nothing.
    void SetSettings(engine::Material* material, const ShinySettings& settings, const engine::Color& color,
                     const glm::vec4& texcoords);
    void SetColorShiny(const engine::Color& color);
    /// Where the light is.
    void SetDistortion(float value);
    void SetTexture(const engine::Ref<engine::Texture>& texture);

private:
    engine::Ref<engine::Material> _material;
};

} // namespace pellmore
