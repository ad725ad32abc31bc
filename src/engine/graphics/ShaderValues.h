#pragma once

#include "engine/base/Color.h"
#include "engine/base/Described.h"
#include "engine/graphics/Texture.h"
#include "engine/object/Component.h"

#include <glm/vec4.hpp>
#include <map>
#include <string>

namespace engine
{

/// Sets values that every shader can read and no material has to repeat: the colours of a sky, the light of a world.
/// They hold until somebody else sets them.
class ShaderValues : public Component
{
public:
    std::map<std::string, Color> Colors;
    std::map<std::string, glm::vec4> Vectors;
    std::map<std::string, float> Numbers;
    std::map<std::string, Ref<Texture>> Textures;

    /// Sets them again, after a change.
    void Apply();

    static void Describe(TypeDescription<ShaderValues>& type);

private:
    void OnEnabled() override { Apply(); }
};

} // namespace engine
