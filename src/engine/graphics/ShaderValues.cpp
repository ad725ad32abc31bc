#include "engine/graphics/ShaderValues.h"

#include "engine/graphics/Shader.h"

namespace engine
{

void ShaderValues::Apply()
{
    PropertyBlock& globals = Shader::Globals();
    for (const auto& [name, color] : Colors)
        globals.SetColor(name, color);
    for (const auto& [name, vector] : Vectors)
        globals.SetVector(name, vector);
    for (const auto& [name, number] : Numbers)
        globals.SetFloat(name, number);
    for (const auto& [name, texture] : Textures)
        globals.SetTexture(name, texture);
}

} // namespace engine
