/*
 * Finds three shaders by name and wraps each in a material, which one shared instance hands out by
 * reference.
 */
#include "engine/graphics/DefaultMaterials.h"

#include "engine/base/Context.h"

namespace engine
{

DefaultMaterials::DefaultMaterials()
    : _sprite(Shader::Find("Sprites/Default")), _glow(Shader::Find("Sprites/Glow")), _copy(Shader::Find("Copy"))
{
}

DefaultMaterials& DefaultMaterials::Get()
{
    return Context::Get<DefaultMaterials>();
}

} // namespace engine
