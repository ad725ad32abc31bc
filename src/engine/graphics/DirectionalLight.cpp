/*
 * Writes the light's direction and colour into the shader globals while it is enabled.
 */
#include "engine/graphics/DirectionalLight.h"

#include "engine/graphics/Shader.h"
#include "engine/object/Transform.h"

namespace engine
{
namespace
{

const ShaderName SunDirection("_SunDirection");
const ShaderName SunColor("_SunColor");

} // namespace

void DirectionalLight::Shine() const
{
    Shader::Globals().SetVector(SunDirection, glm::vec4(-GetTransform().Forward(), 0));
    Shader::Globals().SetVector(SunColor, glm::vec4(Color.r, Color.g, Color.b, 0) * Intensity);
}

void DirectionalLight::OnDisabled()
{
    // Globals keep their last value, so without this the sun would shine on.
    Shader::Globals().SetVector(SunColor, glm::vec4(0));
}

} // namespace engine
