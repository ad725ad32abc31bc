/*
 * Copies the look and place of a light into the shader properties of one material. SetSettings
 * must come first, because it stores the material that the other setters use; after that, colour
 * and position can be changed alone and as often as needed.
 */
#include "effects/animators/ShinyWrapper.h"

#include "engine/describe/TypeDescription.h"

namespace pellmore
{

void ShinyWrapper::SetSettings(engine::Material* material, const ShinySettings& settings, const engine::Color& color,
                               const glm::vec4& texcoords)
{
    // Stored before the check, so that passing null also lets go of the former material.
    _material = material;
    if (!material)
        return;
    material->SetFloat("_LightSize", settings.LightSize);
    material->SetFloat("_Intensity", settings.Intensity);
    material->SetFloat("_OnlyLight", settings.LightOnly);
    material->SetFloat("_LightBump", settings.LightBump);
    material->SetVector("_TexcoordAtlas", texcoords);
    SetColorShiny(color);
}

void ShinyWrapper::SetColorShiny(const engine::Color& color)
{
    // Built at the first call and kept, as the animator comes here at each step of its progress.
    static const engine::ShaderName Name("_ColorShiny");
    if (_material)
        _material->SetColor(Name, color);
}

void ShinyWrapper::SetDistortion(float value)
{
    static const engine::ShaderName Name("_Distortion");
    if (_material)
        _material->SetFloat(Name, value);
}

void ShinyWrapper::SetTexture(const engine::Ref<engine::Texture>& texture)
{
    if (_material)
        _material->SetTexture("_MainTex2", texture);
}

void ShinySettings::Describe(engine::TypeDescription<ShinySettings>& type)
{
    type.Field("LightSize", &ShinySettings::LightSize);
    type.Field("LightOnly", &ShinySettings::LightOnly);
    type.Field("LightBump", &ShinySettings::LightBump);
    type.Field("Intensity", &ShinySettings::Intensity);
}

} // namespace pellmore
