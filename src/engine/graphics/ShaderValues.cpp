/*
 * Lays the component's values over the global ones, replacing entries of the same name and leaving
 * the others.
 */
#include "engine/graphics/ShaderValues.h"

#include "engine/graphics/Shader.h"

namespace engine
{

void ShaderValues::Apply()
{
    Shader::Globals().Add(Values);
}

} // namespace engine
